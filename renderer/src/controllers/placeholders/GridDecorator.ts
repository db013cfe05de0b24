/*
 * Shows lists of cells over the car and carries out what choosing a cell does. Each list is a
 * screen kept under a key, with one function that gives its cells and one that handles the choice.
 * Showing a key turns the cells into labelled buttons of the view, and a chosen button hands its
 * cell back with its index. Most choices end in navigation or in a change of the car through the
 * renderer. The grid must be on the controller before the screens for each category can be added.
 */
import { quartInOut } from '@talvino/eases';
import type { CarPart, CarRecord } from '../../car-types';
import type { CellData as AnyCellData, DealerCell, Slugged } from '../../grid/types';
import type { RenderPass } from '../../render/RenderPass';
import { makePascalCase } from '../../util/text-case';
import { tweenerRaf } from '../../util/tween-clocks';
import type { GameRow } from '../data-provider/game';
import type { ViewsAndUI } from '../ViewsAndUI';
import { GridView } from './GridView';

const SCROLL_SECONDS = 0.5;

type Done = () => void;
type CellData = AnyCellData<Partial<Slugged>>;

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    grid: Grid;
    /** The grid hides the car: it need not be drawn. */
    view3dCovered: boolean;
  }
}

/** What one list shows, and what choosing from it does. */
interface GridScreen {
  cells(): CellData[];
  select(cell: CellData): void;
}

/**
 * The extra fields are spread last, so a caller can override the label, the decorator or whether
 * the cell is selectable.
 */
const cell = (label: string, more: Partial<CellData> = {}): CellData => ({
  cellDecorator: 'category',
  labels: [label],
  selectable: true,
  ...more,
});
const nothing = () => {};

/** The lists over the car, as plain buttons. Members that the model replaces are called through the object. */
export class Grid {
  private readonly view: GridView;
  private readonly screens = new Map<string, GridScreen>();
  private shown: string | null = null;
  private readonly scroll = { position: 0 };

  /**
   * The screens are closures, so no list is read from the data provider until a screen is shown.
   */
  constructor(private readonly controller: ViewsAndUI) {
    this.view = new GridView(controller);
    const go = (name: string) => controller.navigation.go(name, nothing);
    // The list is fetched again on choosing and the car is found by the cell's index. Its order
    // must therefore be the same as when the cells were made.
    const cars = (list: () => CarRecord[], select: (car: CarRecord, cell: CellData) => void): GridScreen => ({
      cells: () => list().map((car) => cell(car.name || 'car', { url: car.url })),
      select: (chosen) => select(list()[chosen.index ?? 0]!, chosen),
    });
    const garage = () => controller.dataProvider.getCarsInGarageForGrid();
    const loadCar = (car: CarRecord) => controller.Renderer.changeCar(car, true, () => go('customizer'));
    const community = cars(
      () => controller.dataProvider.getCarsInCommunity(),
      (car) => {
        // The car is handed over before the navigation, so the details page can find it when it
        // opens.
        controller.dataProvider.setCommunityCarDetailsData(car);
        go('communityCarDetails');
      },
    );
    // Maps each label to the place it leads to: choosing 'street view' goes to 'streetView'. A
    // cell without a slug goes back.
    const sections = (names: Record<string, string>): GridScreen => ({
      cells: () => Object.entries(names).map(([label, slug]) => cell(label, { data: { slug } })),
      select: (chosen) => go(chosen.data?.slug ?? 'back'),
    });
    const screens: Record<string, GridScreen> = {
      dashboard: {
        cells: () => this.getDataDashboard(),
        select: (chosen) => this.onSelectCellDashboard(chosen),
      },
      categories: {
        cells: () => [...this.getDataCategories(), ...this.getDataExtras()],
        // Decals have a place of their own. Any other category goes through the customizer grid:
        // 'wheels' leads to 'customizerGrid:wheels', and a cell without a focusName to
        // 'customizerGrid:environments'.
        select: ({ focusName }) =>
          go(focusName === 'decals' ? 'decals' : `customizerGrid:${focusName ?? 'environments'}`),
      },
      carSelect: { cells: () => this.getDataModels(), select: (chosen) => this.onSelectCellModel(chosen) },
      partsModels: { cells: () => this.getDataModels(), select: (chosen) => this.onSelectCellModel(chosen) },
      partsEnvironments: {
        cells: () => this.getDataEnvironments(),
        select: (chosen) => this.onSelectCellEnvironment(chosen),
      },
      loginOptions: {
        cells: () => [cell('email', { name: 'email' }), cell('facebook', { name: 'facebook' })],
        select: (chosen) => this.onSelectCellLoginOptions(chosen),
      },
      notifications: {
        cells: () =>
          [...controller.userData.notifications].map((notification) =>
            cell(notification.messageShort || notification.title, { data: notification as CellData['data'] }),
          ),
        select: (chosen) => this.onSelectCellNotifications(chosen),
      },
      carSummary: {
        cells: () =>
          controller.dataProvider
            .getCurrentCarPartsList()
            .map((part) => cell(part.content?.title ?? part.name ?? part.category)),
        select: nothing,
      },
      dealerships: this.dealers(() => controller.dataProvider.getDataDealerships()),
      dealershipSummary: this.dealers(() => controller.dataProvider.getDataDealershipSummary()),
      community,
      communityUser: community,
      garageGif: cars(garage, (_car, chosen) => this.onSelectCellCarGif(chosen)),
      gameGarage: cars(garage, loadCar),
      rezeziGarage: cars(garage, loadCar),
      rezeziAngles: sections({ preview: 'rezeziPreview' }),
      streetViewResults: sections({ 'street view': 'streetView' }),
      gameDashboard: sections({ race: 'race', garage: 'gameGarage', badges: 'gameBadges' }),
      gameBadges: this.rows(() => controller.dataProvider.getDataGameBadges()),
      gameWinsLosses: this.rows(() => controller.dataProvider.getDataGameWinsLossesFriends()),
      gameLeaderboards: this.rows(() => controller.dataProvider.getDataGameLeaderboardFriends()),
      gameLeaderboardsFacebook: this.rows(() => controller.dataProvider.getDataGameLeaderboardFriends()),
      gamePartCategories: {
        cells: () =>
          controller.dataProvider.getCuratedGamePartCategoryNames().map((name) => cell(name, { name })),
        select: ({ name }) => go(`gamePartCategory:${name}`),
      },
      gamePart: sections({ back: 'back' }),
    };
    for (const [key, screen] of Object.entries(screens)) this.addScreen(key, screen);
  }

  addScreen(key: string, screen: GridScreen): void {
    // The first screen under a key stays and later ones are ignored, so adding the categories
    // twice does no harm. To change a built-in list, replace the grid's methods that it calls.
    if (!this.screens.has(key)) this.screens.set(key, screen);
  }

  showByName(key: string | null, done?: Done): void {
    if (!key) {
      this.hide(done);
      return;
    }
    // The methods are looked up on each call, so replaced ones are found. Taken out of the object
    // they lose their this, which is why they are run with call.
    const special = {
      garageGif: this.showGarageGif,
      gameLeaderboards: this.showGameLeaderboards,
      gameLeaderboardsFacebook: this.showGameLeaderboardsFacebook,
      gameWinsLosses: this.showGameWinsLosses,
      community: this.showCommunity,
      communityUser: this.showCommunity,
    }[key];
    // This has to be set before the special methods run, because showCommunity reads it to tell
    // community from communityUser.
    this.shown = key;
    if (special) special.call(this, done);
    else this.showScreen(key, done);
  }

  hide(done?: Done): void {
    this.shown = null;
    this.view.hide(done);
  }

  isShowing(key?: string | null): boolean {
    // Undefined and the empty text count as null, so a call without a key asks whether no list is
    // shown.
    return (key || null) === this.shown;
  }

  isVisible(): boolean {
    return this.view.isVisible();
  }

  updateCells(): void {}

  setCellPreviewIndex(_index: number | undefined): void {}

  setInteractive(_isInteractive: boolean): void {}

  /** Whole views that the list is scrolled by. */
  getScrollWholeNumber(): number {
    // While a scroll is running this lies between whole numbers: going from 0 to 1 passes 0.5
    // halfway through.
    return this.scroll.position;
  }

  scrollToWholeNumber(position: number): void {
    tweenerRaf.to(this.scroll, SCROLL_SECONDS, { position, ease: quartInOut });
  }

  setGridRenderPass(renderPass: RenderPass): void {
    this.controller.setGridRenderPass(renderPass);
  }

  // Shown in ways of their own.

  showGarageGif(done?: Done): void {
    this.showScreen('garageGif', done);
  }

  showGameLeaderboards(done?: Done): void {
    this.showScreen('gameLeaderboards', done);
  }

  showGameLeaderboardsFacebook(done?: Done): void {
    this.showScreen('gameLeaderboardsFacebook', done);
  }

  showGameWinsLosses(done?: Done): void {
    this.showScreen('gameWinsLosses', done);
  }

  showCommunity(done?: Done): void {
    const { community, pleaseWait } = this.controller;
    pleaseWait.show(nothing);
    // An error is reported, but the list is still shown, with the cars that the data provider has,
    // and done is still passed on.
    community.populate(community.composeQueryOptions(), (error) => {
      pleaseWait.hide(nothing);
      if (error) this.controller.alert(error);
      // Both community screens come through here, so the key is the one set by showByName. Without
      // one, as in a direct call, 'community' is used.
      this.showScreen(this.shown ?? 'community', done);
    });
  }

  // The model's lists take the place of these.

  getDataCategories(): CellData[] {
    // The category name serves both as the label and as the focusName that the categories screen
    // navigates by.
    return this.controller.dataProvider
      .getCuratedCategoryNames()
      .map((focusName) => cell(focusName, { focusName }));
  }

  getDataParts(_category: string): CellData[] {
    return [];
  }

  getDataDecals(): CellData[] {
    return [];
  }

  getDataModels(_options?: { selectable?: boolean }): CellData[] {
    return [];
  }

  getDataExtras(): CellData[] {
    return [cell('environments', { focusName: 'environments' })];
  }

  getDataEnvironments(): CellData[] {
    return [];
  }

  getDataDashboard(): CellData[] {
    return ['customizer', 'race', 'garage', 'community'].map((slug) => cell(slug, { data: { slug } }));
  }

  onSelectCellDashboard({ data }: CellData): void {
    const slug = data?.slug ?? 'customizer';
    // The customizer is reached by choosing a car first; other slugs are places themselves, such
    // as 'race'.
    this.controller.navigation.go(slug === 'customizer' ? 'carSelect' : slug, nothing);
  }

  onSelectCellModel({ data }: CellData): void {
    const { Renderer, userData, navigation } = this.controller;
    const car = Renderer.currentCar;
    // Without a current car or a slug nothing happens, not even the navigation.
    if (!car || !data?.slug) return;
    userData.newCarModelSlug = data.slug;
    // The current car object is given the new model before the renderer receives it, and the
    // customizer opens only from the renderer's callback.
    car.newCar(data.slug);
    Renderer.changeCar(car, true, () => navigation.go('customizer', nothing));
  }

  onSelectCellPart({ part }: CellData): void {
    const { Renderer, navigation } = this.controller;
    if (!part) return;
    const done = () => navigation.go('customizer', nothing);
    // Decals have a renderer call of their own; both calls get the same callback, which returns to
    // the customizer.
    if (part.category === 'decals') Renderer.changeDecal(part, done);
    else Renderer.changeParts(part, false, done, true);
  }

  onSelectCellEnvironment(_cell: CellData): void {}

  onSelectCellCarGif(_cell: CellData): void {}

  onSelectCellLoginOptions({ name }: CellData): void {
    // Only the email cell leads anywhere here.
    if (name === 'email') this.controller.navigation.go('loginEmail', nothing);
  }

  onSelectCellNotifications(_cell: CellData): void {}

  onSelectCellDealerships(_cell: CellData): void {}

  private showScreen(key: string, done?: Done): void {
    const screen = this.screens.get(key);
    // An unknown key throws, so screens for categories must be added before they are shown.
    if (!screen) throw new Error(`There is no grid named ${key}.`);
    // The cells are read once per showing. Each button keeps its own cell and passes on a copy
    // with its position, so the third one gives index 2, by which the car lists find their car.
    const cells = screen.cells();
    this.view.show(
      key,
      cells.map((item, index) => ({ label: labelOf(item), select: () => screen.select({ ...item, index }) })),
      done,
    );
  }

  /**
   * Only the first label is shown. The url is put both on the cell and in its data, so a select
   * method can read it from either.
   */
  private dealers(list: () => DealerCell[]): GridScreen {
    return {
      cells: () =>
        list().map(({ labels, url }) => cell(String(labels[0]), { url, data: { url } as CellData['data'] })),
      select: (chosen) => this.onSelectCellDealerships(chosen),
    };
  }

  private rows(list: () => GameRow[]): GridScreen {
    // Labels such as 'won' and '3' become the single text 'won 3', and choosing a row does
    // nothing.
    return { cells: () => list().map(({ labels }) => cell(labels.join(' '))), select: nothing };
  }
}

/**
 * An empty title is kept here rather than replaced by the part's name; labelOf then moves on to
 * the cell's own name.
 */
const nameOf = (part?: CarPart) => part?.content?.title ?? part?.name;
/**
 * The first text that is not empty wins: the joined labels, the part's or decal's name, the cell's
 * name, the slug, and at last a dash. Labels that are only spaces are trimmed to nothing and
 * passed over.
 */
const labelOf = ({ labels, name, part, decal, data }: CellData) =>
  labels?.join(' ').replace('\n', ' ').trim() || nameOf(part ?? decal) || name || data?.slug || '-';

export function GridDecorator(controller: ViewsAndUI): void {
  controller.view3dCovered = false;
  controller.grid = new Grid(controller);
}

/** A list for each category of parts and of race upgrades. */
export function dynamicGridAdditions({ grid, dataProvider, userData }: ViewsAndUI): void {
  // The categories are read at the time of the call, so the data provider must have them by then.
  // The cells are still fetched at each showing.
  for (const category of dataProvider.getCuratedCategoryNames()) {
    grid.addScreen(`parts${makePascalCase(category)}`, {
      cells: () => (category === 'decals' ? grid.getDataDecals() : grid.getDataParts(category)),
      // A decal is moved into the part field, so that onSelectCellPart has one place to look and
      // can tell it by its category.
      select: (chosen) => grid.onSelectCellPart({ ...chosen, part: chosen.part ?? chosen.decal }),
    });
  }
  for (const category of dataProvider.getCuratedGamePartCategoryNames()) {
    grid.addScreen(`gameParts${makePascalCase(category)}`, {
      cells: () => dataProvider.getGamePartCategory(category).map(({ name }) => cell(`${category} ${name}`)),
      // The choice hands on the category alone, whichever of its cells was chosen.
      select: () => userData.changeGamePartCategoryName(category),
    });
  }
}

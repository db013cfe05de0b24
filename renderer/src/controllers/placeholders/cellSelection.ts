/*
 * Builds the handlers that run when a cell is chosen, all bound to one controller. Some hand the
 * cell's data to the renderer and move to the next section from its callback; others only
 * navigate, to a fixed section or one named by the cell; the rest take the cell and do nothing.
 * Where a handler checks for the data it needs, a cell without it is ignored. `SelectionMembers`
 * is derived from the returned object, so the type follows any handler that is added or changed.
 */
import type { CarRecord } from '../../car-types';
import type { CellData, CellRecord, DealerCell, Slugged } from '../../grid/types';
import type { AppNotification } from '../account/UserData';
import type { GameRow } from '../data-provider/game';
import type { PlacePrediction } from '../data-provider/maps';
import type { OfferedPart } from '../grid/screens/raceLists';
import type { ViewsAndUI } from '../ViewsAndUI';

const nothing = () => {};

/** What choosing a cell does, list by list. The model and the phone replace some of these. */
export function selectionMembers(controller: ViewsAndUI) {
  const go = (name: string) => controller.navigation.go(name, nothing);
  // Shared by four lists of cars. The customizer is opened from the renderer's callback, not right
  // after the call.
  const loadCar = ({ data: car }: CellRecord<CarRecord>) => {
    if (car) controller.Renderer.changeCar(car, true, () => go('customizer'));
  };
  // Parts and wheels share this, as both kinds of cell carry their choice in `part`.
  const choosePart = ({ part }: CellRecord) => {
    if (part) controller.Renderer.changeParts(part, false, () => go('customizer'), true);
  };

  return {
    onSelectCellCategory({ focusName }: CellRecord): void {
      // The category travels in the section's name: a `focusName` of "wheels" would lead to
      // `customizerGrid:wheels`.
      if (focusName) go(`customizerGrid:${focusName}`);
    },
    onSelectCellPart: choosePart,
    onSelectCellWheels: choosePart,
    onSelectCellDecals({ decal }: CellRecord): void {
      if (decal) controller.Renderer.changeDecal(decal, () => go('customizer'));
    },
    onSelectCellEnvironment(_cell: CellRecord<Slugged>): void {},
    onSelectCellExtra(_cell: CellRecord<Partial<Slugged>>): void {
      // The cell itself is not looked at: whichever extra is chosen, the environments are shown.
      controller.grid.showEnvironments(nothing);
    },
    onSelectCellCarModel({ data }: CellRecord<Partial<Slugged>>): void {
      const { Renderer, userData } = controller;
      const car = Renderer.currentCar;
      // Both are needed: a car to change and the slug of the model that it is to become.
      if (!car || !data?.slug) return;
      userData.newCarModelSlug = data.slug;
      car.newCar(data.slug);
      // The renderer gets the same car object again, so `newCar` has to come before this call.
      Renderer.changeCar(car, true, () => go('customizer'));
    },
    onSelectCellCarSummary(_cell: CellRecord): void {},

    onSelectCellCar: loadCar,
    onSelectCellGameCar: loadCar,
    onSelectCellCarGif: loadCar,
    onSelectCellRezeziCar: loadCar,
    onSelectCellCommunityCar({ data: car }: CellRecord<CarRecord>): void {
      if (!car) return;
      // Set before navigating, because the section's name does not tell which car was chosen.
      controller.dataProvider.setCommunityCarDetailsData(car);
      go('communityCarDetails');
    },

    onSelectCellDashboard({ name }: CellRecord): void {
      const sections: Record<string, string> = { customizer: 'carSelect', race: 'gameSplash' };
      // The table holds only the cells whose name differs from their section: "race" leads to
      // `gameSplash`, while a name that is not listed is itself the section.
      go(sections[name] ?? name);
    },
    onSelectCellLoginOptions({ name }: CellRecord): void {
      if (name === 'email') go('loginEmail');
    },
    onSelectCellNotifications(_cell: CellRecord<AppNotification>): void {},
    onSelectCellDealerships(_cell: CellRecord<CellData<DealerCell>>): void {},

    onSelectCellGameDashboard({ name }: CellRecord): void {
      // Kept apart from the table of `onSelectCellDashboard`, since the same name can lead
      // elsewhere: "customizer" opens `splash` here and `carSelect` there.
      const sections: Record<string, string> = {
        customizer: 'splash',
        leaderboards: 'gameLeaderboards',
        garage: 'gameGarage',
        howToPlay: 'gameHowToPlay',
      };
      go(sections[name] ?? name);
    },
    onSelectCellGameLeaderboards(_cell: CellRecord<GameRow>): void {},
    onSelectCellGameBadges(_cell: CellRecord): void {},
    onSelectCellGameWinsLosses(_cell: CellRecord<CellData<GameRow>>): void {},
    onSelectCellGamePartCategory({ name }: CellRecord): void {
      go(`gamePartCategory:${name}`);
    },
    onSelectCellGamePart({ data: part, index }: CellRecord<OfferedPart>): void {
      if (!part) return;
      // Category and index together tell which part was chosen. Both are stored before the summary
      // is opened, as its name carries neither.
      controller.userData.changeGamePartCategoryName(part.category);
      controller.userData.changeGamePartIndex(index);
      go('gamePartSummary');
    },
    onSelectCellGamePartSummary(_cell: CellRecord): void {},

    onSelectCellMovieClip0(_cell: CellRecord<Slugged>): void {},
    onSelectCellMovieClip1(_cell: CellRecord): void {},
    onSelectCellMovieClip2(_cell: CellRecord): void {},
    onSelectCellMovieClip3(_cell: CellRecord): void {},
    onSelectCellRezeziAngle(_cell: CellRecord): void {
      go('rezeziPreview');
    },
    onSelectCellRezeziEnvironment(_cell: CellRecord<string>): void {},
    onSelectCellRezeziCaption(_cell: CellRecord<string>): void {},
    onSelectCellStreetViewResults(_cell: CellRecord<CellData<PlacePrediction>>): void {
      go('streetView');
    },
    onSelectCellBlank(_cell: CellRecord): void {},
  };
}

export type SelectionMembers = ReturnType<typeof selectionMembers>;

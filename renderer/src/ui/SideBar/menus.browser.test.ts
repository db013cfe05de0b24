/*
 * Opens the side bar's menus in a simulated kit and checks what a user would see after the
 * animations have run. Most tests follow one path: beforeEach lays a fresh controller over the
 * kit's, the test puts its own fakes on it, open builds and sizes a menu, and settle lets time
 * pass before texts, positions or visibility are read. Navigation and the grid are faked, so that
 * visited and lists record where a menu leads and which lists it asks for. Fakes that a
 * constructor may read have to be in place before open.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { SideBar } from '../../controllers/layers/SideBar';
import type { ViewsAndUI } from '../../controllers/ViewsAndUI';
import type { GuiView } from '../controllers/GuiManager';
import { startTestKit } from '../kit/startTestKit';
import { CarSummary } from './Game/CarSummary';
import { CarUpgrades } from './Game/CarUpgrades';
import { Leaderboards } from './Game/Leaderboards';
import { Garage } from './Garage';
import { GifMaker } from './GifMaker';
import { sideBarContentClasses } from './menus';
import { SaveCarSection } from './SaveCarSection';
import { StreetView } from './StreetView';
import { StreetViewCarSelect } from './StreetViewCarSelect';
import type { MenuParams } from './types';

const { controller: kit, frames, seconds } = startTestKit();

let controller: ViewsAndUI;
let visited: string[];
let lists: string[];

// The kit is made once and is the prototype of a new controller for each test. What a test assigns
// to the controller hides the kit's property of that name and is gone in the next test, whereas
// changes made inside inherited objects such as userData reach the kit's own.
beforeEach(() => {
  visited = [];
  lists = [];
  // Calls done at once, as if the section had already changed, so that what a menu does after
  // navigating runs within the same call.
  const go = (section: string, done?: () => void) => {
    visited.push(section);
    done?.();
  };
  controller = Object.assign(Object.create(kit), {
    navigation: { go, getCurrentSectionName: () => 'gifMaker', getSection: () => ({}) },
    grid: { showByName: (name: string) => void lists.push(name) },
    analytics: { report() {} },
  });
});

/**
 * The order matters to what the tests read: the menu is reset and given a size before its
 * animation value is set to fully shown. The size of 222 by 375 is a starting point that a test
 * may replace by calling onResize again.
 */
function open<Menu extends GuiView>(MenuClass: new (params: MenuParams) => Menu): Menu {
  const menu = new MenuClass({
    controller,
    renderRegion: kit.renderRegionFull,
    camera: kit.gui2d.camera,
    margin: { x: 18, y: 18 },
  });
  menu.reset?.();
  menu.onResize?.(222, 375);
  menu.setAnimationValue(1);
  return menu;
}

/** As the side bar does in each frame. */
function settle(menu: GuiView): void {
  // Time passes in several steps with onEnterFrame after each, because an animation's end can
  // start another one that needs a further step: a text that fades out, changes and fades in
  // again, for instance.
  for (let i = 0; i < 4; i++) {
    seconds(1);
    menu.onEnterFrame?.();
  }
}

// The cases come from the map itself, so a menu that is added there is tested without a change
// here. The empty visited list proves that showing a menu does not by itself lead the user away.
test.each(Object.entries(sideBarContentClasses))('"%s" is shown to a new user', (_, Menu) => {
  const menu = open(Menu as new (params: MenuParams) => GuiView);
  settle(menu);
  expect(menu.changed()).toBe(true);
  expect(visited).toEqual([]);
});

// The smaller size is set before the name, so the layout has to be done again when the text
// changes. Positions grow downwards here: the lower edge of the last item, its y plus its height,
// may reach 320 but not pass it.
test("a long name leaves the garage's buttons on a small screen", () => {
  const menu = open(Garage);
  menu.onResize(200, 320);
  menu.setName('RED CAR OLD DAY');
  settle(menu);
  const last = menu.items.at(-1)!;
  expect(last.position.y + last.height).toBeLessThanOrEqual(320);
});

// The search is stored before the menu exists, so its field has to take the text from the user's
// data when it is opened.
test('the garage for the street tells of a search that was begun in the garage for the race', () => {
  controller.userData.changeGameGarageSearch('thread');
  const menu = open(StreetViewCarSelect);
  settle(menu);
  expect(menu.searchField.getText()).toBe('thread');
});

test("a search in the friends' ranking holds in everybody's, to which it leads", () => {
  const menu = open(Leaderboards);
  const { searchField } = menu;
  // Leaving a section resets its search field, which this fake imitates before it reports the
  // arrival. The word searched for must outlive that reset.
  const go = (_section: string, done: () => void) => {
    searchField.resetSearchSignal.dispatch();
    done();
  };
  // Records the stored search at the moment the ranking is asked for. A single 'ann' in lists
  // means that it was stored by then and that the list was requested once.
  const showGameLeaderboards = () => lists.push(controller.userData.data.gameLeaderBoardSearch);
  Object.assign(controller, { navigation: { go }, grid: { showGameLeaderboards } });
  searchField.searchSignal.dispatch('ann');
  settle(menu);
  expect([searchField.getText(), ...lists]).toEqual(['ann', 'ann']);
  searchField.resetSearchSignal.dispatch();
  settle(menu);
  expect(searchField.getText()).toBe('Search');
});

test('only the fields of the menu that is open can be edited', () => {
  const sideBar = new SideBar(controller);
  // The other tests' frames are drawn without it.
  Object.assign(controller, { sideBar, setSideBarRenderPass() {} });
  sideBar.init(true);
  sideBar.setFullWidth(222);
  // Reads both fields afresh at each call, the street's car selection first and the ranking
  // second.
  const editable = () =>
    [sideBar.getStreetViewCarSelect(), sideBar.getGameLeaderboards()].map(
      ({ searchField }) => searchField.title.editability,
    );
  sideBar.showStreetViewCarSelect();
  // The ranking's field counts as editable before its menu has been shown for the first time. From
  // then on, turning to another menu, or to none with showByName(), switches it off.
  expect(editable()).toEqual([true, true]);
  sideBar.showGameLeaderboards();
  expect(editable()).toEqual([false, true]);
  sideBar.showByName();
  expect(editable()).toEqual([false, false]);
  sideBar.showStreetViewCarSelect();
  expect(editable()).toEqual([true, false]);
});

test('nobody leaves the street while a place is on its way', () => {
  // The test keeps this object and changes it later, so the button must look at visible when it is
  // pressed and not when the menu is built.
  const preloader = { visible: true };
  Object.assign(controller, { preloader });
  const { buttons } = open(StreetView);
  buttons.Customizer!.onSelect!();
  expect(visited).toEqual([]);
  preloader.visible = false;
  buttons.Customizer!.onSelect!();
  expect(visited).toEqual(['customizer']);
});

test.each([
  ['nothing while the car is new', '', false, 0],
  ['nothing that is another user’s', 5, true, 0],
  ['one car, however often it is pressed', 5, false, 1],
])('DELETE CAR deletes %s', (_name, id, isSomeoneElses, deletions) => {
  // Reports success immediately, so the second press below comes after the first deletion is
  // complete.
  const deleteCurrentCar = vi.fn((done: (isDeleted: boolean) => void) => done(true));
  Object.assign(controller, {
    Renderer: { currentCar: { id } },
    dataProvider: { isCurrentCarSomeoneElses: () => isSomeoneElses, getCarsInGarage: () => [] },
    environment: { getCurrentEnvironmentName: () => 'tarmac' },
    pleaseWait: { show() {}, hide() {} },
    deleteCurrentCar,
  });
  const menu = open(SaveCarSection);
  settle(menu);
  // A press counts while the button's hit area is still listed in the menu, as with a real
  // pointer. The menu may therefore pass by withdrawing the area or by ignoring the press.
  const { hitArea, onSelect } = menu.buttons.deleteCar!;
  // The button still stands when the next car has taken the place of the deleted one.
  for (let i = 0; i < 2; i++) if (menu.hitAreas.includes(hitArea!)) onSelect!();
  expect(deleteCurrentCar).toHaveBeenCalledTimes(deletions);
});

test('a film is put together step by step, and its caption is written before it is seen', () => {
  const { userData } = controller;
  const clip = { name: 'gif-3', duration: 1 };
  const clips = [clip, clip, clip];
  // Changes the array in place, because movieMaker.clips is the same array and has to show the new
  // clip.
  const setClipAt = (i: number, chosen: typeof clip) => {
    clips[i] = chosen;
  };
  const getDataMovieClips3 = () => [{ clip: { ...clip, editMassiveText: true } }];
  Object.assign(controller.grid, { getDataMovieClips3 });
  Object.assign(controller, {
    movieMaker: { clips, environment: 'tarmac', setClipAt },
    Renderer: { changeEnvironment: (_name: string, _covered: boolean, done: () => void) => done() },
  });
  const menu = open(GifMaker);
  const { buttonBack, buttonNext } = menu;
  const back = () => buttonBack.animationValue.value;
  menu.enable();
  settle(menu);
  expect(back()).toBe(0);
  // Going back from the first step must do nothing. Otherwise the three presses of the next button
  // would not end at step 3, with the four lists asked for once each and in order.
  buttonBack.onSelect();
  for (let i = 0; i < 3; i++) buttonNext.onSelect();
  settle(menu);
  expect([back(), buttonNext.getText(), userData.data.gifMakerSectionId]).toEqual([1, 'DONE', 3]);
  expect(lists).toEqual(['movieClips0', 'movieClips1', 'movieClips2', 'movieClips3']);

  // The chosen clip has a text to be edited, so DONE leads to the editor first. With the plain
  // clip put in the last place, the same button leads to the preview.
  buttonNext.onSelect();
  expect(visited.at(-1)).toBe('massiveTextEditor');
  setClipAt(2, clip);
  buttonNext.onSelect();
  expect(visited.at(-1)).toBe('moviePreview');
  menu.disable();
  // A disabled menu no longer follows the step: the count of lists stays at 4.
  userData.changeGifMakerSectionId(0);
  expect(lists.length).toBe(4);
});

test('an upgrade shows its meters, and nothing of it stays when the user turns to the others', () => {
  // The greatest values that the meters are measured against. Speed fills 6 / 8 = 0.75 of its
  // meter; for brake both numbers are 0, and the share must be 0 and not the NaN of 0 / 0.
  const best: Record<string, number> = { speed: 8, brake: 0 };
  const getGamePartCategoryAttributeMax = (_category: string, name: string) => best[name];
  Object.assign(controller, { dataProvider: { getGamePartCategoryAttributeMax } });
  const menu = open(CarUpgrades);
  const { upgradeContexts, buySlotButton, subtitle } = menu;
  menu.changeUpgradeContext(upgradeContexts.PART_BUY);
  menu.showAttributes('brakes', { speed: 6, brake: 0 });
  settle(menu);
  const shares = menu.attributeMeters.map(({ progressIndicator }) => progressIndicator.progressQuad.width);
  expect(shares).toEqual([0.75, 0]);
  expect(menu.items[menu.items.indexOf(subtitle) + 1]).toBe(menu.attributeMeters[1]);
  expect(buySlotButton.animationValue.value).toBe(1);

  // Its texts still change one after the other.
  menu.changeUpgradeContext(upgradeContexts.PART_INSTALLED);
  frames(10);
  const count = menu.items.length;
  menu.changeUpgradeContext(upgradeContexts.CATEGORIES);
  menu.hideAttributes();
  settle(menu);
  // The difference of 2 is the two meters leaving the items, even though the button's text was
  // still changing when the user turned away.
  expect([buySlotButton.animationValue.value, count - menu.items.length]).toEqual([0, 2]);
});

test.each(['at once', 'when the user comes back'])('an installed upgrade can be tried %s', (when) => {
  const menu = open(CarUpgrades);
  const { PART_INSTALLED, CATEGORY } = menu.upgradeContexts;
  menu.changeUpgradeContext(PART_INSTALLED);
  if (when !== 'at once') {
    // Left while the button still says that the part is installed.
    frames(20);
    menu.changeUpgradeContext(CATEGORY);
    settle(menu);
    menu.changeUpgradeContext(PART_INSTALLED);
  }
  // Whichever way the part was reached, the button must end at RACE and not stay at the text it
  // had when the menu's context changed.
  settle(menu);
  expect(menu.buySlotButton.getText()).toBe('RACE');
  menu.buySlotButton.onSelect();
  expect(visited).toEqual(['game']);
});

test.each([
  ['night SHIFT', undefined, 'Night Shift'],
  ['', 'pelso', 'Pelso'],
  ['', undefined, 'Duxel'],
])('a car named "%s" of the model %s races as "%s"', (name, model, title) => {
  // Without a model there is no current car at all. The rows thus show the order of choice: the
  // user's name, then the model, then a fixed title.
  Object.assign(controller, { Renderer: { currentCar: model && { model } } });
  controller.userData.changeCarName(name);
  const menu = open(CarSummary);
  settle(menu);
  expect(menu.title.getText()).toBe(title);
});

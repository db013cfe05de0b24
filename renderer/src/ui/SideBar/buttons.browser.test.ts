/*
 * Tests the side bar's buttons by their names, sizes, places and reactions to a tap. A stub
 * controller, made anew before each test, holds the few members that the buttons need, and fonts
 * and time are under the tests' control. Two tests open a whole menu and press it through the
 * render region's signals, so layout and hit testing take part; the others build single buttons or
 * bars and read their widths, positions and animation values.
 */
import { createPixelCamera } from '@talvino/engine';
import { beforeEach, expect, test, vi } from 'vitest';
import { UserData } from '../../controllers/account/UserData';
import type { ViewsAndUI } from '../../controllers/ViewsAndUI';
import { InteractiveRenderRegion } from '../../region/InteractiveRenderRegion';
import { makeTestFont, useTestFonts } from '../../testing/font';
import { useTestTime } from '../../testing/time';
import { Paths } from '../../util/Paths';
import { HorizontalSlotButtonBar } from './common/HorizontalSlotButtonBar';
import { HorizontalSlotButtonBar2 } from './common/HorizontalSlotButtonBar2';
import { LogInOut } from './common/LogInOut';
import { SlotButton } from './common/SlotButton';
import { SlotButtonAndStatusText } from './common/SlotButtonAndStatusText';
import { MenuBase } from './MenuBase';
import { MicroTextButton } from './meshes/MicroTextButton';
import { SlotButton as SlotButtonMesh } from './meshes/SlotButton';
import { sideBarSlotButtons } from './util/sideBarSlotButtons';

const WIDTH = 222;
const HEIGHT = 400;
const margin = { x: 18, y: 18 };

const { pass } = useTestTime();
let controller: ViewsAndUI;
beforeEach(() => {
  useTestFonts(makeTestFont('Test light regular semibold'));
  // Cast by way of `unknown`, because just the listed members exist; a button that starts to use
  // another one needs it added here.
  controller = {
    mobile: true,
    paths: new Paths(),
    dataProvider: { getDefaultMassiveTextSettings: () => ({}) },
    navigation: { go: vi.fn() },
    mayChangeCar: () => true,
  } as unknown as ViewsAndUI;
  // `UserData` takes the controller itself, so it can be added only once that object exists.
  controller.userData = new UserData(controller);
});

function openMenu() {
  const renderRegion = new InteractiveRenderRegion(WIDTH, HEIGHT);
  const tools = { controller, renderRegion, camera: createPixelCamera(WIDTH, HEIGHT) };
  const menu = new MenuBase({ ...tools, margin: { ...margin }, initY: 0 });
  // The size comes first, so that the menu has its layout before it is shown.
  menu.onResize(WIDTH, HEIGHT);
  // 1 means fully shown, the one value at which `MenuBase` switches its hit tester on.
  menu.setAnimationValue(1);
  /** Presses and releases a place of the menu. */
  const tap = (x: number, y: number) => {
    // No render loop runs here, so the frame step and the matrices that hit testing relies on are
    // brought up to date by hand.
    menu.onEnterFrame();
    menu.updateMatrixWorld(true);
    // Turns menu units into the range from -1 to 1: the middle, 111 of 222, becomes 0, and 25 of
    // 400 becomes -0.875. The top of the menu is at -1.
    const place = [(x / WIDTH) * 2 - 1, (y / HEIGHT) * 2 - 1, 0] as const;
    // The move comes before the press, as with a real pointer, so the region knows the place
    // first.
    renderRegion.onPointerClipSpaceMoveSignal.dispatch(...place);
    renderRegion.onPointerClipSpaceSelectSignal.dispatch(...place);
  };
  return { menu, tools, tap };
}

test('a column of buttons has its gaps, and each can be had by its name and be tapped', () => {
  const { menu, tap } = openMenu();
  const pressed: string[] = [];
  // Capitals, small letters, a hyphen and a space, to show that they all end up in one style of
  // name.
  const rows = ['UPGRADE CAR', 'race', 'back-to garage'].map((text): [string, () => void] => [
    text,
    () => pressed.push(text),
  ]);
  sideBarSlotButtons({ controller, target: menu, margin }, rows);
  expect(Object.keys(menu.buttons)).toEqual(['buttonUpgradeCar', 'buttonRace', 'buttonBackToGarage']);
  // These heights give the places to tap: the first row runs from 0 to 53 and is hit at 25, the
  // second from 53 to 109 and is hit at 81.
  expect(menu.items.map(({ height }) => height)).toEqual([53, 56, 66]);
  tap(WIDTH / 2, 25);
  tap(WIDTH / 2, 53 + 28);
  menu.buttons.buttonUpgradeCar!.hide();
  // A second press at once would count as an accident.
  pass(600);
  // The same place as the first tap, but the hidden row has given up its room, so `race` has moved
  // up and answers.
  tap(WIDTH / 2, 25);
  expect(pressed).toEqual(['UPGRADE CAR', 'race', 'race']);
});

test('a button keeps to its greatest width in the middle of the column, and a form button to its text', () => {
  const narrow = new SlotButton({ controller, text: 'A', maxWidth: 100 });
  // 222 is the column and 186 what is left of it after two margins of 18. The button stops at 100,
  // and its middle stays at 111.
  narrow.setWidth(WIDTH, 186);
  expect([narrow.getWidth(), narrow.hitArea.position.x]).toEqual([100, WIDTH / 2]);

  // Gives the room that the button leaves beside its text, both sides together.
  const widthIn = (column: number, text: string) => {
    const row = new SlotButtonAndStatusText({ slotButtonParams: { controller, text, letterSpacing: 0 } });
    row.setWidth(column, column);
    return row.slotButton.getWidth() - row.slotButton.getTextWidth();
  };
  expect(widthIn(60, 'SIGN IN')).toBe(40);
  expect(widthIn(1200, '')).toBe(200);
});

// At 190, two buttons share 190 - 10 = 180, so each is 90 wide, with middles at 45 and 145. At
// 1000 both stop at 100; the row is 210 wide and begins at 395, which puts the middles at 445 and
// 555.
test.each([
  [190, [45, 145]],
  [1000, [445, 555]],
])('buttons in a row %d wide stand round its middle', (width, places) => {
  const button = { sizeMin: 40, sizeMax: 100 };
  const bar = new HorizontalSlotButtonBar2({
    controller,
    padding: 0,
    childSpacing: 10,
    buttonData: [
      { text: 'NO', ...button },
      { text: 'YES', ...button },
    ],
  });
  bar.setWidth(width);
  expect(bar.buttons.map(({ position }) => Math.round(position.x))).toEqual(places);
});

test('a bar hides all its buttons, and brings back those that are not hidden themselves', () => {
  const buttonsArray = ['BACK', 'NEXT'].map((text) => new SlotButtonMesh({ controller, text }));
  const bar = new HorizontalSlotButtonBar({ buttonsArray });
  const shown = () => buttonsArray.map(({ animationValue }) => animationValue.value);
  bar.setAnimationValue(1);
  expect(shown()).toEqual([1, 1]);
  // BACK is now hidden on its own account. The bar has to remember that while it goes to 0 and
  // back to 1, so NEXT alone returns. `WizardMenu` hides its back button in the same way at step
  // 0.
  buttonsArray[0]!.hide();
  bar.setAnimationValue(0);
  expect(shown()).toEqual([0, 0]);
  bar.setAnimationValue(1);
  expect(shown()).toEqual([0, 1]);
});

test('the account row offers what can be done, and changes only when that changes', () => {
  const { menu, tools, tap } = openMenu();
  const row = new LogInOut(tools);
  menu.add(row);
  const words = () => {
    // Lets the change from one set of words to the next run out before reading them.
    pass(3000);
    return row
      .getCurrent()!
      .barItems.filter((item) => item instanceof MicroTextButton)
      .map((item) => item.getText());
  };
  const { userData, navigation } = controller;
  expect(words()).toEqual(['LOG IN']);
  // The row is not told directly; it has to notice the change in the user data by itself.
  userData.changeUserLoggedIn(true);
  expect(words()).toEqual(['EDIT', 'LOG OUT']);
  userData.changeUserEditingProfile(true);
  expect(words()).toEqual(['LOG OUT']);
  // LOG OUT is the one word left, so it is found in the middle of the row.
  tap(WIDTH / 2, row.height / 2);
  expect(navigation.go).toHaveBeenCalledWith('logOut', expect.any(Function));
  // `go` is a mock that leads nowhere, so the return to LOG IN has to come from the press itself.
  expect(words()).toEqual(['LOG IN']);
});

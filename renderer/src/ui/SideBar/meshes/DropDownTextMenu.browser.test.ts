/*
 * Drives a drop-down with simulated touches, from the region's signals through the hit tester to
 * the menu. The helpers down, drag and up aim at a row by its number, where row 0 lies over the
 * title, and up then waits until the animations are done.
 */
import { createPixelCamera } from '@talvino/engine';
import { Scene } from 'three';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { ViewsAndUI } from '../../../controllers/ViewsAndUI';
import { InteractiveRenderRegion } from '../../../region/InteractiveRenderRegion';
import { makeTestFont, useTestFonts } from '../../../testing/font';
import { useTestTime } from '../../../testing/time';
import { InteractiveRegionButtonHitTester2 } from '../../controllers/InteractiveRegionButtonHitTester2';
import { DropDownTextMenu } from './DropDownTextMenu';

const SIZE = 200;
const TITLE_Y = 50;
/**
 * Has to match the menu's row height, or the touches miss their rows.
 */
const ROW = 18;
const camera = createPixelCamera(SIZE, SIZE);
const clock = useTestTime();
let region: InteractiveRenderRegion;
let menu: DropDownTextMenu;

beforeEach(() => {
  useTestFonts(makeTestFont('Test light'));
  // The mode is static and shared, so afterEach sets it back for other tests.
  InteractiveRegionButtonHitTester2.mode = InteractiveRegionButtonHitTester2.modes.TOUCH;
  region = new InteractiveRenderRegion(SIZE, SIZE);
  const controller = { mobile: true } as ViewsAndUI;
  const texts = ['one', 'two', 'three', 'four'];
  menu = new DropDownTextMenu({ controller, camera, renderRegion: region, text: 'three', texts });
  menu.container.position.set(SIZE / 2, TITLE_Y, 0);
  menu.setWidth(100);
  menu.setAnimationValue(1);
  // Hit testing needs current world matrices, and no drawing updates them here.
  new Scene().add(menu).updateMatrixWorld();
  new InteractiveRegionButtonHitTester2(region, camera, [menu.hitArea]).setState(true);
});
afterEach(() => {
  InteractiveRegionButtonHitTester2.mode = InteractiveRegionButtonHitTester2.modes.MOUSE;
});

/**
 * Turns a row's pixel position into clip space: row 1 lies at 68 of 200, which gives -0.32. The
 * last number identifies the finger.
 */
const at = (row: number): [x: number, y: number, id: number] => [
  0,
  ((TITLE_Y + row * ROW) / SIZE) * 2 - 1,
  0,
];
const down = (row: number) => region.onPointerClipSpaceDownSignal.dispatch(...at(row));
const drag = (row: number) => region.onPointerClipSpaceDragSignal.dispatch(...at(row));
const wait = () => {
  clock.frame(60);
  // As drawing does.
  menu.updateMatrixWorld();
};
const up = (row: number) => {
  region.onPointerClipSpaceUpSignal.dispatch(...at(row));
  wait();
};

test('one tap opens the list, and another one chooses', () => {
  down(0);
  // However long it takes.
  wait();
  // This release lies over row 0, yet it must not choose 'one': it ends the tap that opened the
  // list.
  up(0);
  expect(menu.latestText).toBe('three');
  down(1);
  up(1);
  expect([menu.latestText, menu.title.getText()]).toEqual(['two', 'two']);
  // The list is closed: there is nothing where its rows were.
  down(3);
  up(3);
  expect(menu.latestText).toBe('two');
});

test('one press that is dragged to a row chooses it', () => {
  down(0);
  for (const row of [0, 1, 2, 3]) drag(row);
  up(3);
  expect(menu.latestText).toBe('four');
  // With the list closed, a further drag must not move the active row.
  drag(0);
  expect(menu.activeIndex).toBe(3);
});

test('neither another finger nor one that the phone takes away chooses', () => {
  down(0);
  for (const row of [0, 1, 3]) drag(row);
  // Finger 1 did not open the list, so its release is ignored. The next one belongs to finger 0
  // but lies far outside, and the row it had reached is given up for the chosen one, index 2.
  region.onPointerClipSpaceUpSignal.dispatch(0.9, 0, 1);
  region.onPointerClipSpaceUpSignal.dispatch(-1000, -1000, 0);
  expect([menu.latestText, menu.activeIndex]).toEqual(['three', 2]);
  wait();
  // One tap is enough to choose, so the list has stayed open.
  down(1);
  up(1);
  expect(menu.latestText).toBe('two');
});

test('what lies below the open list hears of no touches on it', () => {
  const onDown = vi.fn();
  region.onPointerClipSpaceDownSignal.add(onDown, null, 200);
  down(0);
  up(0);
  down(2);
  up(2);
  // The touch that opened the list was heard, the one that chose from it was not. Once the list is
  // closed, the same spot is heard again.
  expect(onDown).toHaveBeenCalledTimes(1);
  down(2);
  expect(onDown).toHaveBeenCalledTimes(2);
});

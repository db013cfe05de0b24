/*
 * Checks how the canvas is divided into regions and how pointer events reach them. Before each
 * test a bare controller gets its regions and methods from the decorator, and the tests then drive
 * it through those methods, the resize signal and simulated pointer signals. The canvas starts at
 * 1280 x 720 with the side bar closed, so tests that need a left part must first give it a width.
 */
import type { UnifiedPointers } from '@talvino/input';
import { Signal } from '@talvino/signal';
import { beforeEach, expect, test, vi } from 'vitest';
import type { ViewsAndUI } from '../controllers/ViewsAndUI';
import { RenderRegionDecorator, type SquareMode } from './RenderRegionDecorator';

const MOUSE = 10;

let controller: ViewsAndUI;
let resize: Signal<[number, number]>;

beforeEach(() => {
  resize = new Signal();
  // Holds just what the decorator reads, the canvas size and the resize signal; the decorator
  // assigns the rest.
  controller = { view: { domSize: { x: 1280, y: 720 } }, onResizeSignal: resize } as unknown as ViewsAndUI;
  RenderRegionDecorator(controller);
});

// Expected values are truncated to whole pixels. In the fourth row the height is 800 * 12 / 14 =
// 685.7, which becomes 685, and the y of (1000 - 685.7) / 2 = 157.1 becomes 157.
test.each<[SquareMode, number, [number, number], number[]]>([
  ['gif', 0, [1280, 720], [316, 36, 648, 648]],
  ['gif', 360, [1280, 720], [496, 36, 648, 648]],
  ['rezezi', 360, [1280, 720], [360, 0, 840, 720]],
  ['rezezi', 0, [800, 1000], [0, 157, 800, 685]],
  [false, 360, [1280, 720], [360, 0, 920, 720]],
])('square %s beside a side bar of %d on a canvas of %j', (mode, sideBarWidth, size, expected) => {
  controller.onSideBarWidthChangeUpdateRegions(sideBarWidth);
  controller.setRenderRegionRightSquare(mode);
  resize.dispatch(...size);
  const { x, y, width, height } = controller.renderRegionRightFramedSquare;
  expect([x, y, width, height]).toEqual(expected);
});

test('only a new width of the side bar is told, once', () => {
  // A resize lays the regions out again but leaves the flag alone, which the side bar sets and
  // reading clears.
  resize.dispatch(800, 600);
  expect(controller.renderRegionChanged()).toBe(false);
  controller.onSideBarWidthChangeUpdateRegions(100);
  expect([controller.renderRegionChanged(), controller.renderRegionChanged()]).toEqual([true, false]);
});

test('pointers come to the right part first, which can keep them; where they end is told to all', () => {
  const pointers = { mouse: { onOutSignal: new Signal() } } as unknown as UnifiedPointers;
  for (const event of ['Select', 'Drag', 'Move', 'Hover', 'Down', 'Up'] as const) {
    Object.assign(pointers, { [`onPointer${event}Signal`]: new Signal() });
  }
  controller.setRenderRegionPointers(pointers);
  controller.onSideBarWidthChangeUpdateRegions(280);
  const {
    renderRegionRight: right,
    renderRegionLeft: left,
    renderRegionFull: full,
    renderRegionRightFramedSquare: square,
  } = controller;
  const heard: (string | number)[][] = [];
  // Listeners are added in a different order from the one expected below, so the order heard must
  // come from the priorities.
  for (const [name, region] of Object.entries({ full, square, left, right })) {
    region.onPointerDownSignal.add((...where) => heard.push([name, ...where]));
    region.onPointerUpSignal.add((...where) => heard.push([name, ...where]));
  }
  const clip = vi.fn();
  right.onPointerClipSpaceDownSignal.add(clip);

  // With a side bar of 280 this is x = 500 in a right part 1000 wide, its middle, so 0 in clip
  // space; 180 of 720 gives -0.5.
  pointers.onPointerDownSignal.dispatch(780, 180, MOUSE);
  expect(clip).toHaveBeenCalledExactlyOnceWith(0, -0.5, MOUSE);
  expect(heard.splice(0)).toEqual([
    ['right', 500, 180, MOUSE],
    ['square', 500, 180, MOUSE],
    ['full', 780, 180, MOUSE],
  ]);

  // Halting also silences the right region's own pixel signal, because its clip space signal is
  // served first from the same source.
  right.onPointerClipSpaceDownSignal.add(() => right.onPointerClipSpaceDownSignal.halt());
  pointers.onPointerDownSignal.dispatch(780, 180, MOUSE);
  expect(heard).toEqual([]);

  // Outside all regions, yet an Up skips the check of the position.
  pointers.onPointerUpSignal.dispatch(-5, 2000, MOUSE);
  expect(heard.map(([name]) => name)).toEqual(['right', 'left', 'square', 'full']);
});

test('a part that is closed has finite coordinates', () => {
  const left = controller.renderRegionLeft;
  expect([left.isVisible(), left.width]).toEqual([false, 0]);
  // The width of 0 would be a divisor here: x falls back to -1, and the aspect ratio divides by 1
  // instead.
  const { x, y } = left.getClipSpacePositionOfPixel(50, 360);
  expect([x, y, left.uniformAspectRatio.value].every(Number.isFinite)).toBe(true);
});

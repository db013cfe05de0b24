/*
 * Runs the whole chain from pointer signals to the camera's projection without browser events. The
 * tests dispatch on plain signals, tick the tweener by hand and project the targets to see where
 * they land. Camera and controller are new for each test.
 */
import { Signal } from '@talvino/signal';
import { RawTweener } from '@talvino/tweener';
import { PerspectiveCamera, Vector3 } from 'three';
import { beforeEach, expect, test } from 'vitest';
import { cameraRollFrustum, type PointerRegion, ReframingPanZoomController } from './index';

const size = { width: 600, height: 300 };
let pointers: PointerRegion;
let tweener: RawTweener;
let camera: ReturnType<typeof cameraRollFrustum>;
let panned: [number, number][];
let controller: ReframingPanZoomController;
/** A wide, low car in front of the camera. */
const targets = [
  new Vector3(-2, 0, 1),
  new Vector3(2, 0, 1),
  new Vector3(2, 1.2, -1),
  new Vector3(-2, 1.2, -1),
];

beforeEach(() => {
  pointers = {
    onPointerDownSignal: new Signal(),
    onPointerMoveSignal: new Signal(),
    onPointerDragSignal: new Signal(),
    onPointerUpSignal: new Signal(),
    mouse: { onOutSignal: new Signal() },
  };
  tweener = new RawTweener();
  camera = cameraRollFrustum(new PerspectiveCamera(60, 1, 0.1, 100));
  camera.position.set(0, 2, 8);
  panned = [];
  controller = new ReframingPanZoomController({
    camera,
    tweener,
    targetPoints: targets,
    size,
    pointers,
    fovMin: 50,
    fovMax: 60,
    // Records pans in place of moving the camera.
    panMap: (dx, dy) => panned.push([dx, dy]),
  });
  controller.setState(true);
});

const onScreen = () => {
  // Projecting uses the inverse world matrix, which may still hold an older pose.
  camera.updateMatrixWorld();
  return targets.map((target) => target.clone().project(camera));
};

test('all targets come into the picture, with a margin, in one step', () => {
  Object.assign(controller.framingController.frameMargin, { x: 0.25, y: 0.25 });
  controller.update();
  // The second call returns what the first one left to correct.
  expect(controller.update()).toBeLessThan(0.01);
  const extent = Math.max(...onScreen().map(({ x }) => Math.abs(x)));
  // A margin of 0.25 on each side makes the window 1.5 times as wide as the targets, so they reach
  // about 0.67 of the way to the edge.
  expect(extent).toBeCloseTo(1 / 1.5, 1);
  const { width, height } = camera.viewWindow!;
  expect(width / height).toBeCloseTo(2, 5);
});

test.each(['instant', 'animated'])(
  'two fingers first narrow the view, then zoom into it; an %s reset shows all again',
  (kind) => {
    controller.update();
    pointers.onPointerDownSignal.dispatch(280, 150, 1);
    pointers.onPointerDownSignal.dispatch(320, 150, 2);
    // The gap grows from 40 to 60, 120, 200 and 280 pixels. The first factor, 0.67, takes the view
    // from 60 to 40 degrees and switches to the region; the other three bring zoomValue to about
    // 0.21, just above its limit.
    for (const x of [340, 400, 480, 560]) pointers.onPointerDragSignal.dispatch(x, 150, 2);
    controller.update();
    expect(camera.fov).toBeLessThan(50);
    const { zoomValue } = controller.panZoomController;
    expect(zoomValue).toBeGreaterThanOrEqual(0.2);
    expect(zoomValue).toBeLessThan(1);
    controller.reset(kind === 'animated');
    // The instant reset is done by now, while the animated one must be carried to its end, where
    // the exact 1 and 60 are set.
    tweener.tick(1500);
    tweener.tick(1500);
    expect(controller.panZoomController.zoomValue).toBe(1);
    expect(camera.fov).toBe(60);
  },
);

test('fingers that meet do not spoil the view', () => {
  pointers.onPointerDownSignal.dispatch(300, 150, 1);
  pointers.onPointerDownSignal.dispatch(300, 150, 2);
  // The distance goes from 0 to 0 and then to 10, so the factors are NaN and 0, and neither may
  // reach the field of view.
  pointers.onPointerDragSignal.dispatch(300, 150, 2);
  pointers.onPointerDragSignal.dispatch(310, 150, 2);
  expect(camera.fov).toBe(60);
});

test('one finger turns the camera while the whole view shows', () => {
  pointers.onPointerDownSignal.dispatch(100, 100, 0);
  pointers.onPointerDragSignal.dispatch(90, 104, 0);
  // Old place minus new: 100 - 90 and 100 - 104.
  expect(panned).toEqual([[10, -4]]);
});

test('a roll turns the picture about its middle', () => {
  controller.update();
  const before = onScreen()[0]!;
  // The roll turns about the line of sight, which meets the middle of the picture only if the
  // window is centred.
  camera.viewWindow = { x: 0, y: 0, width: 1, height: 1 };
  camera.setRoll(Math.PI);
  // This also rebuilds the projection for the new window, which assigning the window does not do.
  camera.setRoll(0);
  expect(before.x).toBeLessThan(0);
  const [upright] = onScreen();
  camera.setRoll(Math.PI);
  const [turned] = onScreen();
  expect(turned!.x).toBeCloseTo(-upright!.x);
  expect(turned!.y).toBeCloseTo(-upright!.y);
});

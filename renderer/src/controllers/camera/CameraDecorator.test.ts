/*
 * Drives the camera decorator with a fake controller that holds real signals, a real tweener and a
 * real three.js camera, so drags and moves run through the decorator's own listeners. Time passes
 * only through frame(), which makes a move countable in frames. Before each test the data is
 * loaded, the frame listener is switched on and the camera is put on the default pose at u = 0.9,
 * with two frames to let it come to rest.
 */
import { Signal } from '@talvino/signal';
import { RawTweener } from '@talvino/tweener';
import { Object3D, PerspectiveCamera, Vector3 } from 'three';
import { beforeEach, expect, test, vi } from 'vitest';
import { InteractiveRenderRegion } from '../../region/InteractiveRenderRegion';
import type { ViewsAndUI } from '../ViewsAndUI';
import { CameraDecorator, CameraPanModes } from './CameraDecorator';

let controller: ViewsAndUI;
let go: ReturnType<typeof vi.fn>;

/**
 * The tweener goes first, so that the frame listener reads the values of this step and not of the
 * last one.
 */
const frame = (count = 1) => {
  for (let i = 0; i < count; i++) {
    controller.tweener.tick(100);
    controller.onEnterFrameSignal.dispatch();
  }
};
const drag = (...path: number[]) => {
  const { onPointerDownSignal, onPointerDragSignal, onPointerUpSignal } =
    controller.renderRegionRightFramedSquare;
  onPointerDownSignal.dispatch(path[0]!, 100, 0);
  for (const x of path.slice(1)) {
    onPointerDragSignal.dispatch(x, 100, 0);
    frame();
  }
  onPointerUpSignal.dispatch(path.at(-1)!, 100, 0);
};

beforeEach(() => {
  go = vi.fn();
  const square = new InteractiveRenderRegion(600, 300);
  const fake = {
    tweener: new RawTweener(),
    view: { camera: new PerspectiveCamera(), domSize: { x: 600, y: 300 } },
    renderRegionRightFramedSquare: square,
    mouseWheel: { onWheelSignal: new Signal() },
    onDataLoadedSignal: new Signal(),
    onFocusOrViewChangedSignal: new Signal(),
    onEnterFrameSignal: new Signal(),
    onInteractivityChangedSignal: new Signal(),
    interactive: true,
    currentFocusName: 'default',
    navigation: { go },
    car: { root: new Object3D() },
  };
  controller = fake as object as ViewsAndUI;
  CameraDecorator(controller);
  // Has to follow CameraDecorator(), which adds the listener for loaded data.
  controller.onDataLoadedSignal.dispatch({
    cameras: { default: { orbit: { u: 0.9 } }, wheels: { orbit: { u: 0.1, m: 0.1 } } },
  });
  controller.setOrbitCameraState(true);
  controller.changeCameraToFocusAndView('default', 'orbit');
  frame(2);
});

test('the camera takes the shorter way round, tells while it moves, and then rests', () => {
  expect(controller.cameraChanged).toBe(false);
  const done = vi.fn();
  controller.changeCameraToFocusAndView('wheels', 'orbit', done);
  frame(10);
  expect(controller.cameraChanged).toBe(true);
  // From 0.9 to 0.1 the short way leads up over 1, which is 0 again: 0.2 in all, with 0 at its
  // middle. The long way would be at 0.5 here.
  expect(controller.workingViewData.u).toBeCloseTo(0);
  frame(11);
  expect(done).toHaveBeenCalledOnce();
  expect(controller.workingViewData.u).toBeCloseTo(0.1);
  frame();
  expect(controller.cameraChanged).toBe(false);
  // Focus and view are already these, so done is called at once and nothing moves.
  controller.changeCameraToFocusAndView('wheels', 'orbit', done);
  expect(done).toHaveBeenCalledTimes(2);
  frame();
  expect(controller.cameraChanged).toBe(false);
});

test('a move that begins when the last one ends is drawn to its end', () => {
  controller.changeCameraToFocusAndView('wheels', 'orbit', () =>
    controller.changeCameraToFocusAndView('default', 'orbit', true),
  );
  // One move ends within 21 frames, as the test above shows, so 25 frames reach into the second.
  frame(25);
  expect(controller.cameraChanged).toBe(true);
});

test('a flick turns the camera on for a while', () => {
  drag(300, 280, 240);
  const { u } = controller.workingViewData;
  // 60 of 600 pixels is a tenth of the width, and times 0.16 that is 0.016: from 0.9 to 0.884.
  expect(u).toBeCloseTo(0.9 - (0.16 * 60) / 600);
  frame(3);
  expect(controller.workingViewData.u).toBeLessThan(u);
  frame(100);
  expect(controller.cameraChanged).toBe(false);
});

test('a finger that comes and goes between two frames turns the camera, too', () => {
  const { onPointerDownSignal, onPointerDragSignal, onPointerUpSignal } =
    controller.renderRegionRightFramedSquare;
  onPointerDownSignal.dispatch(300, 100, 0);
  onPointerDragSignal.dispatch(240, 100, 0);
  onPointerUpSignal.dispatch(240, 100, 0);
  frame();
  expect(controller.workingViewData.u).toBeCloseTo(0.9 - (0.16 * 60) / 600);
});

test('at a part, a swipe leads back to the whole car and keeps the place on the rail', () => {
  controller.changeCameraToFocusAndView('wheels', 'orbit');
  controller.currentFocusName = 'wheels';
  drag(300, 310);
  expect(controller.workingViewData.u).toBe(0.1);
  drag(300, 500);
  expect(go).toHaveBeenCalledWith('customizer', expect.any(Function));
  // The mocked go() changes nothing, so the test starts the move itself. The pose asks for u =
  // 0.9, but the swipe made this one move keep 0.1.
  controller.changeCameraToFocusAndView('default', 'orbit', true);
  frame(30);
  expect(controller.workingViewData.u).toBeCloseTo(0.1, 1);
  // The kept place is spent with that move: the next way back ends at the pose's own 0.9.
  controller.changeCameraToFocusAndView('wheels', 'orbit', true);
  controller.changeCameraToFocusAndView('default', 'orbit', true);
  frame(30);
  expect(controller.workingViewData.u).toBeCloseTo(0.9);
});

test('a pose of two numbers leaves the others, and a held one stays', () => {
  controller.changeCameraToFocusAndView('wheels', 'orbit');
  controller.useCameraData({ u: 0.3, v: 0.2 }, true);
  controller.changeCameraToFocusAndView('default', 'orbit');
  expect(controller.workingViewData).toMatchObject({ u: 0.3, v: 0.2, m: 0.1 });
  controller.releaseCameraHold();
  // Forced, because the refused call above has already recorded 'default' and 'orbit' as current;
  // without it this one would return early.
  controller.changeCameraToFocusAndView('default', 'orbit', undefined, true);
  expect(controller.workingViewData.u).toBe(0.9);
});

test('a rail that the settings lack is the built-in one', () => {
  const before = controller.camera.position.clone();
  controller.changeRail('garage');
  controller.reframeInstantly();
  expect(controller.camera.position.distanceTo(before)).toBeLessThan(1e-6);
});

test.each([
  ['in each frame', () => frame()],
  ['for a picture', () => controller.reframeInstantly()],
])('in a panorama the camera stands still and looks round, %s', (_name, look) => {
  controller.setCameraPanMode(CameraPanModes.PANOSPHERE);
  controller.useCameraData({ u: 0.25, v: 0.5 });
  look();
  expect(controller.camera.position).toEqual(new Vector3(0, 1.5, 0));
  const forward = controller.camera.getWorldDirection(new Vector3());
  expect(forward.distanceTo(new Vector3(-1, 0, 0))).toBeLessThan(1e-6);
});

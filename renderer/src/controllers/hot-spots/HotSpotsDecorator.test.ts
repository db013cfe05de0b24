/*
 * Runs the hot spot decorator on a small fake controller, with real signals and scene objects but
 * simple replacements for the hit tester and the markers. Time passes by dispatching the frame
 * signal by hand, so the tests can count frames exactly. A marker counts as shown by the target of
 * its animation, not by its progress.
 */
import { Signal } from '@talvino/signal';
import { Object3D } from 'three';
import { beforeEach, expect, test, vi } from 'vitest';
import { animatedMeshVisibilityStateCallbacksMixin2 } from '../../ui/controllers/visibility';
import type { ViewsAndUI } from '../ViewsAndUI';
import { HotSpotsDecorator } from './HotSpotsDecorator';

vi.mock('../../ui/controllers/InteractiveRegionButtonHitTesterClosest', () => ({
  InteractiveRegionButtonHitTesterClosest: function HitTester() {
    return { setState() {} };
  },
}));
vi.mock('./createHotSpotMesh', () => ({
  createHotSpotMesh({ name, data, active }: { name: string; data: object; active: boolean }) {
    const marker = Object.assign(new Object3D(), { name, data, active });
    animatedMeshVisibilityStateCallbacksMixin2(marker);
    return marker;
  },
}));

/**
 * A function, since the decorator fills missing fields into the records it is given; a shared
 * object would carry them from test to test.
 */
const hotSpots = () => ({
  near: { vu: 0.95, a: true },
  far: { vu: 0.5, a: true },
  disabled: { vu: 0.05 },
});

let controller: ViewsAndUI;
const wanted = () =>
  controller.hotSpots.filter(({ animationValue }) => animationValue.targetValue).map(({ name }) => name);
/** Runs frames until the markers change. */
const framesUntilChange = () => {
  const before = wanted().join();
  let frames = 0;
  while (wanted().join() === before && frames < 100) {
    controller.onEnterFrameSignal.dispatch();
    // The camera moves for one frame; left true, the flag would restart the countdown in each
    // frame.
    controller.cameraChanged = false;
    frames++;
  }
  return frames;
};

beforeEach(() => {
  const fake = {
    readyForHotSpots: true,
    preloading: false,
    cameraChanged: false,
    workingViewData: { u: 0.05 },
    view: {},
    sceneGui3d: new Object3D(),
    changeFocus: vi.fn(),
    onDataLoadedSignal: new Signal(),
    onEnterFrameSignal: new Signal(),
  };
  controller = fake as object as ViewsAndUI;
  HotSpotsDecorator(controller);
  controller.onDataLoadedSignal.dispatch({ hotSpots: hotSpots() } as never);
});

test('spots that face the camera show once it has rested, also across the start of its rail', () => {
  controller.setHotSpotsState(true);
  // Switching on sets 14 and counts down to 13 in the same call, so the 13th frame reaches 0.
  // Below, the moving frame turns 24 into 23, which leaves 23 more.
  expect(framesUntilChange()).toBe(13);
  // From u 0.05, near is 0.1 away across the start and far is 0.45 away, beyond the default 0.25;
  // disabled has no a.
  expect(wanted()).toEqual(['near']);
  controller.cameraChanged = true;
  expect(framesUntilChange()).toBe(1);
  expect(wanted()).toEqual([]);
  expect(framesUntilChange()).toBe(23);
});

test('only who asks for what already is gets an answer', () => {
  const done = vi.fn();
  controller.setHotSpotsState(true, done);
  expect(done).not.toHaveBeenCalled();
  controller.setHotSpotsState(true, done);
  expect(done).toHaveBeenCalledOnce();
});

test('new settings take the place of all markers', () => {
  const told: string[] = [];
  controller.onHotSpotDeleteSignal.add(({ name }) => told.push(`-${name}`));
  controller.onHotSpotCreateSignal.add(({ name }) => told.push(`+${name}`));
  controller.onDataLoadedSignal.dispatch({ hotSpots: { near: {} } } as never);
  expect(told).toEqual(['-near', '-far', '-disabled', '+near']);
  expect(controller.sceneGui3d.children).toHaveLength(2);
});

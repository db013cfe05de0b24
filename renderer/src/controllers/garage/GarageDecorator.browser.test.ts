/*
 * Drives the garage through its controller members with a real WebGL renderer and a fake
 * controller, and judges it by the records handed to `changeCar` and by the pixel in the middle of
 * the canvas. Deferred tasks wait for `runFrames`, and `wait` moves the clock and the tweens on,
 * so a test can step in halfway. Emptying `loaded` after a fill leaves only what later clicks or
 * fills load.
 */
import { Signal } from '@talvino/signal';
import { ManualTime, useTimeSource } from '@talvino/time';
import { BoxGeometry, Mesh, MeshBasicMaterial, PerspectiveCamera, Scene, WebGLRenderer } from 'three';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { CarRecord } from '../../car-types';
import { InteractiveRenderRegion } from '../../region/InteractiveRenderRegion';
import { textureCache } from '../../render/texture-caches/textureCache';
import { makeTestFont, useTestFonts } from '../../testing/font';
import { tweenerRaf } from '../../util/tween-clocks';
import type { ViewsAndUI } from '../ViewsAndUI';
import { GarageDecorator } from './GarageDecorator';

const SIZE = 64;
const MOUSE = 10;
const renderer = new WebGLRenderer();
renderer.setSize(SIZE, SIZE);
useTestFonts(makeTestFont('vellisscript'));

const createCar = (id: number): CarRecord => ({
  id,
  name: `Car ${id}`,
  model: 'vimbra',
  environment: { slug: 'tarmac' },
  parts: { current: { colors: { category: 'colors', slug: 'red' } } },
});

let controller: ViewsAndUI;
let clock: ManualTime;
let loaded: CarRecord[];
let deferred: (() => void)[];

/**
 * Tasks added while the queue runs are run as well, so one call carries a fill through to its end:
 * the task for one picture asks for the next car, which queues the next task.
 */
const runFrames = () => {
  while (deferred.length) deferred.shift()!();
};
/**
 * The clock jumps first and the tweens follow in steps of 100: `wait(0.5)` advances the clock by
 * 500 and then ticks five times.
 */
const wait = (seconds: number) => {
  clock.advance(seconds * 1000);
  for (let i = 0; i < seconds * 10; i++) tweenerRaf.tick(100);
};
const fill = (cars: CarRecord[]) => {
  const progress = vi.fn();
  const done = vi.fn();
  controller.populateGarage(cars, progress, done);
  runFrames();
  wait(2);
  expect(done).toHaveBeenCalledOnce();
  return progress.mock.calls.flat();
};
const lookAt = (doorNumber: number) => {
  const { camera } = controller;
  camera.lookAt(controller.getGarageObjects().find(({ name }) => name === `door${doorNumber - 1}`)!.position);
  camera.updateMatrixWorld();
};
/** Whether the picture of a car is to be seen there: the car is red, and nothing else in the hall. */
const showsCar = (doorNumber: number) => {
  lookAt(doorNumber);
  renderer.render(controller.sceneCarAndEnvironment, controller.camera);
  const gl = renderer.getContext();
  const pixel = new Uint8Array(4);
  // Read in the same task as the render, while the drawing buffer still holds the image.
  gl.readPixels(SIZE / 2, SIZE / 2, 1, 1, gl.RGBA, gl.UNSIGNED_BYTE, pixel);
  return pixel[0]! > 200 && pixel[1]! < 50;
};
const click = (doorNumber: number) => {
  lookAt(doorNumber);
  controller.renderRegionRightFramedSquare.onPointerClipSpaceMoveSignal.dispatch(0, 0, MOUSE);
  controller.renderRegionRightFramedSquare.onPointerClipSpaceSelectSignal.dispatch(0, 0, MOUSE);
};

beforeEach(() => {
  clock = new ManualTime(1000);
  useTimeSource(clock);
  // The cache is shared between tests; pictures left in it would spare cars their loading and
  // change the counts.
  textureCache.clear();
  loaded = [];
  deferred = [];
  const scene = new Scene();
  const root = new Mesh(new BoxGeometry(4, 2.6, 2), new MeshBasicMaterial({ color: 0xff0000 }));
  scene.add(root);
  const camera = new PerspectiveCamera(5, 1);
  camera.position.y = 4;
  const fake = {
    view: { renderer, camera },
    camera,
    sceneCarAndEnvironment: scene,
    car: { root },
    environment: {},
    paths: { environment: '/none/' },
    renderRegionRightFramedSquare: new InteractiveRenderRegion(SIZE, SIZE),
    onInteractivityChangedSignal: new Signal(),
    interactive: true,
    mayChangeCar: () => true,
    deferRenderTask: (task: () => void) => deferred.push(task),
    Renderer: {
      currentCar: undefined as CarRecord | undefined,
      getCurrentCar() {
        return this.currentCar;
      },
      // Finishes at once. `toRecord` gives back the very object passed in, so `toBe` can tell
      // which record was loaded.
      changeCar(car: CarRecord, _withPreloader: boolean, done: () => void) {
        loaded.push(car);
        this.currentCar = Object.assign(structuredClone(car), { toRecord: () => car });
        done();
      },
    },
  };
  // `pointers` can be absent because a choice looks at the mouse only after `setUI(true)`.
  controller = fake as object as ViewsAndUI;
  GarageDecorator(controller);
});
afterEach(() => useTimeSource());

test('every car is loaded once for its picture, and then the first one comes back whole', () => {
  const cars = [1, 2, 3].map(createCar);
  const kept = { ...createCar(1), shares: 7 };
  const current = { ...kept, toRecord: () => kept };
  controller.Renderer.currentCar = current as object as typeof controller.Renderer.currentCar;
  expect(fill(cars)).toEqual([0, 1 / 3, 2 / 3, 1]);
  expect(loaded.map(({ id }) => id)).toEqual([1, 2, 3, 1]);
  // The current car's own record, with its `shares`, comes back instead of the list's entry with
  // the same id.
  expect(loaded[3]).toBe(kept);
  // With the real car hidden, red can only come from a picture. Door 1 is shut because its car is
  // out, and door 4 has no car.
  controller.car.root.visible = false;
  expect([1, 2, 3, 4].map(showsCar)).toEqual([false, true, true, false]);

  loaded = [];
  // Only the new name makes a look without a picture; the second load is the car that was out.
  fill([cars[0]!, { ...cars[1]!, name: 'Renamed' }, cars[2]!]);
  expect(loaded.map(({ name }) => name)).toEqual(['Renamed', 'Car 1']);
});

test.each<[name: string, isHeld: boolean, change: (cars: CarRecord[]) => CarRecord[]]>([
  ['the same cars, loaded again', true, (cars) => structuredClone(cars)],
  ['a car that was hidden from the community', true, ([a, b]) => [a!, { ...b!, public: false }]],
  ['a renamed car', false, ([a, b]) => [a!, { ...b!, name: 'Renamed' }]],
  ['another user’s cars', false, () => [7, 8].map(createCar)],
  ['fewer cars', false, (cars) => cars.slice(1)],
  ['more cars', false, (cars) => [...cars, createCar(3)]],
])('the hall that was filled before knows whether it holds %s', (_name, isHeld, change) => {
  const cars = [1, 2].map(createCar);
  fill(cars);
  const next = change(cars);
  expect(controller.updateGarage(next)).toBe(isHeld);
  if (!isHeld) return;
  // The hall must have taken over the new record objects, so the click loads `next[1]` itself.
  click(2);
  wait(3);
  expect(loaded.at(-1)).toBe(next[1]);
});

test('a chosen car changes places with the one that is out', () => {
  fill([1, 2, 3].map(createCar));
  controller.car.root.visible = false;
  loaded = [];
  click(2);
  wait(0.5);
  // Comes while the first exchange is still under way and must be ignored.
  click(3);
  wait(3);
  expect(loaded.map(({ id }) => id)).toEqual([2]);
  expect([1, 2, 3].map(showsCar)).toEqual([true, false, true]);
  click(2);
  wait(3);
  expect(loaded).toHaveLength(1);
  click(1);
  wait(3);
  expect(loaded.map(({ id }) => id)).toEqual([2, 1]);
});

// Of 43 cars, 40 find a door and are loaded for their pictures, and bringing back the first is
// load 41. With no cars there is none to bring back.
test.each([
  ['no cars at all', 0, 0],
  ['more cars than doors', 43, 41],
])('the hall takes %s', (_case, given, loads) => {
  fill(Array.from({ length: given }, (_, i) => createCar(i + 1)));
  expect(loaded).toHaveLength(loads);
});

test('who leaves while the hall is being filled gets the car back', () => {
  const done = vi.fn();
  controller.populateGarage([1, 2, 3].map(createCar), () => {}, done);
  // Car 1 is loaded but the task for its picture is still queued. When it runs, the hall is gone,
  // so car 1 is brought back and cars 2 and 3 are not loaded.
  controller.environmentCleanupGarage();
  runFrames();
  expect(done).toHaveBeenCalledOnce();
  expect(loaded.map(({ id }) => id)).toEqual([1, 1]);
  expect(controller.garageVisible).toBe(false);
});

/*
 * Checks how a car's tree is taken apart and then moved by its simulation, on small cars made of
 * boxes. Time is a manual clock, so retries happen when a test advances it. The simulation is one
 * plain object that the tests change between updates, and the controller is a stub whose geometry
 * preparation answers at once; a car that is ready is therefore rigged within its constructor.
 */
import { statuses } from '@talvino/scene-loader';
import { ManualTime, useTimeSource } from '@talvino/time';
import { Box3, BoxGeometry, Group, Mesh, MeshBasicMaterial, type Object3D, Vector3 } from 'three';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { ViewsAndUI } from '../../controllers/ViewsAndUI';
import { tweenerPhysics, tweenerRaf } from '../../util/tween-clocks';
import type { RaceSimulation } from '../types';
import { OpponentCar } from './OpponentCar';
import { PlayerCar } from './PlayerCar';

/**
 * Two materials are enough to tell which meshes get merged and which stay apart.
 */
const paint = new MeshBasicMaterial();
const rubber = new MeshBasicMaterial();
/**
 * Holds just the fields that update() reads. With both shocks at y = 1 the body neither lifts nor
 * leans.
 */
const carSim = {
  tirePosition: 0,
  tireAngle: 0,
  wheels: { tireOut: { radius: 0.5 } },
  shocksFront: { x: 0, y: 1 },
  shocksBack: { x: 0, y: 1 },
};
const simulation = carSim as unknown as RaceSimulation;
let clock: ManualTime;
let controller: ViewsAndUI;

beforeEach(() => {
  clock = new ManualTime();
  // Has to come before a car is made, since the constructor may already set a retry timer.
  useTimeSource(clock);
  vi.spyOn(console, 'log').mockImplementation(() => {});
  // The shocks are not put back here; a test that changes them restores them itself.
  Object.assign(carSim, { tirePosition: 0, tireAngle: 0 });
  controller = {
    preloader: { visible: false },
    geometryGpuPrepare: vi.fn((_geometry, done: () => void) => done()),
  } as unknown as ViewsAndUI;
});

afterEach(() => {
  useTimeSource();
  vi.restoreAllMocks();
});

/** Car parts keep their place in their geometry. */
function box(name: string, [x, y, z]: number[], material = paint): Mesh {
  // The geometry is moved and the mesh stays at the origin, so a wheel's centre can be found only
  // through its bounding box.
  const mesh = new Mesh(new BoxGeometry(0.2, 0.2, 0.2).translate(x!, y!, z!), material);
  mesh.name = name;
  return mesh;
}

function group(name: string, ...children: Object3D[]): Group {
  const node = new Group();
  node.name = name;
  for (const child of children) node.add(child);
  return node;
}

/**
 * In the order front left, front right, rear left, rear right: negative x is the front, positive z
 * the left.
 */
const CORNERS = [
  [-1.4, 0.35, 0.8],
  [-1.4, 0.35, -0.8],
  [1.4, 0.35, 0.8],
  [1.4, 0.35, -0.8],
];

/**
 * The empty group "spare" comes first, so the search for the shown wheels has to pass over a
 * design without meshes.
 */
const makeCar = () =>
  group(
    'root',
    group('wheels', group('spare'), group('ten', ...CORNERS.map((at, i) => box(`wheel${i}`, at)))),
    group('tires', group('standard', ...CORNERS.map((at, i) => box(`tire${i}`, at, rubber)))),
    group('doors', box('left', [0, 0.8, 0.9]), box('right', [0, 0.8, -0.9])),
    box('roof', [0, 1.4, 0], rubber),
    box('shadowPlane', [0, 0, 0]),
  );

const named = (root: Object3D, name: string) => root.getObjectByName(name)!;
const sizeOf = (object: Object3D) => new Box3().setFromObject(object).getSize(new Vector3()).toArray();

test('a car is taken apart without a visible change, into a mesh for each material', () => {
  const root = makeCar();
  const before = sizeOf(root);
  const car = new PlayerCar(controller, root, simulation);
  car.update();
  // Rounded, because moving parts to new parents recalculates their matrices.
  expect(sizeOf(root).map((side) => side.toFixed(4))).toEqual(before.map((side) => side.toFixed(4)));
  // The two doors share paint and become one mesh, the roof is the other; the tires hang at the
  // wheels.
  expect(named(root, 'bodyPivot').children).toHaveLength(2);
  expect(named(root, 'pivotWheelfl').position.toArray()).toEqual(
    [-1.4, 0.35, 0.8].map((n) => expect.closeTo(n)),
  );
  // The emptied groups are gone, while the shadow plane stays where it was.
  expect(root.children.map(({ name }) => name).sort()).toEqual(
    ['bodyPivot', 'pivotWheelfl', 'pivotWheelfr', 'pivotWheelrl', 'pivotWheelrr', 'shadowPlane'].sort(),
  );

  Object.assign(carSim, { tirePosition: 3, tireAngle: 8, shocksFront: { x: 0.2, y: 0.9 } });
  car.update();
  const spin = (pivot: string) => named(named(root, pivot), 'spin').rotation.z;
  // The front wheels roll with the road, 3 / 0.5 = 6, and the rear ones take the tire angle, 8.
  expect([root.position.x, spin('pivotWheelfr'), spin('pivotWheelrl')]).toEqual([-3, 6, 8]);
  const body = named(root, 'bodyPivot');
  // The lean is 0.9 - 1 = -0.1, so the height is 0.035 * 0.1 + 0.2 * 0.1 = 0.0235, and x is -0.025
  // * 0.2 = -0.005.
  expect([body.position.x, body.position.y, body.rotation.z]).toEqual(
    [-0.005, 0.0235, Math.atan2(-0.1, 10)].map((n) => expect.closeTo(n, 9)),
  );
  Object.assign(carSim, { shocksFront: { x: 0, y: 1 } });
});

test('nothing moves before the curtain has opened and the wheels are there; then everybody is called', () => {
  const root = makeCar();
  const wheels = named(root, 'ten');
  const [first] = wheels.children;
  wheels.remove(first!);
  // A group in place of a wheel mesh keeps the car from being ready even after the curtain has
  // opened.
  wheels.add(group('on its way'));
  Object.assign(controller.preloader, { visible: true });
  const done = vi.fn();
  const car = new PlayerCar(controller, root, simulation, done);
  // Joins the retry that is already running, so one rigging answers both callbacks.
  car.rigCarIfNeeded(done);
  clock.advance(1000);
  controller.preloader.visible = false;
  clock.advance(1000);
  expect([root.userData.riggedForGame, done.mock.calls.length]).toEqual([undefined, 0]);
  wheels.remove(named(wheels, 'on its way')).add(first!);
  // One retry delay is enough for the next attempt.
  clock.advance(200);
  expect([root.userData.riggedForGame, done.mock.calls.length]).toEqual([true, 2]);
});

test('a part that is on its way keeps its place in the car', () => {
  const root = makeCar();
  // An empty group would be removed during rigging; its load status is what holds the rigging
  // back.
  const plate = Object.assign(group('plate'), { loadStatus: statuses.LOADING as number });
  root.add(plate);
  new PlayerCar(controller, root, simulation);
  clock.advance(1000);
  expect(plate.parent).toBe(root);
  plate.loadStatus = statuses.LOAD_AVAILABLE;
  clock.advance(200);
  expect(root.userData.riggedForGame).toBe(true);
});

test('a tire that could not be had does not keep the car from the race', () => {
  const root = makeCar();
  named(root, 'standard').remove(named(root, 'tire0')).add(group('missing'));
  const done = vi.fn();
  new PlayerCar(controller, root, simulation, done);
  expect(done).toHaveBeenCalledOnce();
});

test('a car is drawn anew while it races, not while the race is paused', () => {
  // This tree has no wheels by the ghost's names, so the car is never rigged, and update() has to
  // manage without pivots.
  const car = new OpponentCar(controller, makeCar(), simulation);
  const isDrawn = [false, true].map((isPaused) => {
    tweenerPhysics.paused = isPaused;
    controller._view3dChanged = false;
    car.update();
    return controller._view3dChanged;
  });
  // This clock is shared by the whole module and would stay paused for the tests that follow.
  tweenerPhysics.paused = false;
  expect(isDrawn).toEqual([true, false]);
});

test('a car without wheels keeps nobody waiting for ever, not even after the race', () => {
  tweenerRaf.start();
  const root = group('root', group('wheels'));
  const done = vi.fn();
  // Disposing drops the retry and the waiting list, so what still calls back is the timeout of 20
  // seconds, which 21 frames of one second outlast.
  new PlayerCar(controller, root, simulation, done).dispose();
  for (let second = 0; second < 21; second++) clock.frame(1, 1000);
  expect(done).toHaveBeenCalledOnce();
});

test('the ghost lies on its side and still rolls forwards, in every race', () => {
  const wheels = ['fl', 'fr', 'rl', 'rr'].map((corner, i) => {
    const [x, y, z] = CORNERS[i]!;
    // Turns the corners to z upwards: [-1.4, 0.35, 0.8] becomes [-1.4, -0.8, 0.35]. As every z is
    // now positive, both front wheels share the pivot "fl" and both rear ones "rl".
    return box(`wheel_${corner}`, [x!, -z!, y!]);
  });
  const root = group('ghost', box('body', [0, 0, 0.8]), ...wheels);
  // The first car rigs the tree; the second finds it marked and has to look up the pivots by name.
  new OpponentCar(controller, root, simulation).dispose();
  const car = new OpponentCar(controller, root, simulation);
  Object.assign(carSim, { tirePosition: 1, tireAngle: 3 });
  car.update();
  const spins = [named(root, 'pivotWheelfl'), named(root, 'pivotWheelrl')].map((pivot) =>
    named(pivot, 'spin'),
  );
  // The ghost turns about y with the sign reversed: -(1 / 0.5) = -2 in front and -3 behind.
  expect(spins.map(({ rotation }) => rotation.y)).toEqual([-2, -3]);
});

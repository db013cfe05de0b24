/*
 * Runs PartOperations and RigOperations on a real scene loader whose requests are answered by
 * hand, so that each test decides when a part comes and whether it fails. Before each test a fresh
 * car gets its tree and the stock hood. The tests then compare two things: the order in which
 * changes report their end, in ended, and which hoods are visible, from seen.
 */
import { writeGeometry } from '@talvino/binary-geometry';
import { customBinary, JitGeometrySceneLoader } from '@talvino/scene-loader';
import { Signal } from '@talvino/signal';
import { beforeEach, expect, test, vi } from 'vitest';
import type { CarPart } from '../car-types';
import type { ViewsAndUI } from '../controllers/ViewsAndUI';
import type { TalvinoCustomizerRenderer } from '../Renderer';
import { askAgainNow } from '../util/askAgainLater';
import { PartOperations } from './PartOperations';
import { RigOperations } from './RigOperations';

const HOODS = ['stock', 'race', 'vented'];
const geometry = writeGeometry({ position: new Float32Array(9) }).slice().buffer;
const tree = JSON.stringify({
  hood: {
    type: 'Object3D',
    children: Object.fromEntries(HOODS.map((name) => [name, { type: 'Object3D', geometry: name }])),
  },
});

/** Files that were asked for, each to be answered with a status. */
let files: Record<string, (status: number) => void>;
let car: JitGeometrySceneLoader;
let folders = 0;
let ended: string[];
let renderer: TalvinoCustomizerRenderer;
let change: (name: string) => void;

/**
 * The names come in the order of HOODS, not in the order of choosing.
 */
const seen = () => HOODS.filter((name) => car.getObjectByName(`hood/${name}`)!.visible);

beforeEach(() => {
  for (const method of ['log', 'warn', 'error'] as const) vi.spyOn(console, method).mockReturnValue();
  files = {};
  ended = [];
  JitGeometrySceneLoader.setFormatHelper(customBinary);
  JitGeometrySceneLoader.setXhrPooling(false);
  // The request stays open until a test calls files[name] with a status. The body is the same for
  // 200 and 503, so the status alone makes a failure. A later request for the same name replaces
  // the earlier entry.
  JitGeometrySceneLoader.setXhrModule(({ uri }, end) => {
    const name = /(\w+)\.\w+\.\w+$/.exec(uri)![1]!;
    files[name] = (statusCode) => end(null, { statusCode }, name === 'car' ? tree : geometry);
    return { url: uri, readyState: 1, status: 0, onprogress: null, abort() {}, fail() {} };
  });
  // Answers are kept by address for the life of the program.
  const folder = `test${++folders}`;
  car = new JitGeometrySceneLoader({ path: `${folder}/car`, geometryPath: folder });
  files.car!(200);
  Object.assign(car, { whenReady: (done: () => void) => done() });
  const controller = {
    car,
    currentFocusName: 'default',
    game: {},
    alert() {},
    onPartChangedSignal: new Signal(),
    pleaseWait2: { show() {}, hide() {} },
    dataProvider: { preprocessParts: (parts: CarPart[]) => parts },
  } as unknown as ViewsAndUI;
  // There is no currentCar at first, so isWanted accepts any part until a test sets one.
  renderer = {
    controller,
    requireController: () => controller,
    carHierarchyReady: true,
    categoriesWithoutMeshes: [],
    renderOneFrame() {},
  } as unknown as TalvinoCustomizerRenderer;
  // Both are needed even for plain changes, because loadParts, showParts and changeParts first ask
  // carefullyLowerCarQuality, which RigOperations adds.
  PartOperations(renderer);
  RigOperations(renderer);
  change = (name) =>
    renderer.changeParts([{ category: 'hood', meshId: `hood/${name}` }], false, () => ended.push(name), true);
  // Every test therefore starts with 'stock' in ended and the stock hood on the car.
  change('stock');
  files.stock!(200);
});

test('a part that another one overtakes keeps nobody waiting, and can be chosen later', () => {
  change('race');
  change('vented');
  files.vented!(200);
  // Showing vented unloads its siblings, which ends the load of race that was still open. That is
  // why race reports its end before vented does.
  expect([ended, seen()]).toEqual([['stock', 'race', 'vented'], ['vented']]);
  change('race');
  files.race!(200);
  expect([ended.at(-1), seen()]).toEqual(['race', ['race']]);
});

test('of parts chosen soon after each other the last one stays, whichever comes first', () => {
  const choose = (name: string) => {
    const hood = { category: 'hood', meshId: `hood/${name}` };
    // The choice is recorded before the change, as isWanted compares the arriving mesh with the
    // one in currentCar.
    Object.assign(renderer, { currentCar: { parts: { current: { hood } } } });
    change(name);
  };
  choose('race');
  choose('vented');
  files.race!(200);
  // The change to race has ended, but race is not shown since vented is wanted by now, so stock
  // stays until vented is there.
  expect([ended, seen()]).toEqual([['stock', 'race'], ['stock']]);
  files.vented!(200);
  expect([ended, seen()]).toEqual([['stock', 'race', 'vented'], ['vented']]);
});

test('a decal that comes late does not cover the one that was chosen after it', () => {
  // An entry stands for a decal that is still on its way. Removing it in arrive, before the
  // callback, makes isLoaded true for it.
  const loaded = new Map<unknown, () => void>();
  const apply = vi.fn();
  const isLoaded = (decal: unknown) => !loaded.has(decal);
  const load = (decal: unknown, done: () => void) => loaded.set(decal, done);
  const current: Record<string, CarPart> = {};
  const commitDecal = (part: CarPart) => Object.assign(current, { decals: part });
  Object.assign(renderer, { currentCar: { parts: { current } } });
  Object.assign(renderer.controller, { decals: { apply, isLoaded, load }, dataProvider: { commitDecal } });
  const [first, second] = ['stripes', 'flames'].map((texture) => ({ texture }));
  for (const customData of [first, second]) renderer.changeDecal({ category: 'decals', customData });
  const arrive = (decal: unknown) => {
    const done = loaded.get(decal)!;
    loaded.delete(decal);
    done();
  };
  arrive(second);
  arrive(first);
  // The late first decal makes changeDecal apply the chosen one again, hence the second twice.
  expect(apply.mock.calls.map(([decal]) => decal)).toEqual([second, second]);
});

test('a part that cannot be had leaves the former one in its place, and is tried again when chosen again', () => {
  change('race');
  files.race!(503);
  // A part that was passed over makes showPart return before it touches the siblings, so stock
  // remains visible.
  expect([ended, seen()]).toEqual([['stock', 'race'], ['stock']]);
  change('race');
  files.race!(200);
  expect(seen()).toEqual(['race']);
});

test('a part that is chosen while the car changes its tree comes with the new one', () => {
  // This mock only records the callbacks, which holds loadPart back until the loop below runs them
  // with the new tree in place.
  const whenReady = vi.fn<(done: () => void) => void>();
  Object.assign(car, { whenReady });
  const folder = `test${++folders}`;
  car.load({ path: `${folder}/car`, geometryPath: folder });
  change('race');
  expect(ended).toEqual(['stock']);
  files.car!(200);
  for (const [done] of whenReady.mock.calls) done();
  files.race!(200);
  expect([ended, car.checkIfLoadedByName('hood/race')]).toEqual([['stock', 'race'], true]);
});

test('nobody waits for a part whose tree gives way to another', () => {
  change('race');
  const folder = `test${++folders}`;
  car.load({ path: `${folder}/car`, geometryPath: folder });
  // The wait ends as soon as the new tree is asked for, before files.car is answered.
  expect(ended).toEqual(['stock', 'race']);
  files.car!(200);
  change('race');
  files.race!(200);
  expect(seen()).toEqual(['race']);
});

test('a part that is missing on the car comes when the network is back, but not in place of a later choice', () => {
  const wear = (name: string) => {
    const part = { category: 'hood', meshId: `hood/${name}` };
    // The retry looks for this very object in the current parts, whereas change builds a part of
    // its own that is matched by meshId.
    Object.assign(renderer, { currentCar: { parts: { current: { hood: part } } } });
  };
  wear('race');
  change('race');
  files.race!(503);
  askAgainNow();
  files.race!(200);
  expect(seen()).toEqual(['race']);
  wear('vented');
  change('vented');
  files.vented!(503);
  askAgainNow();
  // The second request for vented is still open here. The retry reads the wanted parts again once
  // it ends, and leaves vented out.
  wear('race');
  files.vented!(200);
  expect(seen()).toEqual(['race']);
});

test('a part that cannot be had stops nothing that waits for others, also when the user has gone on', () => {
  // Each hood gets a category of its own so that both can be current parts at once.
  const parts = ['race', 'vented'].map((name): CarPart => ({ category: name, meshId: `hood/${name}` }));
  const current = Object.fromEntries(parts.map((part) => [part.category, part]));
  Object.assign(renderer, { currentCar: { parts: { current } } });
  renderer.changeParts(parts, false, () => ended.push('both'));
  files.race!(503);
  // Race is now neither loaded nor passed over. The change must still end by its count of open
  // parts, and must leave race out, as showPart would throw for it.
  renderer.forgetPassedOverParts();
  files.vented!(503);
  expect(ended).toEqual(['stock', 'both']);

  renderer.loadParts(parts);
  files.race!(503);
  files.vented!(503);
  askAgainNow();
  files.race!(503);
  renderer.forgetPassedOverParts();
  // This joins the request that the retry has opened instead of making another. The retry's
  // callback runs first, so if it threw over the forgotten race, 'vented' would never be reported.
  renderer.loadPart(parts[1]!, undefined, () => ended.push('vented'));
  files.vented!(200);
  expect(ended).toEqual(['stock', 'both', 'vented']);
});

test('parts that are tried on a car joined for the race wait for the ordinary car', () => {
  const { userData } = car.root!;
  userData.riggedForGame = true;
  // Left undefined, lastParts would be filled with the very parts being tried, and they would
  // count as worn. The empty list makes both of them new to the car.
  renderer.lastParts = [];
  const changeQuality = vi.fn(() => {
    userData.riggedForGame = false;
  });
  Object.assign(car, { changeQuality });
  renderer.showParts(['race', 'vented'].map((name) => ({ category: 'hood', meshId: `hood/${name}` })));
  // One reload serves the whole list. Going on part by part would find the flag cleared after the
  // first, and showPart would then throw for vented, which is not loaded.
  expect([changeQuality.mock.calls.length, seen()]).toEqual([1, ['stock']]);
});

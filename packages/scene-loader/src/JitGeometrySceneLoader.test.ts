/*
 * Drives the scene loader with no network and no real time. The request function set before each
 * test puts a responder for each address into open, and nothing arrives until a test calls it, so
 * the tests choose the order of answers, including late and failed ones. Time moves only when
 * clock.frame is called. The tests share the static settings of the loader, which beforeEach sets
 * anew, and the answers kept in memory, which it does not clear.
 */
import { writeGeometry } from '@talvino/binary-geometry';
import { ManualTime, useTimeSource } from '@talvino/time';
import { Mesh, Object3D } from 'three';
import { afterAll, beforeEach, expect, test, vi } from 'vitest';
import { customBinary, JitGeometrySceneLoader, type Request, statuses } from './index';

/**
 * The copy that slice makes has a buffer of exactly these bytes; the buffer behind a view may be
 * longer.
 */
const triangle = writeGeometry({ position: new Float32Array(9) }).slice().buffer;
const tree = {
  hoods: {
    type: 'Object3D',
    children: {
      stock: { type: 'Object3D', geometry: 'stock', material: 'carPaint', quaternion: [0, 1, 0, 0] },
      race: {
        type: 'Object3D',
        geometry: 'shared',
        children: { latch: { type: 'Object3D', geometry: 'shared' } },
      },
      notFoundHood: { type: 'Object3D', geometry: 'stock' },
    },
  },
  broken: { type: 'Object3D', geometry: 'broken' },
};

const clock = new ManualTime();
/** Open requests by address; each test answers them when it likes. */
let open: Record<string, (body?: unknown, status?: number) => void> = {};
/**
 * Counts the hierarchy file as well as the geometries.
 */
let count = 0;

const answer = (url: string) => {
  const respond = open[url]!;
  // Removed before the response, which may at once open the same address again; removing it
  // afterwards would lose the new request.
  delete open[url];
  if (url.endsWith('hierarchy.json')) respond(JSON.stringify(tree));
  else if (url.includes('broken')) respond(new Uint8Array([1, 2, 3]).buffer);
  else respond(triangle);
};

beforeEach(() => {
  open = {};
  count = 0;
  useTimeSource(clock);
  vi.spyOn(console, 'log').mockReturnValue();
  vi.spyOn(console, 'warn').mockReturnValue();
  JitGeometrySceneLoader.setFormatHelper(customBinary);
  JitGeometrySceneLoader.setXhrPooling(false);
  // Enough slots that loads normally start at once; it is set each time because one test lowers it
  // to 1.
  JitGeometrySceneLoader.setMaxConcurrentXhr(10);
  JitGeometrySceneLoader.setXhrModule(({ uri }, end) => {
    let isOver = false;
    // Lets only the first ending through. GeometryRequests lowers its count of open transfers at
    // every ending, so an answer after an abort would free a slot twice.
    const complete: typeof end = (...result) => {
      if (!isOver) end(...result);
      isOver = true;
    };
    count++;
    open[uri] = (body, statusCode = 200) => complete(null, { statusCode }, body);
    // With readyState 1 the transfer counts as opened, so GeometryRequests.abort calls abort here
    // and not fail.
    const request: Request = {
      url: uri,
      readyState: 1,
      status: 0,
      onprogress: null,
      abort: () => complete(new Error('aborted')),
      fail: (error) => complete(error),
    };
    return request;
  });
});
afterAll(() => useTimeSource());

/** Each scene has addresses of its own, since answers are kept for the life of the program. */
let scenes = 0;
/**
 * The constructor asks for the hierarchy, which is answered before the return, so a test starts
 * with its tree in place and only geometries left to request.
 */
function loadTree(options = {}) {
  const path = `cars/${++scenes}`;
  const loader = new JitGeometrySceneLoader({ path, geometryPath: `${path}/g`, ...options });
  answer(`${path}.hierarchy.json`);
  return { loader, file: (name: string) => `${path}/g/${name}.b3d.dflr`, path };
}

test('parts become meshes in place; two of one file share one request and one geometry', () => {
  const { loader, file } = loadTree();
  const progress = vi.fn();
  const done = vi.fn();
  loader.loadByName('hoods/race', true, progress, done);
  // One request for the hierarchy and one for the file that race and latch share.
  expect(count).toBe(2);
  expect(done).not.toHaveBeenCalled();
  answer(file('shared'));
  expect(done).toHaveBeenCalledOnce();
  expect(progress).toHaveBeenLastCalledWith(1);
  // Looked up only after the answer, when meshes have taken the places of the plain nodes.
  const race = loader.getObjectByName('hoods/race') as Object3D as Mesh;
  const latch = loader.getObjectByName('hoods/race/latch') as Object3D as Mesh;
  expect(race).toBeInstanceOf(Mesh);
  expect(latch.geometry).toBe(race.geometry);
  expect(latch.parent).toBe(race);
  // The latch still uses the geometry, so it stays until the latch is unloaded too.
  loader.unloadByName('hoods/race');
  expect(Object.keys(loader.geometries)).toHaveLength(1);
  loader.unloadByName('hoods/race/latch');
  expect(Object.keys(loader.geometries)).toHaveLength(0);
  expect(loader.checkIfLoadedByName('hoods/race', true)).toBe(false);
});

test('a missing part is stood in for by its group, an unknown one keeps nobody waiting', () => {
  const { loader, file } = loadTree();
  loader.loadByName('hoods/none');
  answer(file('stock'));
  expect(loader.getObjectByName('hoods/notFound')!.loadStatus).toBe(statuses.LOADED);
  expect(loader.checkIfLoadedByName('hoods/none')).toBe(false);
  const done = vi.fn();
  loader.loadByName('nobody/knows', true, undefined, done);
  // Called within loadByName itself, as no answer will ever come.
  expect(done).toHaveBeenCalledOnce();
});

test('a file that is missing or broken ends the load, and can be asked for again', () => {
  const { loader, file } = loadTree();
  const done = vi.fn();
  loader.loadByName('broken', false, undefined, done);
  // Three bytes arrive with status 200, so this load fails in the parser, while the next one fails
  // by its status.
  answer(file('broken'));
  loader.loadByName('hoods/stock', false, undefined, done);
  open[file('stock')]!(undefined, 404);
  expect(done).toHaveBeenCalledTimes(2);
  // Neither failure is kept in memory, so the status goes back to one from which a load can start.
  expect(loader.getObjectByName('hoods/stock')!.loadStatus).toBe(statuses.LOAD_AVAILABLE);
});

test('a scene that is missing or makes no sense ends its load, too', () => {
  vi.spyOn(console, 'error').mockReturnValue();
  const done = vi.fn();
  new JitGeometrySceneLoader({ path: 'none', onComplete: done });
  open['none.hierarchy.json']!('', 404);
  new JitGeometrySceneLoader({ path: 'odd', onComplete: done });
  // This is valid JSON, but null stands where a node should be, so the failure comes after
  // parsing.
  open['odd.hierarchy.json']!('{"hoods": null}');
  expect(done.mock.calls).toEqual([[expect.any(Error)], [expect.any(Error)]]);
});

test('a geometry with an attribute that no material knows is refused', () => {
  // Only tangent is absent from the legend; position passes.
  const file = writeGeometry({ position: new Float32Array(3), tangent: new Float32Array(3) });
  expect(() => customBinary.buildGeometry(file.slice().buffer)).toThrow('attribute tangent not listed');
});

test('late answers of an earlier tree change nothing in the next one', () => {
  const complete = vi.fn();
  const { loader, file, path } = loadTree({ targetParent: new Object3D() });
  loader.loadByName('hoods/stock');
  const late = open[file('stock')]!;
  const { root } = loader;
  loader.load({ path: `${path}b`, onComplete: complete });
  // Replaces the load of b before that has an answer. Below, c is answered first and b last, the
  // order in which an outdated tree could overwrite the current one; complete may be called for c
  // alone.
  loader.load({ path: `${path}c`, onComplete: complete });
  late(triangle);
  answer(`${path}c.hierarchy.json`);
  answer(`${path}b.hierarchy.json`);
  expect(complete).toHaveBeenCalledOnce();
  // The root object outlives a change of tree, so whatever holds it need not look it up again;
  // only its children are exchanged.
  expect(loader.root).toBe(root);
  expect(root.children.map(({ name }) => name)).toEqual(['hoods', 'broken']);
  expect(loader.getObjectByName('hoods/stock')!.quaternion.y).toBe(1);
});

test('loads beyond the free slots wait, those of one file together', () => {
  const { loader, file } = loadTree();
  JitGeometrySceneLoader.setMaxConcurrentXhr(1);
  const order: string[] = [];
  loader.loadByName('hoods/race', false, undefined, () => order.push('race'));
  loader.loadByName('hoods/stock', false, undefined, () => order.push('stock'));
  // With one slot, race takes it and stock waits without a request. The answer for shared frees
  // the slot and starts stock at once, which is why the next answer finds it open without any step
  // of the clock.
  expect(Object.keys(open)).toEqual([file('shared')]);
  answer(file('shared'));
  answer(file('stock'));
  expect(order).toEqual(['race', 'stock']);
});

test('who hears of a finished part may unload another that waits for the same file, or load a new tree', () => {
  const { loader, file, path } = loadTree();
  loader.loadByName('hoods/race', false);
  // Both parts wait for one answer, and this callback unloads race while that answer is being
  // handed out. Race must stay unloaded, whichever of the two is served first.
  loader.loadByName('hoods/race/latch', false, undefined, () => loader.unloadByName('hoods/race'));
  answer(file('shared'));
  expect(loader.checkIfLoadedByName('hoods/race')).toBe(false);
  expect(loader.checkIfLoadedByName('hoods/race/latch')).toBe(true);

  loader.loadByName('hoods/stock', false);
  // Here the callback replaces the whole tree while the file is being handed out to the parts of
  // the old one.
  loader.loadByName('hoods/notFoundHood', false, undefined, () =>
    loader.load({ path: `${path}next`, geometryPath: `${path}/g` }),
  );
  answer(file('stock'));
  answer(`${path}next.hierarchy.json`);
  loader.loadByName('hoods/stock', false);
  // The new tree has the same geometryPath, so stock comes from memory, 50 milliseconds after the
  // call; ten frames of 10 make 100.
  clock.frame(10, 10);
  expect(loader.checkIfLoadedByName('hoods/stock')).toBe(true);
});

test('a part that was taken out of the tree while its file was on the way holds nobody up', () => {
  const { loader, file } = loadTree();
  const done = vi.fn();
  loader.loadByName('hoods/race', false, undefined, done);
  // Takes the node out behind the loader's back, without unloadByName. Its load must still end,
  // and the load of stock afterwards shows that later ones are not held up.
  loader.getObjectByName('hoods/race')!.removeFromParent();
  answer(file('shared'));
  expect(done).toHaveBeenCalledOnce();
  loader.loadByName('hoods/stock', false);
  answer(file('stock'));
  expect(loader.checkIfLoadedByName('hoods/stock')).toBe(true);
});

test('a file of which nothing comes for half a minute is given up', () => {
  const { loader } = loadTree();
  const done = vi.fn();
  loader.loadByName('hoods/stock', false, undefined, done);
  // Makes 31 seconds pass with no progress report, each of which would start the wait again.
  clock.frame(31, 1000);
  expect(done).toHaveBeenCalledOnce();
});

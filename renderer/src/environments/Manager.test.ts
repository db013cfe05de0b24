/*
 * Drives Manager with every file access replaced by an answer from memory. Records and pictures
 * answer at once, while cube maps wait in a list until a test calls deliver, so a test can act
 * while a load still lacks its reflections. Each test starts with tarmac loaded, its reflections
 * delivered and the log of read addresses emptied.
 */
import { ManualTime, useTimeSource } from '@talvino/time';
import { CubeTexture, Scene, Texture } from 'three';
import { beforeEach, expect, test, vi } from 'vitest';
import type { ViewsAndUI } from '../controllers/ViewsAndUI';
import { askAgainNow } from '../util/askAgainLater';
import { Manager } from './Manager';

type Answer<T> = (error?: Error, value?: T) => void;

const records: Record<string, object> = {
  tarmac: { texture: 'tarmac' },
  uvTest: { texture: 'uvTest' },
  city: { texture: 'city', mesh: 'hall' },
  blank: { texture: 'missing' },
};
/**
 * Addresses of records and mesh hierarchies in the order in which they were asked for.
 */
let read: string[] = [];
/** Cube maps that are on their way. */
const cubes: Answer<CubeTexture>[] = [];

vi.mock('../util/loadJson', () => ({
  loadJson(address: string, done: Answer<object>) {
    read.push(address);
    const record = records[/(\w+)\.json$/.exec(address)![1]!];
    done(record ? undefined : new Error('404'), record);
  },
}));
vi.mock('../util/three-load-texture', () => ({
  threeLoadTexture(address: string, _options: object, done: Answer<Texture>) {
    // Panoramas exist unless their name contains "missing"; the three variants never do, so they
    // arrive as null.
    const isThere = !/missing|specular|alpha|normals/.test(address);
    done(isThere ? undefined : new Error('404'), isThere ? new Texture() : undefined);
  },
}));
vi.mock('@talvino/scene-loader', () => ({
  JitGeometrySceneLoader: class {
    root = {};
    objectsByPath = {};
    constructor(options: { path: string; onComplete(): void }) {
      // Puts completion off until the constructor has returned: Manager reads its loader field in
      // onComplete, and that is not assigned before then.
      queueMicrotask(() => this.load(options));
    }
    load({ path, onComplete }: { path: string; onComplete(): void }) {
      read.push(path);
      onComplete();
    }
  },
}));
vi.mock('@talvino/engine', async (importOriginal) => ({
  ...(await importOriginal<object>()),
  // Keeps the callback instead of calling it; deliver answers it later.
  loadCubeTexture: (_faces: string[], done: Answer<CubeTexture>) => cubes.push(done),
  uploadInStrips: (_renderer: unknown, _texture: Texture, done: () => void) => done(),
}));

let manager: Manager;
let clock: ManualTime;
const deliver = (error?: Error) => {
  // The list is emptied first, so requests made by these answers wait for the next delivery.
  for (const answer of cubes.splice(0)) answer(error, error ? undefined : new CubeTexture());
};
const load = async (name: string) => {
  const done = vi.fn();
  manager.load(name, undefined, done);
  // Lets the microtask of the loader's constructor run before the test goes on.
  await Promise.resolve();
  return done;
};

beforeEach(async () => {
  clock = new ManualTime(0);
  useTimeSource(clock);
  vi.spyOn(console, 'error').mockReturnValue();
  vi.spyOn(console, 'log').mockReturnValue();
  const options = { mobile: true, path: '/', scene: new Scene(), renderer: {} as never };
  manager = new Manager({} as ViewsAndUI, options);
  await load('tarmac');
  deliver();
  read = [];
});

test('callers of one load share its files, and all hear when the reflections are in', async () => {
  const calls = [await load('city'), await load('city')];
  // The second call adds no reads: one record and one hierarchy serve both.
  expect(read).toEqual(['/city.json', '/meshes/hall']);
  expect(() => manager.load('uvTest')).toThrow('You cannot switch environments that quickly');
  expect(manager.isLoaded('city')).toBe(false);
  deliver();
  for (const done of calls) expect(done).toHaveBeenCalledExactlyOnceWith(undefined);
  expect(manager.isLoaded('city')).toBe(true);
});

// The first has no record, the second has a record but no panorama, and the third is refused for
// its slashes and dots before anything is read.
test.each(['unknown', 'blank', '../data/all-data'])(
  '"%s" cannot be had, and the next one can',
  async (name) => {
    const done = await load(name);
    expect(done).toHaveBeenCalledExactlyOnceWith(expect.any(Error));
    expect([manager.getCurrentEnvironmentName(), manager.getLoadingEnvironmentName()]).toEqual([
      'tarmac',
      '',
    ]);
    // None of the three gets as far as applyTextures, so the settings are still those of tarmac.
    expect(manager.settings?.texture).toBe('tarmac');
    const next = await load('uvTest');
    // It looks like the one before to the car.
    expect(cubes).toHaveLength(0);
    expect(next).toHaveBeenCalledExactlyOnceWith(undefined);
  },
);

test('reflections that cannot be had leave the old ones in place', async () => {
  const before = { ...manager.cubeMaps };
  const disposed = vi.fn();
  for (const map of Object.values(before)) map.addEventListener('dispose', disposed);
  const done = await load('city');
  deliver(new Error('404'));
  // Missing reflections do not make the load fail.
  expect(done).toHaveBeenCalledOnce();
  expect(manager.cubeMaps).toEqual(before);
  expect(disposed).not.toHaveBeenCalled();
});

test('a hook for a load waits for no later one', async () => {
  const hook = vi.fn((next: () => void) => next());
  manager.setInit(hook);
  const done = await load('tarmac');
  // For the current world, done is called from a timer, which the manual clock has to set off.
  clock.advance(1);
  expect(done).toHaveBeenCalledOnce();
  await load('city');
  // This hook comes while city is loading; the second call for city drops it, so uvTest must not
  // find it.
  manager.setInit(hook);
  await load('city');
  deliver();
  await load('uvTest');
  expect(hook).not.toHaveBeenCalled();
});

test('a world that was taken down for one that cannot be had is no longer the current one', async () => {
  const cleanUp = vi.fn();
  // A cleanup hook means that leaving tarmac takes something down, so the failure of blank cannot
  // fall back on it.
  manager.setCleanup(cleanUp);
  await load('blank');
  expect(cleanUp).toHaveBeenCalledOnce();
  expect(manager.getCurrentEnvironmentName()).toBe('');
  await load('tarmac');
  deliver();
  expect(manager.isLoaded('tarmac')).toBe(true);
});

test('reflections that come late do not show surroundings that the car has left', async () => {
  await load('city');
  deliver(new Error('404'));
  // Sets off the retry for city, whose cube maps are then still on their way when tarmac is
  // loaded.
  askAgainNow();
  await load('tarmac');
  const { topCoat } = manager.cubeMaps;
  deliver();
  expect(manager.currentEnvironmentName).toBe('tarmac');
  // The maps of city were no longer wanted when they came, so they were disposed and not shown.
  expect(manager.cubeMaps.topCoat).toBe(topCoat);
});

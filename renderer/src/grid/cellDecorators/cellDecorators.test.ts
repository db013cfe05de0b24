/*
 * Runs the decorators and the stagger against a made-up scene in which time, frames and loads move
 * only when a test moves them. makeCell decorates a cell and gives it data, pass lets frames go
 * by, and arriveAll ends the loads that wait in arrive. A picture is recorded as the words for
 * what the car wears at that moment, so a test can tell which parts were on it.
 */
import { Signal } from '@talvino/signal';
import { ManualTime, useTimeSource } from '@talvino/time';
import { afterAll, beforeEach, expect, test, vi } from 'vitest';
import type { CarPart } from '../../car-types';
import type { ViewsAndUI } from '../../controllers/ViewsAndUI';
import { askAgainNow } from '../../util/askAgainLater';
import type { CellData, CellRecord } from '../types';
import { cellDecorators } from './index';
import { Stagger } from './Stagger';

type Done = () => void;

/** Addresses that were asked for: none of them can be had. */
const asked: string[] = [];
// Vitest lifts this call above the imports. That does no harm to the list of addresses, which is
// touched only when a texture is asked for.
vi.mock('../../util/three-load-texture', () => ({
  threeLoadTexture(url: string, done: (error: Error) => void) {
    asked.push(url);
    done(new Error('not there'));
  },
}));

const part = (slug: string, category = 'spoilers', companions: CarPart[] = []) => ({
  slug,
  category,
  meshId: `${category}/${slug}`,
  companions,
});
const own = {
  spoilers: part('own'),
  trunk: part('own', 'trunk'),
  'body-kits': part('own', 'body-kits'),
};

let clock: ManualTime;
/** Ends the loads that are on their way. */
let arrive: Done[];
let loaded: Set<CarPart>;
/** What the car in the scene wears, by category. */
let worn: Record<string, string | undefined>;
/** What stands on the print. */
let caption: string | undefined;
const onEnterFrameSignal = new Signal();
const renderer = {
  getPixelRatio: () => 1,
  getRenderTarget: () => null,
  setRenderTarget() {},
  clear() {},
  clearDepth() {},
  render() {},
};

const controller = {
  onEnterFrameSignal,
  paths: { assets: '/' },
  setCameraSize() {},
  changeCameraToFocusAndView(focus: string) {
    // Makes drawing fail for a cell with this focus name.
    if (focus === 'unknown') throw new Error('There is no such place.');
  },
  view: {},
  environment: { hide() {}, show() {} },
  getGarageObjects: () => [],
  userData: { data: { rezeziSectionId: 0 } },
  massiveText: {
    changeText(text?: string) {
      caption = text;
    },
    setVisible() {},
  },
  dataProvider: { getAssociatedParts: (given: ReturnType<typeof part>) => [given, ...given.companions] },
  Renderer: {
    currentCar: { parts: { current: own } },
    createCarSnapshotManifest: () => Object.values(own),
    // Parts are compared as objects, so another part with the same slug does not count as loaded.
    isLoadedPart: (parts: CarPart[]) => parts.every((each) => loaded.has(each)),
    loadParts(parts: CarPart[], _progress: undefined, done: Done) {
      // The parts count as loaded only when a test ends the load, which leaves time to change or
      // clean up a cell before.
      arrive.push(() => {
        for (const each of parts) loaded.add(each);
        done();
      });
    },
    showParts(parts: CarPart[]) {
      // Categories that are not given keep what they had, so an outfit without the car's own parts
      // would let an earlier cell's parts show.
      for (const { category, slug } of parts) worn[category] = slug;
    },
    unloadPart: (each: CarPart) => loaded.delete(each),
  },
} as unknown as ViewsAndUI;

beforeEach(() => {
  clock = new ManualTime();
  useTimeSource(clock);
  arrive = [];
  loaded = new Set(Object.values(own));
  // The order of these keys is that of the words in a picture: "short own low" means trunk, body
  // kit, spoiler.
  worn = { trunk: 'own', 'body-kits': 'own', spoilers: 'own' };
});
afterAll(() => useTimeSource());

function makeCell(item: Partial<CellData>) {
  const pictures: (string | undefined)[] = [];
  const object3D = {
    states: { HIDDEN: 0, COVERED: 0.5, VISIBLE: 1 },
    rollOverValue: { value: 0 },
    // Changes of state end at once, so no test has to wait for an animation.
    setState: (_state: number, done?: Done) => done?.(),
    update() {
      pictures.push(Object.values(worn).join(' '));
    },
  };
  const onShowCallback = vi.fn();
  const record = { controller, renderer, object3D, width: 10, height: 10, onShowCallback };
  const cell = record as unknown as CellRecord;
  const show = (next: Partial<CellData>) => {
    const data: CellData = { cellDecorator: 'JitGeometry', focusName: 'spoilers', ...next };
    // Done for each item, as a cell in use can be given another one.
    cellDecorators[data.cellDecorator](cell);
    cell.setData!(data);
  };
  show(item);
  return { cell, pictures, show, onShowCallback };
}

const pass = (cells: { cell: CellRecord }[], frames = 60) => {
  // Sixty frames of 16 milliseconds make 960 in all.
  for (let i = 0; i < frames; i++) {
    clock.advance(16);
    onEnterFrameSignal.dispatch();
    for (const { cell } of cells) cell.update?.();
  }
};
const arriveAll = () => {
  // The list is emptied before the first load ends, so loads that begin meanwhile wait for the
  // next call.
  for (const end of arrive.splice(0)) end();
};

test('a cell shows its part with what belongs to it, and nothing that the cell before has tried on', () => {
  // Only the first part brings a companion, so "short" must not turn up in the other two pictures.
  const tried = [part('low', 'spoilers', [part('short', 'trunk')]), part('high'), own.spoilers];
  const cells = tried.map((each) => makeCell({ part: each }));
  pass(cells);
  arriveAll();
  pass(cells);
  expect(cells.map(({ pictures }) => pictures)).toEqual([
    ['short own low'],
    ['own own high'],
    ['own own own'],
  ]);
});

test('of body kits only the car keeps its own', () => {
  const kit = part('wide', 'body-kits');
  const cells = [kit, own['body-kits']].map((each) => makeCell({ part: each }));
  pass(cells);
  arriveAll();
  pass(cells);
  // The kit's meshId differs from that of the car's own, so it is unloaded after the draw; the
  // other is the car's own and stays.
  expect([loaded.has(kit), loaded.has(own['body-kits'])]).toEqual([false, true]);
});

test('what comes too late is shown nowhere', () => {
  const changed = makeCell({ part: part('first') });
  const left = makeCell({ part: part('left') });
  const cells = [changed, left];
  pass(cells);
  // Both loads are still under way when one cell gets another part and the other is cleaned up.
  changed.show({ part: part('second') });
  left.cell.cleanUp!();
  arriveAll();
  pass(cells);
  arriveAll();
  pass(cells);
  expect([changed.pictures, left.pictures]).toEqual([['own own second'], []]);
  expect(changed.onShowCallback).toHaveBeenCalledOnce();
  expect(left.onShowCallback).not.toHaveBeenCalled();
});

test('a list that fills takes one picture a frame', () => {
  const cells = [1, 2, 3].map(() => makeCell({ cellDecorator: 'category' }));
  for (const { cell } of cells) cell.nextStateChangeInstant = true;
  const count = () => {
    pass(cells, 1);
    return cells.flatMap(({ pictures }) => pictures).length;
  };
  // All three want a picture from the start, yet after the first frame only one is added in each.
  expect([count(), count(), count(), count()]).toEqual([0, 1, 2, 3]);
});

test('a cell whose picture cannot be had is revealed all the same', () => {
  const cells = [
    makeCell({ cellDecorator: 'jpeg', url: '/car.jpg' }),
    makeCell({ cellDecorator: 'category', focusName: 'unknown' }),
  ];
  pass(cells);
  // The list is not emptied between tests, so this holds only as long as no earlier test asks for
  // a picture.
  expect(asked).toEqual(['/car.jpg', '/images/notFound.jpg']);
  for (const { onShowCallback } of cells) expect(onShowCallback).toHaveBeenCalledOnce();
});

test('a lost picture is asked for again as long as its cell shows the item', () => {
  const made = makeCell({ cellDecorator: 'jpeg', url: '/lost.jpg' });
  pass([made]);
  const count = () => asked.filter((url) => url === '/lost.jpg').length;
  askAgainNow();
  expect(count()).toBe(2);
  made.cell.cleanUp!();
  askAgainNow();
  // The first retry raised the count from one to two; after the clean-up the second one adds
  // nothing.
  expect(count()).toBe(2);
});

test('a print that is drawn late leaves the words that were chosen meanwhile', () => {
  caption = 'MINE';
  const cell = makeCell({ cellDecorator: 'rezezi', url: '/wall.jpg' });
  pass([cell]);
  // The scene's changeText writes to caption, so words left behind by the drawing would show here.
  expect([cell.pictures.length, caption]).toEqual([1, 'MINE']);
});

test('cells start one after the other, but later ones do not wait for all that came before', () => {
  const stagger = new Stagger();
  const delays = (count: number) => {
    const begin = clock.now();
    const found: number[] = [];
    for (let i = 0; i < count; i++) stagger.start(() => found.push(Math.round(clock.now() - begin)));
    // This lets all the starts happen and also puts the next group more than 50 milliseconds after
    // this one.
    clock.advance(5000);
    return found;
  };
  stagger.reset(6);
  // Six cells give a length of 6 + 3 = 9 and steps of 500 / 9, about 56. The tenth start finds the
  // count used up and begins at once, hence the second zero.
  expect(delays(10).sort((a, b) => a - b)).toEqual([0, 0, 56, 111, 167, 222, 278, 333, 389, 444]);
  stagger.reset(9 / 6.8);
  // A count of about 1.32 stays as it is, since its half is cut to zero, and gives steps of 378.
  // Whole numbers never equal it, so no start skips the wait.
  expect(delays(3)).toEqual([0, 378, 756]);
  expect(delays(3)).toEqual([0, 378, 756]);
});

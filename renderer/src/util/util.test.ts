/*
 * Tests the small helpers of this folder that have no test file of their own, from callbacks and
 * retries to text, division and hashes. Whatever depends on time is driven by one test clock,
 * which the tests move by hand.
 */
import { withPatience } from '@talvino/time';
import { describe, expect, test, vi } from 'vitest';
import { useTestTime } from '../testing/time';
import { askAgainLater } from './askAgainLater';
import { carefulClone } from './carefulClone';
import { decorateMethod, decorateMethodWithScreeningMethod } from './decorateMethod';
import {
  divisionMaker,
  divisionMakerFairShare,
  divisionMakerMarginless,
  divisionMakerWeighted,
} from './division';
import { hashCar, hashMovie } from './hashes';
import { MultiCallback } from './MultiCallback';
import { overrideOnlyIfExists } from './overrideOnlyIfExists';
import { prompt } from './prompt';
import { sequencialAsyncTaskRunner } from './sequencialAsyncTaskRunner';
import {
  convertToSpaceDelimiter,
  makeCamelCase,
  makePascalCase,
  makeRegularForm,
  prettyNumberString,
} from './text-case';

const clock = useTestTime();

describe('MultiCallback', () => {
  test('calls back once, when every completion has', () => {
    const done = vi.fn();
    const joiner = new MultiCallback(done);
    joiner.reserveMany(2);
    const [a, b] = [joiner.another()!, joiner.another()!];
    a();
    // A completion called twice counts once; otherwise this would stand in for `b` and end the
    // wait too early.
    a();
    expect(done).not.toHaveBeenCalled();
    b();
    b();
    expect(done).toHaveBeenCalledOnce();
  });

  test('gives up on what never calls back', () => {
    const done = vi.fn();
    new MultiCallback(done, 1).another();
    // The completion handed out is dropped on purpose, so only the passing of time can end the
    // wait.
    clock.frame(10, 110);
    expect(done).toHaveBeenCalledOnce();
  });

  test('does not count the time in which the app was away', () => {
    const done = vi.fn();
    new MultiCallback(done, 3).another();
    // One jump of 60_000 does not use up a wait of 3, but three further frames of 1000 do.
    clock.frame(1, 60_000);
    expect(done).not.toHaveBeenCalled();
    clock.frame(3, 1000);
    expect(done).toHaveBeenCalledOnce();
  });

  test('hands out nothing when nobody waits', () => {
    expect(new MultiCallback().another()).toBeUndefined();
  });
});

test('what waits for a file that does not come goes on, and hears no late answer', () => {
  const done = vi.fn();
  const end = withPatience('a.json', done);
  clock.advance(29_000);
  expect(done).not.toHaveBeenCalled();
  clock.advance(2000);
  end(undefined, 'late');
  // Comparing the whole list of calls also shows that the late answer added no second one.
  expect(done.mock.calls).toEqual([[new Error('no answer for a.json'), undefined]]);
});

test('what is lost is asked for more and more rarely, and soon again after all had come', () => {
  let isAway = true;
  // While away, each request asks for the next one, as a loader that fails again would.
  const ask = vi.fn(() => {
    if (isAway) askAgainLater(ask);
  });
  const countIn = (seconds: number) => {
    ask.mockClear();
    for (let second = 0; second < seconds; second++) clock.advance(1000);
    return ask.mock.calls.length;
  };
  askAgainLater(ask);
  // Two requests fall in the first six seconds and none in the next six, so the pause has grown.
  expect([countIn(6), countIn(6)]).toEqual([2, 0]);
  isAway = false;
  // This request succeeds and orders no other, so a hundred seconds bring just one.
  expect(countIn(100)).toBe(1);
  askAgainLater(ask);
  // A request within two seconds shows that the success has brought back the short pause.
  expect(countIn(2)).toBe(1);
});

test('wrapped methods: what comes behind hears the arguments, a screen withholds the call', () => {
  const log: string[] = [];
  const object = { name: 'o', run: (x: number) => log.push(`run${x}`) };
  decorateMethod(object, 'run', (x) => void log.push(`more${x}`));
  // The screen is put on last and so stands outermost: its 0 holds back both `run` and what was
  // added behind it, while 1 lets both through.
  decorateMethodWithScreeningMethod(object, 'run', (x) => x);
  object.run(0);
  object.run(1);
  expect(log).toEqual(['run1', 'more1']);
  // The key is misspelt on purpose, as a name the object lacks must be refused.
  expect(() => overrideOnlyIfExists(object, { nmae: 1 } as never)).toThrow('already exist');
});

test("the browser's own prompt never asks for a password", () => {
  const ask = vi.fn(() => 'typed');
  vi.stubGlobal('window', { prompt: ask });
  const log: string[] = [];
  const answers = { onFinish: (text: string) => log.push(text), onCancel: () => log.push('cancelled') };
  prompt({ type: 'password', ...answers });
  // Without a type the request counts as text and reaches the stub, which makes the single call
  // counted below.
  prompt(answers);
  vi.unstubAllGlobals();
  expect([log, ask.mock.calls.length]).toEqual([['cancelled', 'typed'], 1]);
});

test('tasks run in turn until one fails', () => {
  const log: string[] = [];
  const task = (name: string, error?: string) => (next: (error?: string) => void) => {
    log.push(name);
    next(error);
  };
  // The second task hands on an error, so the third never starts and the end is reported once.
  sequencialAsyncTaskRunner([task('a'), task('b', 'broken'), task('c')], (error) => log.push(`end ${error}`));
  expect(log).toEqual(['a', 'b', 'end broken']);
});

test('a careful copy shares what is marked or has a text form of its own, and refuses to copy too much', () => {
  const shared = { dontClone: true };
  const source = { a: { b: { c: {} } }, shared, list: [1] };
  const copy = carefulClone(source);
  expect(copy).toEqual(source);
  // The plain object is copied, the marked one is shared, and so is the list, since arrays have a
  // `toString` of their own.
  expect([copy.a !== source.a, copy.shared === shared, copy.list === source.list]).toEqual([
    true,
    true,
    true,
  ]);
  // One more nested object than in the source above is enough to be refused.
  expect(() => carefulClone({ a: { b: { c: { d: {} } } } })).toThrow('Cloning too much');
});

test('lengths are divided', () => {
  // Five gaps of 4 leave 80 for four units of 20; the first centre lies at 4 + 10 = 14, the next
  // 24 further on.
  expect(divisionMaker(100, 4, 4)).toEqual({ unitSize: 20, positions: [14, 38, 62, 86] });
  // Only the three inner gaps count here: (100 - 12) / 4 = 22, with centres measured from the
  // middle of the length.
  expect(divisionMakerMarginless(100, 4, 4, true)).toEqual({ unitSize: 22, positions: [-39, -13, 13, 39] });
  const rounded = ({ positions, unitSizes }: { positions: number[]; unitSizes: number[] }) =>
    [...unitSizes, ...positions].map((n) => Number(n.toFixed(6)));
  expect(rounded(divisionMakerWeighted(1, [0.25, 0.75], 0, 0.2))).toEqual([0.2, 0.6, 0.3, 0.7]);
  const items = [20, 100].map((sizeMax) => ({ sizeMin: 10, sizeMax, sizePriority: 1 }));
  // Equal shares would be 50 each, but the first item stops at its maximum of 20 and the second
  // takes the other 80.
  expect(divisionMakerFairShare(100, items, 0)).toEqual({ sizes: [20, 80], positions: [10, 60] });
});

// The inner capitals of "coldAirIntake" are lost because each word is lowered before its first
// letter is raised.
test.each([
  [makePascalCase, 'body-kits', 'BodyKits'],
  [makePascalCase, 'coldAirIntake', 'Coldairintake'],
  [makeCamelCase, 'license-plates', 'licensePlates'],
  [makeRegularForm, 'hasCarsInGarage', 'Has Cars In Garage'],
  [convertToSpaceDelimiter, 'Has CarsIn', 'has cars in'],
])('case %#', (convert, text, expected) => {
  expect(convert(text)).toBe(expected);
});

test.each([
  [999, '999'],
  [1000, '1,000'],
  [7790034, '7,790,034'],
])('%i is written %s', (value, text) => {
  expect(prettyNumberString(value)).toBe(text);
});

describe('hashes', () => {
  const car = (customData: object) => ({
    name: 'A',
    parts: { hood: { slug: 'x', category: 'hood', customData } },
  });

  test('the order of keys does not count, and a decal counts by its picture', () => {
    expect(hashCar(car({ a: 1, b: [2, 3] }))).toBe(hashCar(car({ b: [2, 3], a: 1 })));
    // Neither decal has a slug, so the picture is all that tells the two apart.
    const decal = (texture: string) => ({
      name: 'A',
      parts: { decals: { category: 'decals', customData: { texture } } },
    });
    expect(hashCar(decal('a.png'))).not.toBe(hashCar(decal('b.png')));
  });

  // Cutting goes downwards, so the tiny negative number becomes -0.000001, not zero; 0.12502 and
  // 8.2 already fit six decimals and are left alone.
  test.each([
    [0.12345678, 0.123456],
    [-0.0000001, -0.000001],
    [0.12502, 0.12502],
    [8.2, 8.2],
  ])('%d is cut to %d, and stays so', (value, cut) => {
    // The same object goes through every call, because hashing writes the cut number back into it.
    const data = { value };
    const first = hashCar(car(data));
    for (let i = 0; i < 7; i++) expect(hashCar(car(data))).toBe(first);
    expect(data.value).toBe(cut);
  });

  test('a film without clips has no digest', () => {
    expect(hashMovie([])).toBe('movie_');
  });
});

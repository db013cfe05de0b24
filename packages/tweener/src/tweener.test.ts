/*
 * Drives the tween clocks by hand and checks where the values stand after known amounts of time.
 * The plain clock gets its milliseconds straight from tick; the frame-driven one reads a
 * ManualTime, which has to be installed before the clock starts. The last tests check the pure
 * helpers that cut 0..1 into windows. The time source is shared, so it is reset after each test.
 */
import { ManualTime, useTimeSource } from '@talvino/time';
import { afterEach, expect, test, vi } from 'vitest';
import { EaseRemapper, RafTweener, RawTweener, timingMakerOverlappedStagger } from './index';

afterEach(() => {
  useTimeSource();
  vi.restoreAllMocks();
});

test('a field runs to its end value and completes once', () => {
  const clock = new RawTweener();
  const target = { x: 0 };
  const seen: number[] = [];
  const onComplete = vi.fn();
  // Half a second in steps of 100 ms makes five updates of 2. The last two of the seven ticks must
  // neither update nor complete again.
  clock.to(target, 0.5, { x: 10, onUpdate: () => seen.push(target.x), onComplete });
  for (let i = 0; i < 7; i++) clock.tick(100);
  expect(seen).toEqual([2, 4, 6, 8, 10]);
  expect(onComplete).toHaveBeenCalledTimes(1);
});

test('the delay is in milliseconds of the clock', () => {
  const clock = new RawTweener();
  const target = { x: 0 };
  clock.to(target, 1, { x: 1, delay: 250 });
  // Uses up the delay exactly, so x has not moved yet; the next 500 ms are half of the one second.
  clock.tick(250);
  expect(target.x).toBe(0);
  clock.tick(500);
  expect(target.x).toBe(0.5);
});

test('a refused tween is not added', () => {
  const clock = new RawTweener();
  const target: { x: number; y?: number } = { x: 0 };
  // The target has no y to start from. The final tick proves that x, valid by itself, was not left
  // running by a refused call.
  expect(() => clock.to(target, 1, { x: 1, y: 1 })).toThrow('values must be numbers');
  expect(() => clock.to(target, 1, { x: 1, ease: null as never })).toThrow('ease must be an easing function');
  clock.tick(500);
  expect(target.x).toBe(0);
});

test('callbacks may end and add tweens while the clock walks its list', () => {
  const clock = new RawTweener();
  const [a, b, c, late] = [{ x: 0 }, { x: 0 }, { x: 0 }, { x: 0 }];
  const killed = vi.fn();
  clock.to(a, 1, { x: 1, onComplete: killed });
  let first = true;
  const onUpdate = () => {
    // Without this guard the second tick would add another tween for late.
    if (!first) return;
    first = false;
    clock.killTweensOf(a);
    clock.to(late, 1, { x: 1 });
  };
  clock.to(b, 1, { x: 1, onUpdate });
  clock.to(c, 1, { x: 1 });
  clock.tick(500);
  // When b's callback kills it, a has already had its step and keeps 0.5. The change to the list
  // must not skip c, and late, added during the walk, waits for the next tick.
  expect([a.x, b.x, c.x, late.x]).toEqual([0.5, 0.5, 0.5, 0]);
  clock.tick(500);
  expect([a.x, b.x, c.x, late.x]).toEqual([0.5, 1, 1, 0.5]);
  expect(killed).not.toHaveBeenCalled();
});

function frames(clock: RafTweener) {
  const time = new ManualTime(1003);
  useTimeSource(time);
  clock.start();
  return time;
}

test('a clock of fixed steps takes its overshoot off the next frame', () => {
  const clock = new RafTweener(5);
  const time = frames(clock);
  const steps: number[] = [];
  vi.spyOn(clock, 'tick').mockImplementation((step) => {
    clock.now += step;
    steps.push(step);
  });
  // The start at 1003 is taken down to a multiple of the step.
  expect(clock.now).toBe(1000);
  // Time is now 1012, so three steps carry the clock to 1015. The next 3 ms only catch up with
  // that; one more millisecond calls for the fourth step.
  time.frame(1, 9);
  expect(steps).toEqual([5, 5, 5]);
  time.frame(1, 3);
  expect(steps).toHaveLength(3);
  time.frame(1, 1);
  expect(steps).toHaveLength(4);
});

test('paused time is not made up for', () => {
  const clock = new RafTweener();
  const time = frames(clock);
  const target = { x: 0 };
  clock.to(target, 1, { x: 1 });
  time.frame(1, 250);
  clock.pause();
  // These 1000 ms would have finished the tween. It must go on from 0.25 instead.
  time.frame(4, 250);
  clock.unpause();
  expect(target.x).toBe(0.25);
  time.frame(1, 250);
  expect(target.x).toBe(0.5);
});

test('an error in a callback does not stop the clock, but stop does', () => {
  const clock = new RafTweener();
  const time = frames(clock);
  const target = { x: 0 };
  clock.to({ y: 0 }, 0.1, {
    y: 1,
    onComplete: () => {
      throw new Error('broken');
    },
  });
  // Added after the tween that throws, yet two frames of 200 ms must still bring it to 0.4.
  clock.to(target, 1, { x: 1 });
  expect(() => time.frame(1, 200)).toThrow('broken');
  time.frame(1, 200);
  expect(target.x).toBeCloseTo(0.4);
  clock.stop();
  time.frame(2, 200);
  expect(target.x).toBeCloseTo(0.4);
});

test('the last step goes the whole way, though the clock rounds its length', () => {
  const clock = new RawTweener();
  // At this size doubles lie about 0.00024 apart, so now + 100.0001 is stored as now + 100. The
  // tick reaches that end, but 100 / 100.0001 would leave x at 0.000001 instead of 0.
  clock.now = 1.7e12;
  const target = { x: 1 };
  const seen: number[] = [];
  clock.to(target, 0, { duration: 100.0001, x: 0, onUpdate: () => seen.push(target.x) });
  clock.tick(100);
  expect(seen).toEqual([0]);
});

test('a remapped window', () => {
  const remap = EaseRemapper(0.25, 0.5);
  expect([0.2, 0.5, 0.9].map(remap)).toEqual([0, 0.5, 1]);
  // Changes the same function in place: 0.75 is now halfway through the window from 0.5 to 1.
  remap.reinit(0.5, 0.5);
  expect([0.5, 0.75].map(remap)).toEqual([0, 0.5]);
});

// In the last row both numbers are in range; their sum of 1.1 is what gets refused.
test.each([
  [1.5, 0.5, 'Delay must be between 0 and 1'],
  [0, 0, 'Duration must be between 0 and 1, including 1'],
  [0.5, 0.6, 'Delay and duration must be less than or equal to 1.'],
])('a window from %d of length %d is refused', (delay, duration, message) => {
  expect(() => EaseRemapper().reinit(delay, duration)).toThrow(message);
});

test('overlapping windows all fit into a remapper', () => {
  expect(timingMakerOverlappedStagger(4, 0.5)).toEqual({ duration: 0.625, delays: [0, 0.125, 0.25, 0.375] });
  // The last window ends at 1 only up to rounding, and reinit throws on a sum that it finds too
  // large, so many counts are tried.
  for (let count = 1; count < 40; count++) {
    const { duration, delays } = timingMakerOverlappedStagger(count, 0.3);
    for (const delay of delays) EaseRemapper().reinit(delay, duration);
  }
});

/*
 * Checks how `GsapValue` moves between 0 and 1, how `AnimatedObject3D` hands its value down to its
 * children, and how the visibility helpers fill in settings. Time stands still until a test calls
 * `pass` with milliseconds, so a swing can be looked at halfway. The tweener's clock is started
 * before each test and stopped after it.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { useTestTime } from '../../testing/time';
import { tweenerPhysics } from '../../util/tween-clocks';
import { AnimatedObject3D } from '../meshes/AnimatedObject3D';
import { GsapValue } from './GsapValue';
import { animatedMeshVisibilityStateMixin, type Switchable, withDefaults } from './visibility';

const { pass } = useTestTime();
beforeEach(() => tweenerPhysics.start());
afterEach(() => tweenerPhysics.stop());

test('a swing takes its share of the time, and turning back keeps every callback in order', () => {
  const value = new GsapValue({ durationIn: 0.5, durationOut: 1, easeIn: 'linear', easeOut: 'linear' });
  const log: string[] = [];
  value.show(() => log.push('a'));
  pass(250);
  expect(value.value).toBeCloseTo(0.5, 1);
  value.hide(() => log.push('b'));
  // From 0.5 the way back is half of the one second, so 500 ms: at 450 nothing has been called,
  // not even the callback of the `show` that was cut short, and at 550 both follow in the order
  // they were given.
  pass(450);
  expect(log).toEqual([]);
  pass(100);
  expect([value.value, ...log]).toEqual([0, 'a', 'b']);
});

test('without a callback it jumps, unless it is on its way there already', () => {
  const onUpdate = vi.fn();
  const value = new GsapValue({ onUpdate });
  value.show();
  expect(onUpdate.mock.calls).toEqual([[1]]);
  expect([value.changed(), value.changed()]).toEqual([true, false]);
  value.hide(() => {});
  // The `hide` before it is already under way, so this one does not jump; no time has passed, and
  // the value is still 1.
  value.hide();
  expect(value.value).toBe(1);
});

test('setValue runs waiting callbacks before the update, hide after it', () => {
  const seen: number[] = [];
  const value = new GsapValue();
  value.show(() => seen.push(value.value));
  value.setValue(0.5);
  // A swing that was still running would have reached 1 by now; staying at 0.5 shows that
  // `setValue` ended it.
  pass(1000);
  expect(value.value).toBe(0.5);
  value.show(() => seen.push(value.value));
  value.hide();
  // The first 0 is the old value, read before 0.5 was set; the second is the new one, read after
  // `hide` had jumped from 0.5 to 0.
  expect(seen).toEqual([0, 0]);
});

test('a window, a mask, and both', () => {
  const mask = new GsapValue();
  const value = new GsapValue({ timeRemapDelay: 0.4, timeRemapDuration: 0.6, maskValue: mask });
  value.setValue(1);
  mask.setValue(0.3);
  expect(value.value).toBe(0.3);
  mask.setValue(1);
  const at = (raw: number) => {
    value.setValue(raw);
    return value.value;
  };
  // The window runs from 0.4 to 1, so 0.7 gives (0.7 - 0.4) / 0.6 = 0.5. Rounding takes off the
  // floating point remainder.
  expect([at(0.4), at(0.7), at(1)].map((n) => Number(n.toFixed(6)))).toEqual([0, 0.5, 1]);
});

class Leaf extends AnimatedObject3D {
  constructor(delay: number) {
    super({ timeRemapDelay: delay, timeRemapDuration: 0.5 });
  }
}

test('children play their windows, and one question clears the whole tree', () => {
  const parent = new AnimatedObject3D();
  // The windows are 0 to 0.5, 0.25 to 0.75 and 0.5 to 1; with the parent at 0.5 the middle leaf is
  // at (0.5 - 0.25) / 0.5 = 0.5.
  const leaves = [0, 0.25, 0.5].map((delay) => new Leaf(delay));
  parent.add(...leaves);
  parent.setAnimationValue(0.5);
  expect(leaves.map(({ animationValue }) => animationValue.value)).toEqual([1, 0.5, 0]);
  expect([parent.changed(), parent.changed()]).toEqual([true, false]);
  // Adding a leaf elsewhere takes it from its first parent. It stood at 1 already, so only the
  // later step to 0, which must leave it unchanged, proves that it is no longer reached.
  new AnimatedObject3D().add(leaves[0]!);
  parent.setAnimationValue(1);
  expect(leaves.map(({ animationValue }) => animationValue.value)).toEqual([1, 1, 1]);
  leaves[0]!.changed();
  parent.setAnimationValue(0);
  expect(leaves[0]!.changed()).toBe(false);
});

test('a child that takes itself out on the way hides no other from its parent', () => {
  const parent = new AnimatedObject3D();
  const [going, staying] = [new AnimatedObject3D(), new AnimatedObject3D()];
  parent.add(going, staying);
  // The parent's new value runs this waiting callback while the parent is still going through its
  // children, so the list shrinks under the walk.
  going.show(() => parent.remove(going));
  parent.setAnimationValue(0.5);
  expect([parent.children, staying.animationValue.value]).toEqual([[staying], 0.5]);
});

test("a class's own durations win over the options, and 0 counts as not given", () => {
  class Fast extends AnimatedObject3D {
    constructor() {
      super({ animationDuration: 2 }, { animationDurationIn: 0.5 });
    }
  }
  // Nothing names a duration for the way out, so it falls back to `animationDuration`, which is 2.
  const { durationIn, durationOut } = new Fast().animationValue;
  expect([durationIn, durationOut]).toEqual([0.5, 2]);
  expect(new AnimatedObject3D({ animationDuration: 0 }).animationValue.durationIn).toBe(1);
});

test('an object that is on or off changes once for each change', () => {
  const calls: unknown[][] = [];
  const door = Object.assign({} as Switchable, {
    animateIn: (...times: unknown[]) => void calls.push(times),
    animateOut: () => {},
  });
  animatedMeshVisibilityStateMixin(door);
  // The missing duration becomes 0, hence [0, 5]; the second call finds the state already true and
  // animates nothing.
  expect([door.changeState(true, undefined, 5), door.changeState(true), calls]).toEqual([
    true,
    false,
    [[0, 5]],
  ]);
});

test('what a menu passes through without having it takes no default away', () => {
  const defaults = { animationDuration: 0.4, childSpacing: 24 };
  const options: Partial<typeof defaults> = { animationDuration: undefined, childSpacing: undefined };
  expect(withDefaults(options, defaults)).toEqual(defaults);
  // A duration of 0 counts as not given and yields to 0.4, but `childSpacing` is no visibility
  // setting, so its 0 is kept.
  expect(withDefaults({ animationDuration: 0, childSpacing: 0 }, defaults)).toEqual({
    animationDuration: 0.4,
    childSpacing: 0,
  });
});

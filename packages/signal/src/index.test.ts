/*
 * Checks the signal's listener order, its keeping of listeners by context, changes made during a
 * dispatch, and halting. Listeners write into a list or a sum, which is then compared with what
 * should have been heard.
 */
import { expect, test } from 'vitest';
import { Signal } from './index';

function recorder() {
  const heard: string[] = [];
  return { heard, says: (name: string) => () => void heard.push(name) };
}

test('higher priorities hear first, equal ones in the order they came', () => {
  const signal = new Signal();
  const { heard, says } = recorder();
  signal.add(says('a'));
  signal.add(says('camera'), null, 300);
  signal.add(says('b'));
  signal.add(says('race'), null, 100);
  signal.dispatch();
  expect(heard).toEqual(['camera', 'race', 'a', 'b']);
});

test('a listener is kept once for each context and leaves only with its own', () => {
  const signal = new Signal<[number]>();
  const sums = [{ sum: 0 }, { sum: 0 }];
  function count(this: { sum: number }, by: number) {
    this.sum += by;
  }
  // Three calls leave two bindings, the second being a repeat of the first.
  for (const context of [sums[0], sums[0], sums[1]]) signal.add(count, context);
  signal.dispatch(2);
  signal.remove(count, sums[0]);
  // Reaches only the second context: 2 + 1 makes 3, the first stays at 2.
  signal.dispatch(1);
  expect(sums).toEqual([{ sum: 2 }, { sum: 3 }]);
});

test('changes made while dispatching: removed listeners fall silent, added ones wait for the next event', () => {
  const signal = new Signal();
  const { heard, says } = recorder();
  const late = says('late');
  const doomed = says('doomed');
  signal.addOnce(() => {
    heard.push('once');
    signal.remove(doomed);
    signal.add(late);
    // The inner event reaches only `late`; the outer one goes on with its old list, where `doomed`
    // is now inactive.
    signal.dispatch();
  });
  signal.add(doomed);
  signal.dispatch();
  expect(heard).toEqual(['once', 'late']);
});

test('halt keeps one event from the listeners behind', () => {
  const signal = new Signal();
  const { heard, says } = recorder();
  const stopper = () => signal.halt();
  signal.add(stopper, null, 1);
  signal.add(says('behind'));
  signal.dispatch();
  // `null` must be given again, since contexts are compared strictly and leaving it out means
  // undefined.
  signal.remove(stopper, null);
  signal.dispatch();
  expect(heard).toEqual(['behind']);
});

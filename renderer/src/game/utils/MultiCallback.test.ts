/*
 * Checks how completions are counted against reservations, and that misuse throws.
 */
import { expect, test, vi } from 'vitest';
import { MultiCallback } from './MultiCallback';

test('all that was handed out or reserved is waited for, and nothing counts twice', () => {
  const done = vi.fn();
  const all = new MultiCallback(done);
  // With two reserved, the first completion must leave done waiting; the second one calls it.
  all.reserveMany(2);
  const first = all.another()!;
  first();
  expect(first).toThrow('Already fired');
  expect(done).not.toHaveBeenCalled();
  all.another()!();
  expect(done).toHaveBeenCalledOnce();
  expect(first).toThrow('Already satisfied');
  expect(all.another).toThrow('Already satisfied');
});

test('without a callback nobody is asked to call back', () => {
  expect(new MultiCallback().another()).toBeUndefined();
});

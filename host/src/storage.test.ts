/*
 * Checks that a write or removal which the browser refuses still wins over the old text, because
 * storage keeps it in memory, a removal as null.
 */
import { expect, test, vi } from 'vitest';
import { storage } from './storage';

test('what was written last counts, also where the browser keeps only old texts', () => {
  const refuse = () => {
    throw new Error('the storage is full');
  };
  vi.stubGlobal('localStorage', { getItem: () => 'old', setItem: refuse, removeItem: refuse });
  expect(storage.getItem('token')).toBe('old');
  storage.setItem('token', 'new');
  expect(storage.getItem('token')).toBe('new');
  storage.removeItem('token');
  expect(storage.getItem('token')).toBeNull();
});

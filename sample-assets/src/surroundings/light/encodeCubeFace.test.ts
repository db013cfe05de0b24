/*
 * Encodes four lamps as one 2 by 2 face and decodes the PNG to check colour and alpha.
 */
import { decode } from 'fast-png';
import { expect, test } from 'vitest';
import { encodeCubeFace } from './encodeCubeFace';

test('a lamp of any brightness keeps its colour, and alpha stays far from 0', () => {
  const lamps = [0, 1, 40, 1e6].flatMap((value) => [value, value / 4, 0]);
  const { data } = decode(
    encodeCubeFace({ size: 2, data: Float32Array.from(lamps) }, 0, { exposure: 1, gain: 1 }),
  );
  // Undoes the encoding: alpha 250 stands for 6, so byte 227 gives 5.3.
  const shown = (at: number) => ((data[at]! / 255) * (256 - data[(at & ~3) + 3]!)).toFixed(1);
  expect([0, 4, 8, 12].map(shown)).toEqual(['0.0', '1.0', '5.3', '24.0']);
  expect(shown(9)).toBe('2.8');
  expect(data[15]).toBe(232);
});

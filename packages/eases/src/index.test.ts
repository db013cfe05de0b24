/*
 * Runs each exported curve at 0 and 1, and those named InOut also at their middle, then compares a
 * few curves with known values at 0.5.
 */
import { expect, test } from 'vitest';
import * as eases from './index';

test.each(Object.entries(eases))('%s runs from 0 to 1', (name, ease) => {
  expect(ease(0)).toBeCloseTo(0, 10);
  expect(ease(1)).toBeCloseTo(1, 10);
  if (name.endsWith('InOut')) expect(ease(0.5)).toBeCloseTo(0.5, 10);
});

test.each([
  [eases.cubicOut, 0.5, 0.875],
  [eases.quintOut, 0.5, 0.96875],
  [eases.expoOut, 0.5, 0.96875],
  [eases.sineIn, 0.5, 1 - Math.SQRT1_2],
  [eases.backOut, 0.5, 1.0876975],
  [eases.bounceOut, 0.5, 0.765625],
])('curve %# at its middle', (ease, t, value) => {
  expect(ease(t)).toBeCloseTo(value, 6);
});

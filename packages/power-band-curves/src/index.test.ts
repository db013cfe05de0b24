/*
 * Checks the curves from the outside in: Multi joins Ranged pieces, each of which rests on a
 * UnitBezier, and getEcho ties mirrored handles to their anchors.
 */
import { expect, test } from 'vitest';
import { getEcho, Multi, Ranged, UnitBezier } from './index';

/**
 * Makes new objects for each call, because getEcho replaces the properties of the points it is
 * given with accessors.
 */
const anchors = () => [
  { p: { x: 0, y: 10 }, c: { x: 20, y: 10 } },
  { p: { x: 100, y: 50 }, c: { x: 140, y: 80 } },
  { p: { x: 300, y: 0 }, c: { x: 310, y: 0 } },
];

test('a curve passes its anchors, turns smoothly at them, and has no value beyond them', () => {
  const curve = new Multi(anchors());
  // Can be taken off the object, since sample is an arrow function that keeps its this.
  const { sample } = curve;
  expect([0, 100, 300].map(sample)).toEqual([10, 50, 0]);
  expect([-0.001, 300.001].map(sample)).toEqual([-1, -1]);
  const slope = (at: number) => (sample(at + 0.01) - sample(at)) / 0.01;
  // The handle (140, 80) is mirrored at (100, 50) to (60, 20), so both sides have the slope 30 /
  // 40 = 0.75.
  expect(slope(99.98)).toBeCloseTo(slope(100.01), 2);
  expect([curve.getStart(), curve.getEnd()]).toEqual([0, 300]);
});

test('handles on the diagonal make a straight line', () => {
  // In the unit square the handles are (0.2, 0.2) and (0.8, 0.8), for which UnitBezier returns x
  // itself.
  const line = new Ranged({
    p1: { x: 10, y: 0 },
    p2: { x: 20, y: 100 },
    c1: { x: 12, y: 20 },
    c2: { x: 18, y: 80 },
  });
  expect(line.sample(15)).toBeCloseTo(50, 9);
});

test('points that are missing are refused', () => {
  const point = { x: 0, y: 0 };
  expect(() => new Ranged({ p1: point, p2: point, c1: point })).toThrow(
    'You must provide 2 points and 2 control points.',
  );
  expect(() => new UnitBezier({ c1: point })).toThrow('You must provide 2 control points.');
});

test('echoes follow what they echo', () => {
  const point = { x: 11, y: 0 };
  const same = getEcho(point, ['x']);
  const mirrored = getEcho(point, ['x'], [(x) => 20 - x]);
  expect([same.x, mirrored.x]).toEqual([11, 9]);
  point.x = 13;
  expect([same.x, mirrored.x]).toEqual([13, 7]);
  expect(() => getEcho(point, ['x', 'y'], [(x) => x])).toThrow('You must have one transform per value key');
});

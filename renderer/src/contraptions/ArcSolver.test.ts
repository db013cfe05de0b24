/*
 * Checks `ArcSolver` on arcs worked out by hand, and on points of one line, which have no circle.
 */
import { Vector3 } from 'three';
import { expect, test } from 'vitest';
import { ArcSolver } from './ArcSolver';

test.each([
  { middle: [0, 1], center: [0, 0], radius: 1, angle: Math.PI },
  { middle: [0, -0.2], center: [0, 2.4], radius: 2.6, angle: 0.79 },
  { middle: [0.9, 0.3], center: [0, -0.17], radius: 1.014, angle: 2.81 },
])('an arc passes $middle and ends at its last point', ({ middle, center, radius, angle }) => {
  const [x, y] = middle as [number, number];
  const arc = new ArcSolver(new Vector3(-1, 0), new Vector3(x, y), new Vector3(1, 0));
  expect(arc.center.x).toBeCloseTo(center[0]!, 1);
  expect(arc.center.y).toBeCloseTo(center[1]!, 1);
  expect(arc.radius).toBeCloseTo(radius, 1);
  expect(arc.angle).toBeCloseTo(angle, 1);
  expect(arc.sample(0).distanceTo(arc.p1)).toBeLessThan(1e-6);
  expect(arc.sample(1).distanceTo(arc.p3)).toBeLessThan(1e-6);
  // The thousand samples lie about 0.003 apart at most, so one must come well within 0.01 of the
  // middle point.
  const nearest = Math.min(
    ...Array.from({ length: 1000 }, (_, i) => arc.sample(i / 1000).distanceTo(arc.p2)),
  );
  expect(nearest).toBeLessThan(0.01);
});

test('points on one line make a line, and leave an arc that was there', () => {
  const arc = new ArcSolver(new Vector3(0, 0), new Vector3(1, 2), new Vector3(2, 4));
  expect(arc.sample(0.5).distanceTo(new Vector3(1, 2))).toBeLessThan(0.001);
  expect(arc.sample(1).distanceTo(arc.p3)).toBeLessThan(0.001);
  arc.p2.set(2, 0);
  arc.update();
  const { radius } = arc;
  // The corner at (2, 0) is now a right angle, so the radius is half of the longest side: √20 / 2
  // = √5.
  expect(radius).toBeCloseTo(Math.sqrt(5));
  arc.p2.set(1, 2);
  arc.update();
  expect(arc.radius).toBe(radius);
});

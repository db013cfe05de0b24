/*
 * Checks points looked up on a loop, and in a prism built from it, against places that can be
 * worked out by hand.
 */
import { Vector3 } from 'three';
import { expect, test } from 'vitest';
import { createFromSplineLoopAndScalarAndOffsetY, SplineLoop } from './index';

const loop = () =>
  new SplineLoop([new Vector3(4, 0), new Vector3(0, 0, 4), new Vector3(-4, 0), new Vector3(0, 0, -4)]);

test('a loop passes its points in order, and goes round for any number', () => {
  const ring = loop();
  ring.cache(100);
  expect(ring.getCachedLoopPoint(0.25).toArray()).toEqual([0, 0, 4]);
  // The loop hands back one shared point, so without the clone the next line would compare it with
  // itself.
  const behind = ring.getCachedLoopPoint(-0.25).clone();
  expect(ring.getCachedLoopPoint(0.75).toArray()).toEqual(behind.toArray());
  expect(ring.getCachedLoopPoint(1).toArray()).toEqual([4, 0, 0]);
  const half = ring.linearLoopCache[0]!.clone().add(ring.linearLoopCache[1]!).divideScalar(2);
  // 0.005 of 100 segments is 0.5, halfway between the first two entries.
  expect(ring.getCachedLoopPoint(0.005).distanceTo(half)).toBeLessThan(1e-6);
});

test('the prism runs from the inner top to the outer bottom, and moves with its points', () => {
  // The inner loops start at 4 * 0.8 = 3.2 and the outer ones at 4 / 0.8 = 5.
  const prism = createFromSplineLoopAndScalarAndOffsetY(loop(), 0.8, 0.5);
  prism.cache(100);
  expect(prism.sample(0, 0, 0).toArray()).toEqual([3.2, 0.5, 0]);
  expect(prism.sample(0, 1, 1).toArray()).toEqual([5, -0.5, 0]);
  expect(prism.sample(0, 0.5, 0.5).x).toBeCloseTo(4.1);
  // The first point belongs to the inner top loop alone, so the inner bottom stays at 3.2.
  prism.points[0]!.x = 10;
  prism.updateCache();
  expect(prism.sample(0, 0, 0).x).toBe(10);
  expect(prism.sample(0, 1, 0).x).toBe(3.2);
});

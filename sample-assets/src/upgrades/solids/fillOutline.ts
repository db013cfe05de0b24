/*
 * Triangulates an outline with three and returns the points with triangles that index them, after
 * checking that the triangles cover the area between outline and holes.
 */
import { ShapeUtils, Vector2 } from 'three';
import type { Vec2 } from '../../geometry/vector';
import { areaOf } from './shapes';

/** Cuts an outline with holes into triangles. Fails where a bevel has eaten a corner and left a gap. */
export function fillOutline(outer: Vec2[], holes: Vec2[][] = []): { points: Vec2[]; triangles: number[][] } {
  const size = (points: Vec2[]) => Math.abs(areaOf(points));
  const sum = (sizes: number[]) => sizes.reduce((total, value) => total + value, 0);
  const toVectors = (points: Vec2[]) => points.map(([x, y]) => new Vector2(x, y));
  const triangles = ShapeUtils.triangulateShape(toVectors(outer), holes.map(toVectors));
  // The triangulation numbers its points in this order, outline first, then hole after hole.
  const points = [outer, ...holes].flat();
  // areaOf gives twice the area on both sides of the check: an outline of 2 by 1 wants 4, and
  // covered may stray by 0.04.
  const wanted = size(outer) - sum(holes.map(size));
  const covered = sum(triangles.map((corners) => size(corners.map((i) => points[i]!))));
  if (Math.abs(covered - wanted) > 0.01 * wanted) {
    throw new Error(
      `outline does not close: ${covered.toFixed(3)} of ${wanted.toFixed(3)} covered; make the bevel smaller or the corners rounder`,
    );
  }
  return { points, triangles };
}

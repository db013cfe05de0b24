import type { Vector3 } from 'three';

/** A point as the scene settings hold it. */
export type PointArray = [x: number, y: number, z: number];
export type ThreePoints = [PointArray, PointArray, PointArray];

export function readPoints(targets: readonly Vector3[], points: readonly PointArray[]): void {
  targets.forEach((target, i) => {
    const point = points[i];
    if (point) target.fromArray(point);
  });
}

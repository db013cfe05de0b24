import { BufferGeometry, Float32BufferAttribute } from 'three';

/** Around the true place, so that lines of one pixel come out thicker. */
const CORNERS = [
  [-1, -1],
  [1, -1],
  [1, 1],
  [-1, 1],
] as const;

/** One stroke through the points (x and y in turn) in the order of the path, drawn four times side by side. */
export function createLineIconGeometry(points: number[], path: number[], thickness = 0.05): BufferGeometry {
  const half = thickness / 2;
  const vertices = CORNERS.flatMap(([x, y]) =>
    path.flatMap((i) => [points[2 * i]! + x * half, points[2 * i + 1]! + y * half, 0]),
  );
  const geometry = new BufferGeometry();
  geometry.setAttribute('position', new Float32BufferAttribute(vertices, 3));
  geometry.computeBoundingBox();
  return geometry;
}

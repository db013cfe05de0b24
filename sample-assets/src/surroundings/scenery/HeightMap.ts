import { sharedFloats } from '../parallel/runRows';

/** Heights over a square of land round the car; in shared memory, as all threads look at it. */
export interface HeightMap {
  cells: number;
  /** Its width in metres. */
  span: number;
  heights: Float32Array;
}

export function createHeightMap(
  heightAt: (x: number, z: number) => number,
  span = 6400,
  cells = 1024,
): HeightMap {
  const heights = sharedFloats(cells * cells);
  for (let row = 0; row < cells; row++)
    for (let column = 0; column < cells; column++)
      heights[row * cells + column] = heightAt((column / cells - 0.5) * span, (row / cells - 0.5) * span);
  return { cells, span, heights };
}

export function readHeight({ cells, span, heights }: HeightMap, x: number, z: number): number {
  const column = (x / span + 0.5) * cells;
  const row = (z / span + 0.5) * cells;
  if (column < 1 || row < 1 || column > cells - 3 || row > cells - 3) return 0;
  const left = Math.floor(column);
  const right = column - left;
  const down = row - Math.floor(row);
  const at = Math.floor(row) * cells + left;
  return (
    (heights[at]! * (1 - right) + heights[at + 1]! * right) * (1 - down) +
    (heights[at + cells]! * (1 - right) + heights[at + cells + 1]! * right) * down
  );
}

const NEAREST = 170;
const FARTHEST = 3150;

/** How far one sees, from the axis, before land stands in the way; 0 when there is only sky. */
export function findLand(
  map: HeightMap,
  eye: number,
  dx: number,
  dz: number,
  rise: number,
  highest: number,
): number {
  let before = NEAREST;
  let distance = NEAREST;
  for (; ; distance += 3 + distance * 0.006) {
    if (distance >= FARTHEST || eye + rise * distance > highest) return 0;
    if (eye + rise * distance < readHeight(map, dx * distance, dz * distance)) break;
    before = distance;
  }
  for (let i = 0; i < 6; i++) {
    const middle = (before + distance) / 2;
    if (eye + rise * middle < readHeight(map, dx * middle, dz * middle)) distance = middle;
    else before = middle;
  }
  return distance;
}

/** How much of a low sun reaches a point, from 0 to 1: its disc sinks behind land little by little. */
export function getSunlit(
  map: HeightMap,
  x: number,
  z: number,
  [sunX, sunY, sunZ]: [number, number, number],
): number {
  const ground = readHeight(map, x, z) + 0.6;
  const rise = sunY / Math.hypot(sunX, sunZ);
  let lit = 1;
  for (let distance = 10; distance < 1300 && lit > 0; distance *= 1.13) {
    const clearance = ground + distance * rise - readHeight(map, x + sunX * distance, z + sunZ * distance);
    lit = Math.min(lit, Math.max(0, clearance / (distance * 0.03)));
  }
  return lit;
}

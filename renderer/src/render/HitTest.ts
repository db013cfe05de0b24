import { pick } from '@talvino/engine';
import type { Camera, Intersection, Object3D } from 'three';

/** What lies under a point of a region's clip space, where y grows downwards; the nearest first. */
export function HitTest(
  x: number,
  y: number,
  camera: Camera,
  objects: Object3D[],
  recursive = false,
): Intersection[] {
  const all = recursive ? objects.flatMap(withDescendants) : objects;
  return pick(x, -y, camera, all);
}

function withDescendants(object: Object3D): Object3D[] {
  const found: Object3D[] = [];
  object.traverse((child) => found.push(child));
  return found;
}

const COLUMNS = 60;
/** Characters of a console are about twice as high as wide. */
const CHARACTER_SHAPE = 0.5;

/** For debugging: logs a map of what can be hit, with a mark at a point of the page. */
export function testGrid(
  x: number,
  y: number,
  camera: Camera,
  objects: Object3D[],
  columns = COLUMNS,
  rows = Math.trunc((columns / window.innerWidth) * window.innerHeight * CHARACTER_SHAPE),
): void {
  const markedColumn = Math.floor((x / window.innerWidth) * columns);
  const markedRow = Math.floor((y / window.innerHeight) * rows);
  for (let row = 0; row < rows; row++) {
    let line = String(row).padStart(3);
    for (let column = 0; column < columns; column++) {
      const isHit = HitTest((column / columns) * 2 - 1, (row / rows) * 2 - 1, camera, objects).length > 0;
      const isMarked = row === markedRow && column === markedColumn;
      line += isMarked ? (isHit ? '●' : '◌') : isHit ? '▓' : '░';
    }
    console.log(line);
  }
}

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

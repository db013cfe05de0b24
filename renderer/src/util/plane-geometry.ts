import { PlaneGeometry } from 'three';

const shared = new Map<string, PlaneGeometry>();

/** A unit plane whose origin lies at a share of its width and height; one is made for each place. */
export function planeGeometry(pivotX = 0.5, pivotY = 0.5, unshared = false): PlaneGeometry {
  const key = `${pivotX} ${pivotY}`;
  const known = shared.get(key);
  if (known && !unshared) return known;
  console.log('NEW QUAD!', pivotX, pivotY);
  const plane = new PlaneGeometry(1, 1);
  plane.translate(0.5 - pivotX, 0.5 - pivotY, 0);
  if (!unshared) shared.set(key, plane);
  return plane;
}

import type { Object3D } from 'three';

/** Brings an object's place in the world up to date, with those of all that it hangs under. */
export function deepMatrixUpdate(object: Object3D): void {
  object.updateWorldMatrix(true, false);
}

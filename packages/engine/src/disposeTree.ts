import { Mesh, Object3D } from 'three';

/**
 * Frees what an object and all below it keep on the GPU. An object that owns more than its geometry (pictures,
 * targets, listeners) has a `dispose` of its own, which is called in place of this one. Geometry that others share comes
 * back by itself when they are drawn next.
 */
export function disposeTree(object: Object3D): void {
  if (object instanceof Mesh) object.geometry.dispose();
  for (const child of object.children) {
    // The engine's own one frees nothing.
    if (child.dispose === Object3D.prototype.dispose) disposeTree(child);
    else child.dispose();
  }
}

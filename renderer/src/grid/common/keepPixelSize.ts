import type { Object3D } from 'three';

/** In a cell of this size a child keeps its own, and stands upright, though made for screens whose y points down. */
export function keepPixelSize(child: Object3D, width: number, height: number, scale = 1): void {
  child.scale.set(scale / width, -scale / height, 1);
}

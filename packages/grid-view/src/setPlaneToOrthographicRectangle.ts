import type { Object3D } from 'three';
import type { Rectangle } from './positioners';

/** Lays an object's unit square over a rectangle; its depth stays. */
export function setPlaneToOrthographicRectangle(object: Object3D, { x, y, width, height }: Rectangle): void {
  object.position.x = x + width / 2;
  object.position.y = y + height / 2;
  object.scale.x = width;
  object.scale.y = height;
}

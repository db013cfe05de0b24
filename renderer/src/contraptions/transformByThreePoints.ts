import { type Object3D, Vector3 } from 'three';

const toAim = new Vector3();
const toRoll = new Vector3();

/** Puts an object at an anchor, lying along the way to its aim and turned towards a third point. */
export function transformByThreePoints(
  object: Object3D,
  anchor: Vector3,
  aim: Vector3,
  rollPoint: Vector3,
  flip = false,
  scaleFactor?: number,
): void {
  toAim.subVectors(aim, anchor).normalize();
  toRoll.subVectors(rollPoint, anchor).normalize();
  object.up.crossVectors(toRoll, toAim).normalize();
  object.position.copy(anchor);
  object.lookAt(aim);
  object.rotateX(flip ? Math.PI / 2 : -Math.PI / 2);
  object.rotateZ(-Math.PI / 2);
  if (scaleFactor) object.scale.setScalar(anchor.distanceTo(aim) * scaleFactor);
}

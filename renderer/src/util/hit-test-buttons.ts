/*
 * Narrows what HitTest finds to the areas whose button is neither hidden nor disabled, keeping the
 * order of the hits.
 */
import type { Camera, Intersection, Object3D } from 'three';
import { HitTest } from '../render/HitTest';
import type { ButtonOwner, HitArea } from '../ui/controllers/button-protocol';

/** The hits on areas whose button can be seen and used. */
export function hitTestButtons(
  x: number,
  y: number,
  camera: Camera,
  objects: Object3D[],
): Intersection<HitArea>[] {
  return (HitTest(x, y, camera, objects) as Intersection<HitArea>[]).filter(({ object }) =>
    canBeUsed(object.button),
  );
}

/**
 * Without `visible` or `isEnabled` a button counts as usable; an area without a button does not.
 */
const canBeUsed = (button?: ButtonOwner) =>
  button !== undefined && button.visible !== false && (button.isEnabled?.() ?? true);

import { BOTH_SIDES, InterfaceMesh, makeMaterial } from '@talvino/engine';
import { MeshBasicMaterial, type Object3D } from 'three';
import { planeGeometry } from '../../util/plane-geometry';
import type { ButtonOwner, HitArea } from '../controllers/button-protocol';

/** Small icons are easier to hit with some room around them. */
const MARGIN = 40;

let material: MeshBasicMaterial | undefined;

/** Gives a picture its hit area. */
export function turnSpriteIntoButton<T extends Object3D>(sprite: T): T & ButtonOwner & { hitArea: HitArea } {
  material ??= makeMaterial(MeshBasicMaterial, {
    ...BOTH_SIDES,
    color: 0xff0000,
    opacity: 0.5,
    transparent: true,
  });
  const hitArea: HitArea = new InterfaceMesh(planeGeometry(), material);
  const button = Object.assign(sprite, { hitArea });
  hitArea.visible = false;
  hitArea.button = button;
  const [picture] = sprite.children;
  if (picture) hitArea.position.copy(picture.position);
  const { x, y } = (picture ?? sprite).scale;
  hitArea.scale.set(x + Math.sign(x) * MARGIN, y + Math.sign(y) * MARGIN, 1);
  sprite.add(hitArea);
  return button;
}

import type { Object3D } from 'three';
import type { ButtonOwner, HitArea } from '../controllers/button-protocol';
import { createHitArea } from './createHitArea';

/** Small icons are easier to hit with some room around them. */
const MARGIN = 40;

/** Gives a picture its hit area. */
export function turnSpriteIntoButton<T extends Object3D>(sprite: T): T & ButtonOwner & { hitArea: HitArea } {
  const [picture] = sprite.children;
  const { x, y } = (picture ?? sprite).scale;
  const hitArea = createHitArea(sprite, x + Math.sign(x) * MARGIN, y + Math.sign(y) * MARGIN);
  if (picture) hitArea.position.copy(picture.position);
  sprite.add(hitArea);
  return Object.assign(sprite, { hitArea });
}

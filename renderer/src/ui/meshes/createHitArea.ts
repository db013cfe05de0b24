import type { ButtonOwner, HitArea } from '../controllers/button-protocol';
import { Quad } from './Quad';

/** What pointers find of a button: an unseen quad, which moves with whatever it is added to. */
export function createHitArea(button: ButtonOwner, width = 1, height = width): HitArea {
  const hitArea: HitArea = new Quad();
  hitArea.button = button;
  hitArea.visible = false;
  hitArea.scale.set(width, height, 1);
  return hitArea;
}

import type { ButtonOwner, HitArea } from '../../controllers/button-protocol';
import { GsapValue } from '../../controllers/GsapValue';
import type { Widget } from '../../controllers/visibility';
import { createHitArea } from '../../meshes/createHitArea';
import type { Text } from '../../meshes/Text';

export interface TextButton extends Omit<ButtonOwner, 'visible'> {
  hitArea: HitArea;
  /** How far the text is dimmed. */
  rollValue: GsapValue;
}

/** Small letters are easier to hit with some room around them. */
const MARGIN = 20;

/** Makes a title that can be pressed; it dims under the pointer. */
export function sideBarTextButtonMixin(
  target: Pick<Widget, '_changed'> & ButtonOwner & { title: Text },
): void {
  if (target.hitArea) throw new Error('Target already has a hitArea.');
  const { title } = target;
  if (!title) throw new Error('Target must have a text or title.');
  const hitArea = createHitArea(target);
  const fit = () => {
    const { min, max } = title.textGeometry.boundingBox!;
    hitArea.scale.set(max.x - min.x + MARGIN, max.y - min.y + MARGIN, 1);
    hitArea.position.set((min.x + max.x) / 2, (min.y + max.y) / 2, 0);
  };
  // It moves with the letters, wherever they are put.
  title.mesh.add(hitArea);
  title.onTextChangeSignal.add(fit);
  fit();

  const fade = title.animationUpdate;
  title.animationUpdate = () => {
    fade.call(title);
    title.opacity = title.animationValue.value * (1 - 0.5 * rollValue.value);
  };
  const rollValue = new GsapValue({
    durationIn: 0.5,
    easeIn: 'easeOutQuart',
    durationOut: 0.5,
    easeOut: 'easeInOutQuart',
    onUpdate: () => title.animationUpdate(),
  });
  const dim = () => rollValue.animateIn();
  const recover = () => rollValue.animateOut();
  Object.assign(target, { hitArea, rollValue, onOver: dim, onDown: dim, onOut: recover, onPress: recover });
}

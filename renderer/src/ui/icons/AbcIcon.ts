/*
 * Shows a short label on a box whose size is derived from the label, so the text is built and
 * measured first. One animation value drives both the text's opacity and the box.
 */
import { InterfaceObject3D } from '@talvino/engine';
import { colors } from '../colors';
import {
  animatedMeshVisibilityStateCallbacksMixin2,
  type Widget,
  type WidgetOptions,
} from '../controllers/visibility';
import { AnimatedQuad } from '../meshes/AnimatedQuad';
import { Text } from '../meshes/Text';

/** "ABC" on a dark box. */
export class AbcIcon extends InterfaceObject3D {
  readonly text: Text;
  readonly quad: AnimatedQuad;
  readonly width: number;

  constructor(options: WidgetOptions = {}) {
    super();
    this.text = new Text({ text: 'ABC', size: 6.25, pivot: { x: 0.5, y: 0.6 }, color: 0xffffff });
    this.text.position.z = 10;
    this.width = this.text.width * 1.1;
    this.quad = new AnimatedQuad({
      color: colors.darkGray,
      opacity: 1,
      width: this.width,
      height: this.text.height * 2,
    });
    this.add(this.text, this.quad);
    // Runs before the first animationUpdate, which reads animationValue.
    animatedMeshVisibilityStateCallbacksMixin2(this, options);
    this.animationUpdate();
  }

  animationUpdate(): void {
    const { value } = this.animationValue;
    this.quad.setAnimationValue(value);
    this.text.opacity = value;
    this._changed = true;
  }
}

/**
 * Merges with the class for the compiler alone; at run time the mixin has to supply these members.
 */
export interface AbcIcon extends Widget {}

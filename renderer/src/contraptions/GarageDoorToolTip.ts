import { Object3D, type Vector3 } from 'three';
import { colors } from '../ui/colors';
import { eases } from '../ui/controllers/eases';
import type { WidgetOptions } from '../ui/controllers/visibility';
import { AnimatedObject3D } from '../ui/meshes/AnimatedObject3D';
import { AnimatedQuadFade, AnimatedQuadScaleX } from '../ui/meshes/AnimatedQuad';
import { AnimatedTextFadeSlideUp } from '../ui/meshes/AnimatedTextFade';

/** The name is set large, so that a large font is chosen, and then shrunk to the hall's metres. */
const METRES = 0.01;
const TEXT_HEIGHT = 0.3;
const DARK_RED = 0xb8352e;

/** Says before a door whose car stands behind it. */
export class GarageDoorToolTip extends AnimatedObject3D {
  private readonly sign = new Object3D();
  private readonly nameLabel = new AnimatedTextFadeSlideUp({
    text: 'Car Name',
    weight: 'vellisscript',
    size: TEXT_HEIGHT / METRES,
    slideY: TEXT_HEIGHT / METRES,
    color: colors.white.hex,
    timeRemapDelay: 0.25,
    timeRemapDuration: 0.75,
  });

  constructor(options: WidgetOptions = {}) {
    super(options, { animationDurationIn: 0.6, animationDurationOut: 0.3 });
    const background = new AnimatedQuadFade({
      width: 1,
      height: 1,
      color: 0x000000,
      opacity: 0.7,
      timeRemapDuration: 0.25,
    });
    background.position.z = -0.15;
    const underline = new AnimatedQuadScaleX({
      width: 0.5,
      height: 0.015,
      color: DARK_RED,
      opacity: 1,
      timeRemapDelay: 0.5,
      timeRemapDuration: 0.5,
      timeRemapEase: eases.EXPO_OUT,
    });
    underline.position.set(0, -0.15 - TEXT_HEIGHT, 2.1);
    this.add(background, underline, this.nameLabel);
    // Labels are written for screens, whose heights count downwards.
    super.remove(this.nameLabel);
    this.animatedItems.push(this.nameLabel);
    this.changeableItems.push(this.nameLabel);
    this.sign.add(this.nameLabel);
    this.sign.rotation.x = Math.PI;
    // In front of the door, so that nothing in the cubby covers it.
    this.sign.position.set(0, -0.15, 2);
    this.sign.scale.setScalar(METRES);
    Object3D.prototype.add.call(this, this.sign);
    this.setAnimationValue(0);
  }

  setText(name: string): void {
    this.nameLabel.setText(name);
  }

  /** Takes the size of a door; the name keeps its proportions. */
  scaleBackground(scale: Vector3): void {
    this.scale.copy(scale);
    this.sign.scale.set((METRES * scale.y) / scale.x, METRES, METRES);
  }
}

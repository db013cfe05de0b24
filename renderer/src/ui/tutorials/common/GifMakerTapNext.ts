/*
 * Shows a press on a drawn NEXT button as a tutorial step. While the step comes in,
 * `animationUpdate` reveals the box and sends the rings of the surrounding `Interactions` away by
 * the same measure; on the way out both run back.
 */
import { strokeRect } from '../../2d/create-line';
import { AnimatedTextFadeSlideUp } from '../../meshes/AnimatedTextFade';
import { createPress } from '../../meshes/gesture-diagrams';
import { Interactions } from './Interactions';
import { type StepOptions, Template } from './Template';

/** Of the finger on the button, from its middle. */
const FINGER_X = 30;

/** Draws the button that it speaks of, in place of the rings. */
export class GifMakerTapNext extends Template {
  private readonly box = strokeRect({ thickness: 1, color: 0xffffff, opacity: 1 });
  private readonly next = new AnimatedTextFadeSlideUp({
    text: 'NEXT',
    size: 10,
    weight: 'regular',
    timeRemapDelay: 0.5,
    timeRemapDuration: 0.5,
  });

  constructor(options: StepOptions) {
    const { mobile, renderRegionRight: renderRegion } = options.controller;
    super(options, {
      interactionDiagram: createPress(mobile, { renderRegion }),
      text1: 'TO MAKE A SELECTION',
      text2: mobile ? 'TAP NEXT' : 'CLICK NEXT',
    });
    this.box.updateSize(87, 30);
    this.add(this.box, this.next);
    // Brings the box in line with the animation's present value, so that it is not seen before the
    // step begins.
    this.animationUpdate();
  }

  override animationUpdate(): void {
    super.animationUpdate();
    const { value } = this.animationValue;
    this.box.visible = value > 0;
    this.box.material.uniforms.mask!.value = value;
    // At a value of 0.25 the rings stand at 0.75. The step has no parent yet when the constructor
    // calls this, and some `Interactions` have no rings, so both are checked.
    if (this.parent instanceof Interactions) this.parent.rings?.setAnimationValue(1 - value);
  }

  override onResize(x: number, y: number, width: number, height: number): void {
    super.onResize(x, y, width, height);
    this.box.position.set(width / 2, height / 2, 0);
    // Beside the word, not on it.
    this.interactionDiagram?.position.setX(width / 2 + FINGER_X);
    // Slightly off the middle of the box: at a height of 375 it is 190.5 against 187.5.
    this.next.position.set(width / 2, 0.508 * height, 0);
  }
}

import { EaseRemapper } from '@talvino/tweener';
import { eases } from '../../controllers/eases';
import { AnimatedTextFade } from '../../meshes/AnimatedTextFade';
import { BaseTitle, type TitleOptions, textOptions } from './BaseTitle';

/** Comes in from the left when the widget is nearly half shown, and leaves to the right. */
export class Title extends BaseTitle {
  readonly slideOutEaseRemapper = EaseRemapper(0.4, 0.6, eases.EXPO_OUT);
  lastAnimationValue = -0.1;
  private direction = -1;

  constructor(options: TitleOptions = {}) {
    super(new AnimatedTextFade(textOptions(options)), options);
  }

  override animationUpdate(): void {
    const value = this.slideOutEaseRemapper(this.animationValue.value);
    // Laying out asks for the same value again, which is no turn.
    if (value !== this.lastAnimationValue) this.direction = value > this.lastAnimationValue ? -1 : 1;
    this.lastAnimationValue = value;
    this.title.setAnimationValue(value);
    this.placeText((1 - value) * this.direction * this.slideX * this.slideXScale);
  }
}

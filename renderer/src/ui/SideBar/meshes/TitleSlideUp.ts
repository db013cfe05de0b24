/*
 * Pairs a text that does its own vertical slide with the placing of BaseTitle, which is asked for
 * no sideways shift.
 */
import { AnimatedTextFadeSlideUp } from '../../meshes/AnimatedTextFade';
import { BaseTitle, type TitleOptions, textOptions } from './BaseTitle';

const SLIDE = 50;

/** A text that rises into its place. */
export class TitleSlideUp extends BaseTitle {
  constructor(options: TitleOptions = {}) {
    const { defaultText, color } = options;
    const title = new AnimatedTextFadeSlideUp({
      ...textOptions({ ...options, defaultText: defaultText || undefined, color: color || undefined }),
      slideY: SLIDE,
    });
    super(title, options);
  }

  override animationUpdate(): void {
    super.animationUpdate();
    // Title passes its sideways slide here; 0 keeps the text at its place.
    this.placeText(0);
  }
}

import type { GsapValue } from '../../controllers/GsapValue';
import type { WidgetOptions } from '../../controllers/visibility';
import { AnimatedObject3D } from '../../meshes/AnimatedObject3D';
import { createTextMask } from '../../meshes/AnimatedTextFade';
import type { Text } from '../../meshes/Text';

export interface SlidingTextOptions extends WidgetOptions {
  text?: string;
  /** Stands where there is no text. */
  defaultText?: string;
  /** From the left edge to the text. */
  paddingX?: number;
  slideX?: number;
  slideXScale?: number;
}

/** One line that comes in from the left, leaves to the right, and fades out and in when its text changes. */
export abstract class SlidingText extends AnimatedObject3D {
  abstract readonly title: Text;
  /** Holds all that is drawn; its origin is the middle of the line. */
  readonly container = new AnimatedObject3D();
  readonly defaultText: string;
  /** Where the text is on its way to; what is shown may lag behind. */
  latestText: string;
  width = 100;
  paddingX: number;
  slideX: number;
  slideXScale: number;
  lastAnimationValue = -0.1;
  protected readonly textMask: GsapValue;
  private direction = -1;

  constructor(options: SlidingTextOptions) {
    const textMask = createTextMask();
    super({ ...options, maskValue: textMask });
    this.textMask = textMask;
    this.defaultText = options.defaultText ?? '';
    this.latestText = options.text || this.defaultText;
    this.paddingX = options.paddingX ?? 10;
    this.slideX = options.slideX ?? 30;
    this.slideXScale = options.slideXScale ?? 1;
    this.add(this.container);
  }

  changeText(text: string): void {
    this.latestText = text || this.defaultText;
    if (this.latestText === this.title.getText()) return;
    if (this.animationValue.value > 0) this.textMask.hide(this.swapText);
    else this.swapText();
  }

  /** Where the text's pivot stands between the edges of the line. */
  protected get homeX(): number {
    return this.paddingX - this.width / 2;
  }

  protected showText(text: string): void {
    this.title.setText(text);
  }

  protected slideTitle(value: number): void {
    // Laying out asks for the same value again, which is no turn.
    if (value !== this.lastAnimationValue) this.direction = value > this.lastAnimationValue ? -1 : 1;
    this.lastAnimationValue = value;
    this.title.setAnimationValue(value);
    this.title.position.x = this.homeX + (1 - value) * this.direction * this.slideX * this.slideXScale;
    this._changed = true;
  }

  private readonly swapText = (): void => {
    this.showText(this.latestText);
    this.textMask.animateIn();
  };
}

import { eases } from '../controllers/eases';
import { GsapValue } from '../controllers/GsapValue';
import { type VisibilitySettings, withDefaults } from '../controllers/visibility';
import { Text, type TextOptions } from './Text';

export interface AnimatedTextOptions extends TextOptions {
  slideX?: number;
  homeX?: number;
}

const SLIDE = 30;

/** Fades out and in again when a text changes, apart from its widget's own coming and going. */
export function createTextMask(): GsapValue {
  const mask = new GsapValue({
    durationIn: 0.4,
    durationOut: 0.3,
    easeIn: 'easeOutExpo',
    easeOut: 'easeInExpo',
  });
  mask.setValue(1);
  return mask;
}

/** A label that fades as it is shown, and when its text changes. */
export class AnimatedTextFade extends Text {
  readonly opacityDefault: number;
  readonly slideX: number;
  readonly homeX: number;
  private readonly textMask: GsapValue;
  /** Where the label is on its way to; what it shows may lag behind. */
  private wantedText?: string;

  constructor(options: AnimatedTextOptions = {}, own?: VisibilitySettings) {
    const textMask = createTextMask();
    super(withDefaults(options, { timeRemapEase: eases.QUART_OUT, maskValue: textMask }), own);
    this.textMask = textMask;
    this.opacityDefault = options.opacity ?? 1;
    this.slideX = options.slideX ?? 0;
    this.slideY = options.slideY ?? 0;
    this.homeX = options.homeX ?? 0;
    this.homeY = options.homeY ?? 0;
    this.animationUpdate();
  }

  override animationUpdate(): void {
    // The base class asks before this one has got its fields.
    if (this.opacityDefault === undefined) return;
    const { value } = this.animationValue;
    this.opacity = this.opacityDefault * value;
    this.visible = value !== 0;
    this._changed = true;
  }

  override setText(text: string | undefined | null): void {
    this.wantedText = undefined;
    super.setText(text);
  }

  /** Calls back when the new text stands, before it has faded in. Of several changes the last one wins. */
  changeText(text: string | undefined, immediate = false, callback?: () => void): void {
    const wanted = text === '' ? this.defaultText : (text ?? '');
    if (wanted === (this.wantedText ?? this.getText())) return;
    if (immediate) {
      this.setText(wanted);
      return;
    }
    this.wantedText = wanted;
    this.textMask.hide(() => {
      if (this.wantedText !== undefined) this.setText(this.wantedText);
      this.textMask.animateIn();
      callback?.();
    });
  }
}

/** Comes in from the right, and leaves to the left. */
export class AnimatedTextFadeSlideRight extends AnimatedTextFade {
  private lastValue = 0;

  constructor(options: AnimatedTextOptions = {}, own?: VisibilitySettings) {
    super(withDefaults(options, { slideX: SLIDE }), own);
  }

  override animationUpdate(): void {
    super.animationUpdate();
    if (this.slideX === undefined) return;
    const { value } = this.animationValue;
    const direction = value < (this.lastValue ?? 0) ? -1 : 1;
    this.lastValue = value;
    this.updatePosition();
    this.mesh.position.x += this.homeX + (1 - value) * this.slideX * direction;
  }
}

/** Rises into its place. */
export class AnimatedTextFadeSlideUp extends AnimatedTextFade {
  constructor(options: AnimatedTextOptions = {}, own?: VisibilitySettings) {
    super(withDefaults(options, { slideY: SLIDE }), own);
  }

  override animationUpdate(): void {
    super.animationUpdate();
    if (this.slideY === undefined || !this.mesh) return;
    this.updatePositionY();
    this.mesh.position.y += (1 - this.animationValue.value) * this.slideY;
  }
}

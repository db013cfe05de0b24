import { Color } from 'three';
import { colors } from '../../colors';
import { GsapValue } from '../../controllers/GsapValue';
import { withDefaults } from '../../controllers/visibility';
import { AnimatedQuad } from '../../meshes/AnimatedQuad';
import { SearchField, type SearchFieldOptions } from './SearchField';

export interface InputFieldOptions extends SearchFieldOptions {
  colorError?: Color | number;
  underline?: boolean;
  /** Without one, the line has the text's colour. */
  underlineColor?: Color | number;
  /** From the middle of the text down to the line. */
  lineTopPosition?: number;
}

/** A field of a form, which can be marked as wrong until its text changes. */
export class InputField extends SearchField {
  readonly colorNeutral: Color;
  readonly colorError: Color;
  /** The text, the caret and the line draw with this very object. */
  readonly color: Color;
  readonly errorValue = new GsapValue({
    durationIn: 0.5,
    easeIn: 'easeOutQuint',
    durationOut: 0.5,
    easeOut: 'easeInOutQuart',
    onUpdate: (value) => this.tint(value),
  });
  readonly underline?: AnimatedQuad;
  readonly lineTopPosition: number;
  private lastText: string;

  constructor(options: InputFieldOptions) {
    const color = new Color(options.color ?? colors.darkGray);
    const filled = withDefaults(options, {
      fontSize: 12,
      text: 'Enter a location',
      defaultText: 'Enter a location',
      paddingX: 0,
      caretOffsetY: 4,
    });
    super({ ...filled, color });
    this.color = color;
    this.colorNeutral = color.clone();
    this.colorError = colors.cast(options.colorError ?? colors.red);
    this.lineTopPosition = options.lineTopPosition ?? 2 * filled.fontSize;
    if (options.underline) {
      this.underline = new AnimatedQuad({ color: options.underlineColor ?? color, height: 1 });
      this.underline.position.y = this.lineTopPosition;
      this.container.add(this.underline);
    }
    this.lastText = this.getText();
    // A new password may look like the last one; only the second signal tells of it.
    this.title.onTextChangeSignal.add(() => this.forgetError());
    this.searchSignal.add(() => this.forgetError());
  }

  override setWidth(width: number): void {
    this.underline?.setWidth(width);
    super.setWidth(width);
    this.placeHitArea(this.paddingX);
  }

  private tint(error: number): void {
    this.color.lerpColors(this.colorNeutral, this.colorError, error);
    this._changed = true;
  }

  private forgetError(): void {
    const text = this.getText();
    if (text === this.lastText) return;
    this.lastText = text;
    this.errorValue.animateOut();
  }
}

/*
 * Adds a caption below an input field's line and keeps it in step with the typed text. The title's
 * change signal calls updateCaption, which swaps the caption for an empty text while the field
 * holds nothing of its own.
 */
import { withDefaults } from '../../controllers/visibility';
import { AnimatedTextFade, type AnimatedTextOptions } from '../../meshes/AnimatedTextFade';
import { InputField, type InputFieldOptions } from './InputField';

export interface UnderTextOptions extends AnimatedTextOptions {
  text: string;
  /** From the line down to the caption. */
  topOffet?: number;
}

export interface InputFieldWithUnderTextOptions extends InputFieldOptions {
  underText: UnderTextOptions;
}

/** A field whose caption says what it is for, once its placeholder has gone. */
export class InputFieldWithUnderText extends InputField {
  readonly underText: AnimatedTextFade;
  private readonly caption: string;

  constructor({ underText, ...options }: InputFieldWithUnderTextOptions) {
    super(options);
    this.caption = underText.text;
    this.underText = new AnimatedTextFade(
      withDefaults(underText, { align: 'left', pivot: { x: 0, y: 0 }, weight: 'light', defaultText: '' }),
    );
    // InputField changes this Color object in place when it marks an error, so sharing it lets the
    // caption follow the tint.
    this.underText.color = this.color;
    // With a font size of 12 and no other settings this is 24 + 1 + 0 = 25.
    this.underText.position.y = this.lineTopPosition + 1 + (underText.topOffet ?? 0);
    this.container.add(this.underText);
    this.title.onTextChangeSignal.add(() => this.updateCaption());
    this.updateCaption();
  }

  override setWidth(width: number): void {
    super.setWidth(width);
    this.underText.position.x = -width / 2;
    this.underText.setWidth(width);
  }

  private updateCaption(): void {
    const isEmpty = this.defaultText !== '' && this.getTextIfUnique() === undefined;
    this.underText.changeText(isEmpty ? '' : this.caption, true);
  }
}

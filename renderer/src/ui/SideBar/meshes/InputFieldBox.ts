import { RectangularBorder } from '../../meshes/RectangularBorder';
import { InputField, type InputFieldOptions } from './InputField';

export interface InputFieldBoxOptions extends InputFieldOptions {
  width?: number;
  height?: number;
}

/** Between the box and the edges of its room. */
const GAP = 5;

/** A field in a frame. */
export class InputFieldBox extends InputField {
  readonly border: RectangularBorder;
  private readonly boxWidth: number;

  constructor(options: InputFieldBoxOptions) {
    super(options);
    const { width = 150, height = 50 } = options;
    this.boxWidth = width;
    this.border = new RectangularBorder({
      width,
      height: height - 2 * GAP,
      thickness: 1,
      color: 0xffffff,
      opacity: 0.25,
      timeRemapDelay: 0.4,
      timeRemapDuration: 0.4,
    });
    this.border.position.z = 5;
    this.container.add(this.border);
  }

  /** The text keeps within the frame, however much room there is. */
  override setWidth(width: number): void {
    super.setWidth(Math.min(width, this.boxWidth));
  }
}

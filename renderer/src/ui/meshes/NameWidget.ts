import type { WidgetOptions } from '../controllers/visibility';
import { AnimatedObject3D } from './AnimatedObject3D';
import { AnimatedTextFadeSlideUp } from './AnimatedTextFade';
import type { Resizable } from './ResizableAnimatedObject3D';
import type { Text, TextOptions } from './Text';

export interface NameWidgetOptions extends WidgetOptions, Pick<TextOptions, 'align'> {
  firstName?: string;
  lastName?: string;
  /** 0 puts the names to the left end of the widget, 1 to its right end. */
  pivot?: { x: number };
  sizeMin?: number;
  sizeMax?: number;
}

const FIRST_NAME_BASELINE = 7;
/** Of a name, in widths of the widget: the next place in its bar is empty. */
const LONGEST = 2;

/** A user's first name, small, above the last one. */
export class NameWidget extends AnimatedObject3D implements Resizable {
  readonly firstName: AnimatedTextFadeSlideUp;
  readonly lastName: AnimatedTextFadeSlideUp;
  readonly sizeMin?: number;
  readonly sizeMax?: number;
  private readonly pivotX: number;
  private width = Number.POSITIVE_INFINITY;

  constructor(options: NameWidgetOptions = {}) {
    super(options);
    const { firstName = 'FIRSTNAME', lastName = 'LASTNAME', align = 'left', pivot } = options;
    this.sizeMin = options.sizeMin;
    this.sizeMax = options.sizeMax;
    this.pivotX = pivot?.x ?? 0.5;
    const line = { align, pivot: { x: this.pivotX, y: 1 } };
    this.firstName = new AnimatedTextFadeSlideUp({
      ...line,
      text: firstName.toUpperCase(),
      size: 8,
      weight: 'light',
    });
    this.firstName.position.y = FIRST_NAME_BASELINE;
    this.lastName = new AnimatedTextFadeSlideUp({ ...line, text: lastName.toUpperCase(), size: 12 });
    this.add(this.firstName, this.lastName);
  }

  setFirstName(name: string): void {
    this.write(this.firstName, name);
  }

  setLastName(name: string): void {
    this.write(this.lastName, name);
  }

  setWidth(width: number): void {
    this.width = width;
    for (const line of [this.firstName, this.lastName]) {
      line.position.x = width * (this.pivotX - 0.5);
      this.fit(line);
    }
    this._changed = true;
  }

  setHeight(height: number): void {
    this.lastName.position.y = height;
    this._changed = true;
  }

  onResize(): void {}

  private write(line: Text, name: string): void {
    line.setText(name.toUpperCase());
    this.fit(line);
  }

  /** So that a long name does not reach what stands there next. */
  private fit(line: Text): void {
    line.scale.setScalar(Math.min(1, (LONGEST * this.width) / line.width));
  }
}

/*
 * Shows a speed as one to three digits and keeps them centred. setValue drops the fraction, pads
 * the text to three places, hands one character to each digit, and then moves the digits by which
 * of them are visible, so the positions must come last.
 */
import { Object3D } from 'three';
import { MultiCallback } from '../utils/MultiCallback';
import type { InstrumentOptions } from './layers';
import { NumberSingleDigit } from './NumberSingleDigit';

/** Between the middles of two digits. */
const SPACING = 36;
const HIGHEST = '999';

/** A whole number of up to three digits, centred. */
export class SpeedometerNumbers extends Object3D {
  readonly speedometerNumbers1: NumberSingleDigit;
  readonly speedometerNumbers2: NumberSingleDigit;
  readonly speedometerNumbers3: NumberSingleDigit;
  private lastNum?: number;

  constructor({ scale = 1, onReady, ...options }: InstrumentOptions & { scale?: number }) {
    super();
    const all = new MultiCallback(onReady);
    const digit = () => new NumberSingleDigit({ ...options, scale, onReady: all.another()! });
    this.speedometerNumbers1 = digit();
    this.speedometerNumbers2 = digit();
    this.speedometerNumbers3 = digit();
    this.speedometerNumbers1.position.x = -SPACING;
    this.add(this.speedometerNumbers1, this.speedometerNumbers2, this.speedometerNumbers3);
  }

  setValue(value: number): void {
    const whole = Math.floor(value);
    // While the whole number stays the same, the shapes and positions already fit.
    if (whole === this.lastNum) return;
    this.lastNum = whole;
    const digits = String(whole);
    // 7 becomes two spaces and 7, 42 a space and 42, and 1234 becomes 999. A space matches no
    // layer, so its place stays empty.
    const [hundreds, tens, units] = digits.length > 3 ? HIGHEST : digits.padStart(3);
    const { speedometerNumbers1, speedometerNumbers2, speedometerNumbers3 } = this;
    this.showSpecificNumber(speedometerNumbers1, hundreds!);
    this.showSpecificNumber(speedometerNumbers2, tens!);
    this.showSpecificNumber(speedometerNumbers3, units!);
    // For 123 the digits stand at -36, 0 and 36.5, for 42 at -18 and 18, for 7 at 0.
    if (speedometerNumbers1.onlyVisibleChild) {
      speedometerNumbers2.position.x = 0;
      speedometerNumbers3.position.x = SPACING + 0.5;
    } else if (speedometerNumbers2.onlyVisibleChild) {
      speedometerNumbers2.position.x = -SPACING / 2;
      speedometerNumbers3.position.x = SPACING / 2;
    } else {
      speedometerNumbers3.position.x = 0;
    }
  }

  /** A character without a digit's shape leaves the place empty. */
  showSpecificNumber(digit: NumberSingleDigit, character: string): void {
    digit.showOnly(`number${character}`);
  }
}

/*
 * Presents the seconds before the start through Announcer, using the number itself as an index
 * into the list of shapes.
 */
import type { Color } from 'three';
import { Announcer } from './Announcer';
import type { InstrumentOptions } from './layers';
import { TEXT_PIVOT } from './NumberSingleDigit';

/** By how many seconds are left. */
const pieces = ['GO', 'number1', 'number2', 'number3'];

/** Counts down to the start. */
export class RaceTimer extends Announcer {
  private readonly blue: Color;

  constructor(options: InstrumentOptions) {
    super(options, {
      shapes: {
        GO: 'common/textBits/GO',
        number1: 'common/textBits/1-bold',
        number2: 'common/textBits/2-bold',
        number3: 'common/textBits/3-bold',
      },
      pivot: TEXT_PIVOT,
      durationIn: 0.2,
      durationOut: 0.8,
    });
    this.blue = options.colors.blueLight.clone();
  }

  /**
   * 3 presents number3 and 0 presents GO; a number outside 0 to 3, or a fraction, finds no entry
   * and passes undefined.
   */
  announce(secondsLeft: number): void {
    this.present(pieces[secondsLeft], this.blue);
  }
}

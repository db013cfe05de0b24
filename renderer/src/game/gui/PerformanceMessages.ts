/*
 * Shows a coloured message for a graded start or shift. The two grade tables are merged once into
 * a map from key to drawing and colour category; the constructor gives the drawings to Announcer,
 * and announce looks up the key and presents it in its colour.
 */
import { capitalizeFirstLetter } from '../../util/text-case';
import type { ShiftGrade, StartGrade } from '../types';
import { Announcer } from './Announcer';
import type { InstrumentOptions } from './layers';

type Category = 'redLight' | 'blueLight' | 'greenLight';

/**
 * The Record type makes a new grade without a colour a compile error.
 */
const start: Record<StartGrade, Category> = {
  spinout: 'redLight',
  slow: 'redLight',
  okay: 'blueLight',
  good: 'blueLight',
  perfect: 'greenLight',
};
const shift: Record<ShiftGrade, Category> = {
  early: 'redLight',
  late: 'redLight',
  okay: 'blueLight',
  good: 'blueLight',
  perfect: 'greenLight',
};

/** By keys such as "startPerfect". */
const pieces = new Map(
  Object.entries({ start, shift }).flatMap(([what, grades]) =>
    Object.entries(grades).map(([grade, category]) => [
      `${what}${capitalizeFirstLetter(grade)}`,
      { category, svgFile: `performanceMessages/${what}/${grade}` },
    ]),
  ),
);

/** Says how well the player has started or shifted. */
export class PerformanceMessages extends Announcer {
  /** Copies, which keep their strength whatever the lights do. */
  private readonly categories;

  constructor(options: InstrumentOptions) {
    super(options, {
      shapes: Object.fromEntries(Array.from(pieces, ([key, { svgFile }]) => [key, svgFile])),
      pivot: [729, -209],
      durationIn: 0.3,
      durationOut: 1,
    });
    const { redLight, blueLight, greenLight } = options.colors;
    this.categories = {
      redLight: redLight.clone(),
      blueLight: blueLight.clone(),
      greenLight: greenLight.clone(),
    };
  }

  /**
   * shiftLate is presented in red; for a key that is not in the map both arguments are undefined,
   * so no shape is named.
   */
  announce(key: string): void {
    const piece = pieces.get(key);
    this.present(piece && key, piece && this.categories[piece.category]);
  }
}

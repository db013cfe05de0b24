/**
 * Supplies the display texts of the editions as a read-only list of records. The strings of a
 * record depend on each other: a * or ** in an engine line points to the disclaimer that begins
 * with the same mark, so a mark and its footnote must change together.
 */
export interface ModelInfo {
  name: string;
  slug: string;
  engineInfo: string;
  engineInfo2: string;
  /**
   * A single space where the first engine line has no mark, as for Pelso, whose one * is explained
   * in `disclaimer2`.
   */
  disclaimer: string;
  disclaimer2: string;
}

/** The engines' own names, which the editions carry in their second line. */
const EIGHT_CYLINDERS = 'TWIN-CAM V8';
const SIX_CYLINDERS = 'TWIN-CAM V6';

/** The editions, in the order in which the car select lists them. */
export const modelInfos: readonly ModelInfo[] = [
  {
    name: 'Vimbra®',
    slug: 'vimbra',
    engineInfo: '310 HP/320 LB.-FT.*',
    engineInfo2: '32 HWY MPG** 2.3L VIMBRA®',
    disclaimer: '* Using 93-octane fuel.',
    disclaimer2:
      '** EPA-estimated rating of 21 city/32 hwy/25 combined mpg,\n2.3L Vimbra auto fastback. Actual mileage will vary.',
  },
  {
    name: 'Duxel',
    slug: 'duxel',
    engineInfo: '435 HP/400 LB.-FT.*',
    engineInfo2: `25 HWY MPG** 5.0L ${EIGHT_CYLINDERS}`,
    disclaimer: '* Using 93-octane fuel.',
    disclaimer2:
      '** EPA-estimated rating of 16 city/25 hwy/19 combined mpg,\nDuxel auto fastback. Actual mileage will vary.',
  },
  {
    name: 'Pelso',
    slug: 'pelso',
    engineInfo: '300 HP/280 LB.-FT.',
    engineInfo2: `28 HWY MPG* 3.7L ${SIX_CYLINDERS}`,
    disclaimer: ' ',
    disclaimer2:
      '* EPA-estimated rating of 19 city/28 hwy/22 combined mpg,\nPelso auto fastback. Actual mileage will vary.',
  },
];

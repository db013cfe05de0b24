type Triple = [number, number, number];

/** Where a caption stands in the car's scene, and its colour. */
export interface MassiveTextSettings {
  position: Triple;
  rotation: Triple;
  color: Triple;
}

export interface RezeziAngle {
  massiveText: MassiveTextSettings;
  /** Moves the tiles of the printed picture, in pixels. */
  tileOffset: { x: number; y: number };
}

/** Stands where the user has not written a caption yet. */
export const OWN_CAPTION = 'WRITE YOUR OWN';
/** Which of a film's clips has the caption. */
export const CAPTION_SLOT = 2;

/** Captions for films; the first one is the user's own. */
export const massiveText = [
  `${OWN_CAPTION} [30 characters remaining]`,
  'CAR GOALS',
  "IT'S. SO. SHINY.",
  'JUST PUT A BOW ON IT.',
  '5.OMG',
  'JEALOUS MUCH?',
  'MINE, MINE, ALLLLLL MINE',
  'CAN YOU HEAR ME GRRRRRRRR?',
  "AIN'T NOTHING BUT A TALVINO",
  'CONTROL YOUR DROOL',
];

export const rezeziCaptions = [
  OWN_CAPTION,
  '  ',
  '#DREAMCAR',
  'My HAPPY PLACE',
  'LEGENDARY.',
  '#FASTLANE',
  'YASSS.',
  "IT'S FREE TO LOOK",
  'DREAM IT. DRIVE IT.\nLIVE IT.',
  'TALVINO LIFE',
  'TALVINO LOVE',
];

const angle = (position: Triple, turn: number, x: number, y: number): RezeziAngle => ({
  massiveText: { position, rotation: [0, 0, turn], color: [0, 0, 0] },
  tileOffset: { x, y },
});

/** Cameras for printed pictures, each with the caption's place in them. */
export const rezeziAngles: Record<string, RezeziAngle> = {
  rezezi1: angle([-0.4, -1.5513402160996208, -4.469315912454659], 0.019999999999999997, 46, 120),
  rezezi2: angle([0.1, -1.0013402160996205, -5.86931591245466], -0.010000000000000004, 182, -80),
  rezezi3: angle(
    [-0.30000000000000004, -1.2513402160996205, -4.969315912454661],
    0.019999999999999997,
    76,
    12,
  ),
  rezezi4: angle([0, -1.9513402160996205, -5.4193159124546595], 0, 165, 189),
  rezezi5: angle([0.5125000000000001, -1.2513402160996205, -6.169315912454662], 0, 286, -5),
  rezezi6: angle([0.24000000000000005, -1.5013402160996208, -4.71931591245466], 0, 215, 62),
};

export const defaultMassiveTextSettings = (): MassiveTextSettings => ({
  position: [-2.492471791960879, 2.04865978390038, -8.469315912454665],
  rotation: [0, 0, -0.18700000000000003],
  color: [1, 1, 1],
});

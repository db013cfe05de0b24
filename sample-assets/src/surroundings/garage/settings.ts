import type { GradeSettings, SurroundingSettings } from '../createSurrounding';

export const settings: SurroundingSettings = {
  eye: 2.2,
  exposure: 1,
  knee: 0.6,
  paintGain: 0.82,
  floorReflection: 0.16,
  glare: [
    [0.8, 0.05],
    [4, 0.03],
    [14, 0.015],
  ],
};

export const grade: GradeSettings = {
  tone: {
    contrast: 1.1,
    pivot: 0.45,
    saturation: 1,
    shadow: [-0.004, 0, 0.01],
    light: [0.01, 0.004, -0.006],
  },
  vignette: { exposure: 0.74 },
};

/**
 * Metres. Two rings of bays, one above the other, made for the app's roller doors: the openings are a little smaller than
 * these, and the walls stand a little before them.
 */
export const hall = {
  bays: 20,
  wall: 22.7,
  /** Behind the cars' pictures. */
  back: 24.75,
  height: 10.6,
  halfOpening: 3.31,
  floors: [
    { from: 2.88, to: 5.32 },
    { from: 5.93, to: 8.32 },
  ],
  turntable: 3.62,
};
export const albedo = { wall: 0.3, pier: 0.2, floor: 0.215, ceiling: 0.3 };
/** Two panels of light in the ceiling, parallel to the car. */
export const panels = {
  z: [-3.9, 3.9],
  halfWidth: 1.35,
  halfLength: 10,
  light: { r: 10.4, g: 10.5, b: 10.8 },
};
/** Lines of light under both galleries. */
export const galleryLines = { heights: [2.62, 8.62], light: { r: 5, g: 4.9, b: 4.7 } };

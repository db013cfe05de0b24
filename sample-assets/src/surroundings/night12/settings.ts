import type { GradeSettings, SurroundingSettings } from '../createSurrounding';

export const settings: SurroundingSettings = {
  eye: 2.2,
  exposure: 1,
  knee: 0.6,
  floorReflection: 0.13,
  glare: [
    [0.8, 0.1],
    [3.5, 0.05],
    [14, 0.02],
  ],
};

export const grade: GradeSettings = {
  tone: {
    contrast: 1.12,
    pivot: 0.36,
    saturation: 1,
    shadow: [-0.008, 0, 0.014],
    light: [0.006, 0.002, -0.006],
  },
  vignette: { exposure: 0.66 },
};

/** Metres; albedos are shares of light thrown back. */
export const hall = {
  halfWidth: 11,
  height: 5.4,
  halfLength: 90,
  wall: { albedo: 0.11, panelWidth: 6, panelHeight: 1.9 },
  floor: { albedo: 0.045, slabLength: 6, slabWidth: 5.5 },
};
/** Two endless lines of light under the ceiling. */
export const strips = { z: [-3.2, 3.2], width: 0.4, light: { r: 22, g: 23.5, b: 26 } };
/** The light that washes down the walls. */
export const cove = { r: 9, g: 10.2, b: 12.5 };
export const haze = { r: 0.045, g: 0.058, b: 0.08 };
/** What one sees at the far ends. */
export const darkness = { r: 0.035, g: 0.045, b: 0.06 };

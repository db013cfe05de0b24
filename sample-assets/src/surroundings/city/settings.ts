import type { GradeSettings, SurroundingSettings } from '../createSurrounding';
import type { SkySettings } from '../scenery/GradientSky';

export const settings: SurroundingSettings = {
  eye: 3.2,
  exposure: 1,
  knee: 0.55,
  paintGain: 1.18,
  floorReflection: 0.22,
  glare: [
    [0.5, 0.05],
    [2.5, 0.03],
    [10, 0.012],
  ],
};

export const grade: GradeSettings = {
  tone: {
    contrast: 1.14,
    pivot: 0.36,
    saturation: 1.05,
    shadow: [-0.012, 0, 0.02],
    light: [0.016, 0.004, -0.012],
  },
  vignette: { exposure: 0.64 },
};

export const sky: SkySettings = {
  azimuth: -60,
  spread: 1.8,
  glow: [
    [0, '#f2b48c', 1.25],
    [1.5, '#efb394', 1.1],
    [4, '#d9aaa0', 0.85],
    [8, '#a79db2', 0.72],
    [15, '#7389b4', 0.62],
    [28, '#456ba3', 0.5],
    [55, '#29508a', 0.42],
    [90, '#1e3f73', 0.38],
  ],
  away: [
    [0, '#7f8db0', 0.62],
    [4, '#7689b2', 0.6],
    [12, '#5c7bb0', 0.55],
    [28, '#3f659e', 0.46],
    [55, '#284d86', 0.4],
    [90, '#1e3f73', 0.38],
  ],
};
/** Light of the two long banks of cloud that are the car's softboxes. */
export const softbox = 3.2;

/** The roof that the car stands on, in metres from its middle. */
export const deck = {
  halfLength: 34,
  halfWidth: 19,
  parapet: 0.95,
  coping: 0.4,
  slab: { length: 2.4, width: 1.2, albedo: 0.115 },
  parapetAlbedo: 0.2,
};
/** The line of light under the coping. */
export const lightLine = { color: { r: 1, g: 0.66, b: 0.36 }, gain: 8, below: 0.16 };

export const skyline = {
  /** Height of the roof above the streets. */
  above: 62,
  cell: 46,
  storey: 3.5,
  /** How far out of focus it is, in degrees. */
  blur: 0.26,
  /** Elevations that it is drawn between. */
  top: 22,
  bottom: -18.08,
  lamps: [
    { r: 1, g: 0.6, b: 0.28 },
    { r: 1, g: 0.72, b: 0.44 },
    { r: 1, g: 0.86, b: 0.68 },
    { r: 0.82, g: 0.92, b: 1 },
  ],
};

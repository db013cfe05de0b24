import type { GradeSettings, SurroundingSettings } from '../createSurrounding';
import { openLand } from '../meshes/openLand';
import type { SkySettings } from '../scenery/GradientSky';

export const settings: SurroundingSettings = {
  eye: openLand.eye,
  exposure: 1,
  knee: 0.55,
  floorReflection: 0.28,
};

export const grade: GradeSettings = {
  tone: {
    contrast: 1.16,
    pivot: 0.42,
    saturation: 1.04,
    shadow: [-0.012, 0, 0.018],
    light: [0.018, 0.004, -0.014],
  },
  vignette: { exposure: 0.62, saturation: 0.96 },
};

export const sky: SkySettings = {
  azimuth: -70,
  spread: 2.2,
  glow: [
    [0, '#ffb27c', 2.6],
    [1.2, '#ffbd8c', 2.3],
    [3, '#fbc6a2', 1.5],
    [6, '#e3bfae', 1.05],
    [10, '#b9adb6', 0.85],
    [17, '#8c9ab5', 0.75],
    [30, '#6482a8', 0.65],
    [55, '#466690', 0.6],
    [90, '#34527c', 0.55],
  ],
  away: [
    [0, '#8793ab', 0.75],
    [2.5, '#9a9cb0', 0.75],
    [7, '#98a0b6', 0.72],
    [14, '#7f92b2', 0.7],
    [30, '#5c7aa4', 0.62],
    [55, '#42628d', 0.6],
    [90, '#34527c', 0.55],
  ],
};

/** Long streets of cloud, parallel to the runway. The two nearest are the car's softboxes. */
export const clouds = {
  /** From one street to the next, in heights of the cloud layer. */
  spacing: 1.75,
  lit: { color: '#ffd6b6', gain: 2 },
  cool: { color: '#868ea6', gain: 0.8 },
  softbox: 4.2,
  softboxTint: { r: 1, g: 0.9, b: 0.8 },
  /** The softboxes end before they come down into the picture: heights on the unit sphere. */
  softboxFade: { from: 0.44, to: 0.66 },
};

/** From the farthest to the nearest; elevations in degrees. `air` is how much haze lies before them. */
export const hills = [
  { base: 0.55, swing: 0.95, frequency: 5, air: 0.72 },
  { base: 0.3, swing: 0.7, frequency: 9, air: 0.5 },
  { base: 0.14, swing: 0.42, frequency: 23, air: 0.26 },
];
export const hillColor = { r: 0.02, g: 0.026, b: 0.04 };

/** Metres; `albedo`, `grass` and `paint` are shares of light thrown back. */
export const ground = {
  albedo: 0.03,
  lanes: { width: 5.2, shift: 2.6 },
  jointEvery: 26,
  jointHalf: 0.011,
  edge: 44,
  grass: 0.024,
  paint: 0.26,
  dashes: { z: -7.8, half: 0.11, length: 9, every: 18, shift: 7 },
  lines: { z: [-20.8, 18.2], half: 0.15 },
  lamps: { z: [-23.5, 21], every: 30, shift: 11, radius: 0.1, light: { r: 60, g: 47, b: 31 } },
};

/** Photographers kneel: the ground's sheen is worked out for their eye, beyond the car. */
export const photographer = { height: 1.25, distance: 5.5 };

import type { GradeSettings, SurroundingSettings } from '../createSurrounding';
import { openLand } from '../meshes/openLand';
import type { SkySettings } from '../scenery/GradientSky';

export const settings: SurroundingSettings = {
  eye: openLand.eye,
  exposure: 1,
  knee: 0.55,
  paintGain: 1.06,
  glare: [
    [1.5, 0.04],
    [6, 0.03],
    [22, 0.02],
  ],
};

export const grade: GradeSettings = {
  tone: {
    contrast: 1.12,
    pivot: 0.5,
    saturation: 1.03,
    shadow: [0.002, 0, 0.006],
    light: [0.008, 0.002, -0.004],
  },
  vignette: { exposure: 0.72 },
};

/** Low and veiled, so that nobody misses the car's cast shadow. Degrees. */
export const sun = { azimuth: -142, elevation: 5.5, light: { r: 1.9, g: 1.12, b: 0.6 } };

export const sky: SkySettings = {
  azimuth: sun.azimuth,
  spread: 1.5,
  glow: [
    [0, '#ffcfa2', 1.5],
    [3, '#ffd3ac', 1.4],
    [8, '#f8cfb6', 1.1],
    [16, '#dcc3bd', 0.9],
    [30, '#9fb0c4', 0.76],
    [55, '#688fb6', 0.64],
    [90, '#4a78a6', 0.56],
  ],
  away: [
    [0, '#d3ab9e', 0.8],
    [4, '#d2b3ab', 0.78],
    [10, '#b7b1ba', 0.74],
    [20, '#90a8c2', 0.7],
    [38, '#6b94bb', 0.64],
    [60, '#537fac', 0.58],
    [90, '#4a78a6', 0.56],
  ],
};
/** Light of the two long banks of haze that are the car's softboxes. */
export const softbox = 2.6;

/** Heights in metres. No dune stands nearer than `clearFrom`, and none is whole before `clearTo`. */
export const dunes = {
  clearFrom: 175,
  clearTo: 900,
  crest: 62,
  ripple: 9,
  swell: 46,
  albedo: { r: 0.5, g: 0.335, b: 0.205 },
};
/** The dry lake between them. */
export const lakeAlbedo = { r: 0.4, g: 0.322, b: 0.252 };

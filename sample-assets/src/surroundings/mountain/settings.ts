/*
 * Holds the numbers that the mountain's sky, range and place share. One sun feeds them, so the
 * sky's glow and the sunlight come from the same side.
 */
import type { GradeSettings, SurroundingSettings } from '../createSurrounding';
import { openLand } from '../meshes/openLand';
import type { SkySettings } from '../scenery/GradientSky';

/**
 * The eye is shared with the meshes of open land, whose places in the picture depend on it.
 */
export const settings: SurroundingSettings = {
  eye: openLand.eye,
  exposure: 1,
  knee: 0.55,
  paintGain: 1.05,
};

export const grade: GradeSettings = {
  tone: {
    contrast: 1.1,
    pivot: 0.46,
    saturation: 1.03,
    shadow: [-0.006, 0, 0.012],
    light: [0.01, 0.003, -0.006],
  },
  vignette: { exposure: 0.7 },
};

/** Degrees. */
export const sun = { azimuth: 150, elevation: 24, light: { r: 1.75, g: 1.5, b: 1.2 } };

/**
 * Both lists end in the same row at 90, so the two sides of the sky meet overhead.
 */
export const sky: SkySettings = {
  azimuth: sun.azimuth,
  spread: 1.3,
  glow: [
    [0, '#dfe6ea', 1.05],
    [5, '#cbdbe6', 0.95],
    [15, '#9fbfdb', 0.82],
    [35, '#6495c4', 0.7],
    [90, '#3a6aa3', 0.62],
  ],
  away: [
    [0, '#bfcedb', 0.85],
    [6, '#a6c0d8', 0.8],
    [20, '#7aa4cc', 0.72],
    [45, '#4d80b5', 0.66],
    [90, '#3a6aa3', 0.62],
  ],
};
export const softbox = 2.4;

/** Metres. The plateau lies free of rock up to `clearFrom`. */
export const range = { clearFrom: 240, clearTo: 2300, peaks: 980, highest: 1100, snowFrom: 230, snowTo: 380 };

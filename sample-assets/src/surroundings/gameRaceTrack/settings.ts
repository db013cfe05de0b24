import type { GradeSettings, SurroundingSettings } from '../createSurrounding';
import type { SkySettings } from '../scenery/GradientSky';

export const settings: SurroundingSettings = { eye: 3.2, exposure: 1, knee: 0.55, paintGain: 1.3 };

export const grade: GradeSettings = {
  tone: {
    contrast: 1.16,
    pivot: 0.34,
    saturation: 1.05,
    shadow: [-0.01, 0, 0.018],
    light: [0.01, 0.003, -0.01],
  },
  vignette: { exposure: 0.62 },
};

export const sky: SkySettings = {
  azimuth: 180,
  spread: 2,
  glow: [
    [0, '#f59a5c', 1.3],
    [1.5, '#f2a06c', 1.1],
    [4, '#d9917a', 0.75],
    [8, '#9d7f92', 0.55],
    [15, '#5c6a99', 0.45],
    [30, '#2c4a80', 0.34],
    [60, '#183263', 0.28],
    [90, '#122854', 0.26],
  ],
  away: [
    [0, '#4a5d86', 0.5],
    [5, '#465b88', 0.48],
    [14, '#34507f', 0.42],
    [30, '#244172', 0.34],
    [60, '#17305f', 0.28],
    [90, '#122854', 0.26],
  ],
};

/** Metres. The cars run from x = 0 towards -x. */
export const track = {
  /** Where the race puts the cars' wheels. */
  height: 0.1,
  lanes: [0, -5.4] as [number, number],
  walls: { left: 5.4, right: -10.8, height: 0.9 },
  from: 80,
  to: -1700,
  /** What the picture's strip of road holds, across. */
  strip: { left: 15, right: -21 },
  /**
   * The road repeats after so many metres. At flat angles a screen chooses its texels by the longer side of what a pixel
   * covers: texels that are long along the track keep the lines crisp to the horizon.
   */
  period: 320,
};
/** Half a mile. */
export const finish = -804.67;
/** Where the brake test wants the cars to stop. */
export const target = finish - 500;

export const masts = {
  every: 40,
  z: [9.5, -15],
  height: 13,
  light: { r: 1, g: 0.96, b: 0.88 },
  power: 520,
};

/*
 * Holds the numbers for the merchandise pictures and their light. `backdrops` is painted into flat
 * pictures, while `studio` is traced for the one look they share, so a new wall colour leaves the
 * car's reflections as they are. A backdrop's position in the list gives its file name its number:
 * inserting one in the middle renames those after it.
 */
import type { GradeSettings, SurroundingSettings } from '../createSurrounding';

export const settings: SurroundingSettings = { eye: 1.6, exposure: 1, knee: 0.6, paintGain: 0.88 };

export const grade: GradeSettings = {
  tone: { contrast: 1.08, pivot: 0.45, saturation: 1 },
  vignette: { exposure: 0.86 },
};

/** Metres. All backdrops share one photographer's studio: a box of light overhead, and one on each side. */
export const studio = {
  radius: 11,
  top: { y: 4.6, halfLength: 4.2, halfWidth: 1.5, light: 5.2 },
  sides: { from: 1.7, to: 3.6, z: 5.2, halfLength: 3.6, light: 3.4 },
  wall: 0.26,
  floor: 0.16,
};

/**
 * In the middle of the wall, light is scaled by 0.5 + 1.1 * `glow`: 0.3 makes 0.83, 0.9 makes
 * 1.49.
 */
export interface Backdrop {
  wall: string;
  floor: string;
  /** Light behind the car. */
  glow: number;
  /**
   * Without one the wall stays plain, with a factor of 1.
   */
  shape?: 'arc' | 'split' | 'beam';
}

/** The merchandise backdrops, from the first to the last. */
export const backdrops: Backdrop[] = [
  { wall: '#8d9196', floor: '#b3b6ba', glow: 0.9 },
  { wall: '#23262b', floor: '#4a4e55', glow: 0.6 },
  { wall: '#c9c5be', floor: '#dedad3', glow: 0.45 },
  { wall: '#7c1f1c', floor: '#a8403a', glow: 0.55 },
  { wall: '#1d3a5c', floor: '#4a6d94', glow: 0.6 },
  { wall: '#b9793c', floor: '#d9a468', glow: 0.5 },
  { wall: '#3d4a3c', floor: '#71806c', glow: 0.6 },
  { wall: '#d8dde2', floor: '#eceff1', glow: 0.3 },
  { wall: '#2b2630', floor: '#5b5162', glow: 0.75, shape: 'arc' },
  { wall: '#8a8f96', floor: '#aeb2b7', glow: 0.55, shape: 'split' },
  { wall: '#141a22', floor: '#39434f', glow: 0.95, shape: 'beam' },
  { wall: '#a33a25', floor: '#c8654a', glow: 0.5, shape: 'arc' },
  { wall: '#48606b', floor: '#7f98a2', glow: 0.55, shape: 'split' },
  { wall: '#0f1012', floor: '#2c2e33', glow: 0.85, shape: 'beam' },
];

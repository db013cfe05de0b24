import type { Light } from '../light/Light';
import { DEGREE, smooth } from '../math';
import { hash } from '../noise';

/** Stars are sought in cells of this many degrees. */
const CELL = 1.1;

/** Strews stars over a sky, brighter ones more rarely. Angles in degrees. */
export function addStars(azimuth: number, elevation: number, gain: number, light: Light): void {
  if (gain <= 0) return;
  const row = Math.floor(elevation / CELL);
  // Fewer cells go round, the higher they lie.
  const columns = Math.max(1, Math.round((360 * Math.cos((row + 0.5) * CELL * DEGREE)) / CELL));
  const width = 360 / columns;
  const column = Math.floor((azimuth + 180) / width);
  if (hash(column, row, 1) > 0.6) return;
  const across = azimuth + 180 - (column + 0.2 + 0.6 * hash(column, row, 2)) * width;
  const up = elevation - (row + 0.2 + 0.6 * hash(column, row, 3)) * CELL;
  const brightness = 0.15 + 5 * hash(column, row, 4) ** 9;
  const distance = Math.hypot(across * Math.cos(elevation * DEGREE), up);
  const warmth = hash(column, row, 5);
  const shine = gain * brightness * smooth(0.06 + 0.02 * brightness, 0, distance);
  light.set(
    light.r + shine * (0.75 + 0.35 * warmth),
    light.g + shine * 0.9,
    light.b + shine * (1.15 - 0.35 * warmth),
  );
}

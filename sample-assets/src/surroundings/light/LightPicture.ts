import { clamp } from '../../geometry/vector';
import { DEGREE } from '../math';
import type { Light } from './Light';

/** Rows of light from the top, three numbers a pixel; in shared memory when threads fill it together. */
export interface LightPicture {
  width: number;
  height: number;
  data: Float32Array;
}

/** What the eye sees all round between two elevations in degrees. The left edge lies towards -x, the middle towards +x. */
export interface Panorama extends LightPicture {
  top: number;
  bottom: number;
}

/** Reads a picture between its pixels; columns go on past its edges. */
export function readPicture(
  { width, height, data }: LightPicture,
  column: number,
  row: number,
  light: Light,
): void {
  const y = clamp(row, 0, height - 1.001);
  const top = Math.floor(y);
  const left = Math.floor(column);
  const down = y - top;
  const right = column - left;
  const a = (top * width + (left % width)) * 3;
  const b = (top * width + ((left + 1) % width)) * 3;
  const c = a + width * 3;
  const d = b + width * 3;
  const weightA = (1 - right) * (1 - down);
  const weightB = right * (1 - down);
  const weightC = (1 - right) * down;
  const weightD = right * down;
  light.r = data[a]! * weightA + data[b]! * weightB + data[c]! * weightC + data[d]! * weightD;
  light.g = data[a + 1]! * weightA + data[b + 1]! * weightB + data[c + 1]! * weightC + data[d + 1]! * weightD;
  light.b = data[a + 2]! * weightA + data[b + 2]! * weightB + data[c + 2]! * weightC + data[d + 2]! * weightD;
}

/** The light that a panorama holds for a direction. */
export function readPanorama(panorama: Panorama, x: number, y: number, z: number, light: Light): void {
  const { width, height, top, bottom } = panorama;
  const elevation = Math.asin(clamp(y, -1, 1)) / DEGREE;
  const column = (Math.atan2(z, x) / (2 * Math.PI) + 1.5) * width - 0.5;
  readPicture(panorama, column, ((top - elevation) / (top - bottom)) * height - 0.5, light);
}

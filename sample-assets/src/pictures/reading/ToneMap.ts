/*
 * Loads a colour table from a picture of tiles and grades colours with it. The constructor
 * reorders the tiles into one flat list, and apply mixes the eight entries around a colour, so
 * that 64 steps a channel leave no visible jumps.
 */
import { decode } from 'fast-png';
import { clamp } from '../../geometry/vector';
import type { Color } from './Color';

/** Steps of each channel, and tiles in a row of the picture. */
const STEPS = 64;
const TILES = 8;

/** Grades colours by a table of all of them. */
export class ToneMap {
  /** Red runs fastest, then green, then blue. */
  private readonly table = new Float32Array(STEPS ** 3 * 3);

  constructor(file: Buffer) {
    const { data, channels, width } = decode(file);
    let to = 0;
    for (let blue = 0; blue < STEPS; blue++)
      for (let green = 0; green < STEPS; green++)
        for (let red = 0; red < STEPS; red++) {
          // Each tile is one step of blue, with red across and green down. Blue 10, green 5 and
          // red 7 lie in tile row 1, tile column 2: row 69, column 135.
          const row = Math.floor(blue / TILES) * STEPS + green;
          const from = (row * width + (blue % TILES) * STEPS + red) * channels;
          for (let c = 0; c < 3; c++) this.table[to++] = data[from + c]! / 255;
        }
  }

  apply(from: Color, color: Color): void {
    // Stopping short of 1 keeps the lower step at 62, so that its neighbour 63 is still in the
    // table. `from` is read in full before `color` is written.
    const red = clamp(from[0], 0, 0.99999) * (STEPS - 1);
    const green = clamp(from[1], 0, 0.99999) * (STEPS - 1);
    const blue = clamp(from[2], 0, 0.99999) * (STEPS - 1);
    const r = red - Math.floor(red);
    const g = green - Math.floor(green);
    const b = blue - Math.floor(blue);
    const nextGreen = STEPS * 3;
    const nextBlue = STEPS * nextGreen;
    const { table } = this;
    let at = Math.floor(blue) * nextBlue + Math.floor(green) * nextGreen + Math.floor(red) * 3;
    for (let c = 0; c < 3; c++, at++) {
      const low =
        (table[at]! * (1 - r) + table[at + 3]! * r) * (1 - g) +
        (table[at + nextGreen]! * (1 - r) + table[at + nextGreen + 3]! * r) * g;
      const above = at + nextBlue;
      const high =
        (table[above]! * (1 - r) + table[above + 3]! * r) * (1 - g) +
        (table[above + nextGreen]! * (1 - r) + table[above + nextGreen + 3]! * r) * g;
      color[c] = low * (1 - b) + high * b;
    }
  }
}

import { hash } from '../noise';
import { type RowTask, runRows, sharedBytes } from '../parallel/runRows';
import { DISPLAY_GAMMA } from './gamma';
import type { Light } from './Light';
import type { LightPicture } from './LightPicture';

/** How light becomes a picture, as on film. */
export interface Film {
  exposure: number;
  /** Up to here values stay as they are; above, they bend towards white. */
  knee: number;
}

/** Most of the bend follows the brightest channel, so bright warm light stays warm; the rest lets it bleach. */
const HUE_KEPT = 0.65;
const TABLE_STEPS = 4096;
const TABLE_END = 12;

const bend = (value: number, knee: number) =>
  value <= knee ? value : knee + (1 - knee) * (1 - Math.exp(-(value - knee) / (1 - knee)));

/** Turns light into shown values from 0 to 1. */
export function develop(light: Light, { exposure, knee }: Film): Light {
  light.scale(exposure);
  const brightest = Math.max(light.brightest, 1e-9);
  const gain = (HUE_KEPT * bend(brightest, knee)) / brightest;
  const show = (value: number) => (value * gain + (1 - HUE_KEPT) * bend(value, knee)) ** (1 / DISPLAY_GAMMA);
  return light.set(show(light.r), show(light.g), show(light.b));
}

/** A function by table, with finer steps near 0. */
function tabulate(calculate: (value: number) => number, end: number): (value: number) => number {
  const table = Float32Array.from({ length: TABLE_STEPS + 2 }, (_, i) =>
    calculate((i / TABLE_STEPS) ** 2 * end),
  );
  return (value) => {
    const place = Math.sqrt(Math.min(1, value / end)) * TABLE_STEPS;
    const at = Math.floor(place);
    return table[at]! + (table[at + 1]! - table[at]!) * (place - at);
  };
}

interface DevelopInput extends Film {
  light: Float32Array;
  width: number;
  pixels: Uint8ClampedArray;
}

export const developRows: RowTask<DevelopInput> = {
  module: import.meta.url,
  prepare({ light, width, pixels, exposure, knee }) {
    const bent = tabulate((value) => bend(value, knee), TABLE_END);
    const shown = tabulate((value) => value ** (1 / DISPLAY_GAMMA) * 255, 1);
    return (row) => {
      for (let column = 0; column < width; column++) {
        const from = (row * width + column) * 3;
        const to = (row * width + column) * 4;
        // Hides the steps of 8 bits in smooth skies.
        const grain = hash(column, row, 3) + hash(column, row, 7) - 1;
        const r = Math.max(0, light[from]! * exposure);
        const g = Math.max(0, light[from + 1]! * exposure);
        const b = Math.max(0, light[from + 2]! * exposure);
        const brightest = Math.max(r, g, b, 1e-9);
        const gain = (HUE_KEPT * bent(brightest)) / brightest;
        pixels[to] = shown(r * gain + (1 - HUE_KEPT) * bent(r)) + grain;
        pixels[to + 1] = shown(g * gain + (1 - HUE_KEPT) * bent(g)) + grain;
        pixels[to + 2] = shown(b * gain + (1 - HUE_KEPT) * bent(b)) + grain;
        pixels[to + 3] = 255;
      }
    };
  },
};

/** A whole picture at once, with four channels. */
export async function developPicture({ width, height, data: light }: LightPicture, film: Film) {
  const pixels = sharedBytes(width * height * 4);
  await runRows(developRows, { ...film, light, width, pixels }, height);
  return { width, height, data: pixels };
}

/*
 * Paints the wall and floor behind the car as one flat picture. `drawBackdrop` reserves the bytes
 * and hands them to `runRows` with the row task; `prepare` turns the two colours into light once
 * and returns the function that fills a row. A row writes just its own stretch of `pixels`, so
 * rows need no order among themselves.
 */
import type { Pixels } from '../../shared/png';
import { DISPLAY_GAMMA } from '../light/gamma';
import { Light } from '../light/Light';
import { mix, smooth } from '../math';
import { hash } from '../noise';
import { type RowTask, runRows, sharedBytes } from '../parallel/runRows';
import type { Backdrop } from './settings';

/** One texel a pixel of the usual picture, as the app reads the nearest texel. */
const WIDTH = 2100;
/**
 * Width to height is 7 to 6, as in the 14 by 12 of the records in `kind.ts`; a change to one needs
 * the other.
 */
const HEIGHT = 1800;
/** Where wall and floor meet, from the top. */
const HORIZON = 0.56;
/** Hides the steps of 8 bits. */
const GRAIN = 1.5;

interface BackdropInput {
  backdrop: Backdrop;
  pixels: Uint8ClampedArray;
}

const show = (value: number) => 255 * Math.min(1, value) ** (1 / DISPLAY_GAMMA);
const bell = (x: number, y: number) => Math.exp(-(x * x + y * y));

/** How a backdrop's shape lights the wall; `x` runs from the middle, `y` from the top, in heights of the picture. */
function shapeLight(shape: Backdrop['shape'], x: number, y: number): number {
  switch (shape) {
    case 'arc':
      // A disc of radius 0.44 around y = 0.6, 26% brighter inside; with its edges in falling order
      // `smooth` rises inwards.
      return 1 + 0.26 * smooth(0.004, -0.004, Math.hypot(x, y - 0.6) - 0.44);
    case 'split':
      return 1 - 0.2 * smooth(-0.002, 0.002, x * 0.94 + (y - 0.5) * 0.34 - 0.1);
    case 'beam':
      return 1 + 0.65 * bell((x * 0.86 + (y - 0.5) * 0.5 + 0.2) / 0.13, 0) * smooth(1, 0.2, y);
    default:
      return 1;
  }
}

export const backdropRows: RowTask<BackdropInput> = {
  module: import.meta.url,
  prepare({ backdrop: { wall, floor, glow, shape }, pixels }) {
    const wallLight = Light.fromShown(wall);
    const floorLight = Light.fromShown(floor);
    const light = new Light();
    return (row) => {
      const y = (row + 0.5) / HEIGHT;
      const isFloor = smooth(HORIZON - 0.1, HORIZON + 0.13, y);
      for (let column = 0; column < WIDTH; column++) {
        const x = (column + 0.5 - WIDTH / 2) / HEIGHT;
        const behindCar = 0.5 + glow * 1.1 * bell(x / 0.62, (y - 0.5) / 0.34);
        const underCar = 0.62 + 0.62 * bell(x / 0.75, (y - 0.74) / 0.2);
        const corners = 1 - 0.45 * smooth(0.45, 0.85, Math.hypot(x * 0.85, y - 0.55));
        // The shape fades to 1 as `isFloor` rises: it marks the wall, not the floor.
        const gain = mix(behindCar, underCar, isFloor) * corners * mix(shapeLight(shape, x, y), 1, isFloor);
        light.copy(wallLight).mix(floorLight, isFloor).scale(gain);
        // Two hashes less 1 lie between -1 and 1 and gather near 0. The same value goes to all
        // three colours, so it changes brightness, not hue.
        const grain = (hash(column, row, 3) + hash(column, row, 7) - 1) * GRAIN;
        const at = (row * WIDTH + column) * 4;
        pixels[at] = show(light.r) + grain;
        pixels[at + 1] = show(light.g) + grain;
        pixels[at + 2] = show(light.b) + grain;
        pixels[at + 3] = 255;
      }
    };
  },
};

export async function drawBackdrop(backdrop: Backdrop): Promise<Pixels> {
  const pixels = sharedBytes(WIDTH * HEIGHT * 4);
  await runRows(backdropRows, { backdrop, pixels }, HEIGHT);
  return { width: WIDTH, height: HEIGHT, data: pixels };
}

/*
 * Turns light gathered on a grid into the bytes of a finished picture. joinPlaces averages four
 * places into each pixel and at the same time collects the lamps' share in coarse cells, from
 * which addGlow lays a blurred halo back onto the picture. develop takes a grid of three channels,
 * tone-maps each pixel, leans towards the vignette table near the corners, applies the grade and
 * writes bytes. Light stays in floats until then, and what the glow lifts above 1 is cut by the
 * tone map.
 */
import { smoothStep } from '../../geometry/vector';
import type { Pixels } from '../../shared/png';
import { createRandom } from '../../shared/random';
import { type Color, mix } from '../reading/Color';
import type { Surrounding } from '../reading/Surrounding';
import type { Grade } from '../recipes';
import { blur, type Grid, sampleGrid } from './blur';
import { LAMP, type LightGrid } from './LightGrid';

/** Lamps are gathered in cells of so many pixels. */
const CELL = 4;

/** Makes pixels of the grid's places, and lets lamps glow. */
export function joinPlaces({ width: gridWidth, height: gridHeight, color, mark }: LightGrid): Grid {
  const width = gridWidth / 2;
  const height = gridHeight / 2;
  const picture: Grid = { width, height, channels: 3, data: new Float32Array(width * height * 3) };
  const lamps: Grid = {
    width: Math.ceil(width / CELL),
    height: Math.ceil(height / CELL),
    channels: 3,
    data: new Float32Array(),
  };
  lamps.data = new Float32Array(lamps.width * lamps.height * 3);
  for (let y = 0, to = 0; y < height; y++)
    for (let x = 0; x < width; x++, to += 3) {
      const cell = (Math.floor(y / CELL) * lamps.width + Math.floor(x / CELL)) * 3;
      for (const row of [2 * y, 2 * y + 1])
        for (const place of [row * gridWidth + 2 * x, row * gridWidth + 2 * x + 1])
          for (let c = 0; c < 3; c++) {
            // Light is cut at 1 before averaging, so that one very bright place cannot outshine
            // its neighbours: 8, 0, 0 and 0 give 0.25, not 2.
            const share = Math.min(1, color[place * 3 + c]!) / 4;
            picture.data[to + c]! += share;
            if (mark[place] === LAMP) lamps.data[cell + c]! += share / CELL ** 2;
          }
    }
  addGlow(picture, lamps);
  return picture;
}

function addGlow({ width, height, data }: Grid, lamps: Grid): void {
  // Radii count cells, not pixels: a height of 1200 gives 3 cells (12 pixels) here and 16 cells
  // (64 pixels) below. Under a height of 200 this radius falls below 0.5 and blur leaves the lamps
  // as they are.
  const near = blur(lamps, height / 400);
  const wide = blur(lamps, height / 75);
  const glow: Grid = { ...lamps, data: near.data.map((value, i) => 0.55 * value + 1.6 * wide.data[i]!) };
  const found = [0, 0, 0];
  for (let y = 0, at = 0; y < height; y++)
    for (let x = 0; x < width; x++) {
      // Turns a pixel's middle into cell places: pixel 5 lies at 5.5 / 4 - 0.5 = 0.875, between
      // cells 0 and 1. Pixel 0 gives -0.375, which sampleGrid clamps to 0.
      sampleGrid(glow, (x + 0.5) / CELL - 0.5, (y + 0.5) / CELL - 0.5, found);
      // Values are those shown: light upon light counts less.
      for (let c = 0; c < 3; c++, at++) data[at]! += found[c]! * (1 - 0.6 * Math.min(1, data[at]!));
    }
}

/** Grades a picture as the app does, darker towards its corners, and calms it where texts are to lie. */
export function develop(
  { width, height, data }: Grid,
  { toneMap, vignette }: Surrounding,
  { dark = 0, grey = 0, shades = [] }: Grade = {},
): Pixels {
  const pixels = new Uint8ClampedArray(width * height * 3);
  const random = createRandom(1);
  const light: Color = [0, 0, 0];
  const color: Color = [0, 0, 0];
  const corner: Color = [0, 0, 0];
  for (let y = 0, at = 0; y < height; y++)
    for (let x = 0; x < width; x++, at += 3) {
      const across = (x + 0.5) / width;
      const down = (y + 0.5) / height;
      for (let c = 0; c < 3; c++) light[c] = data[at + c]!;
      toneMap.apply(light, color);
      // Distances are shares of width and height, so the bright middle is an oval in a wide
      // picture. The value passed on is 1 at 0.3 from the centre and about 0.19 in the very
      // corner.
      const middle = smoothStep((0.8 - Math.hypot(across - 0.5, down - 0.5)) / 0.5);
      if (middle < 1) {
        vignette.apply(light, corner);
        for (let c = 0; c < 3; c++) color[c] = mix(corner[c]!, color[c]!, middle);
      }
      let brightness = 1 - dark;
      for (const [left, top, halfWidth, halfHeight, strength] of shades) {
        const distance = Math.hypot((across - left) / halfWidth, (down - top) / halfHeight);
        if (distance < 1) brightness *= 1 - strength * smoothStep(1 - distance);
      }
      const even = 0.3 * color[0] + 0.59 * color[1] + 0.11 * color[2];
      // Half a step of noise keeps skies free of rings.
      const noise = random() - 0.5;
      // The clamped array rounds and limits what it is given, so noise below 0 or above 255 cannot
      // wrap round.
      for (let c = 0; c < 3; c++) pixels[at + c] = mix(color[c]!, even, grey) * brightness * 255 + noise;
    }
  return { width, height, data: pixels };
}

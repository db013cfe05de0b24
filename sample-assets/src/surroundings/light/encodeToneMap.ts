import { clamp } from '../../geometry/vector';
import { encodePng } from '../../shared/png';

type Color = [r: number, g: number, b: number];

/** How the finished picture is graded, in shown values. */
export interface Grade {
  exposure?: number;
  contrast?: number;
  /** The value that contrast leaves alone. */
  pivot?: number;
  saturation?: number;
  /** What is added to dark and to light colours. */
  shadow?: Color;
  light?: Color;
}

const TILE = 64;
const TILES = 8;
const SIZE = TILE * TILES;

function grade(color: Color, settings: Grade): Color {
  const { exposure = 1, contrast = 1, pivot = 0.38, saturation = 1 } = settings;
  const { shadow = [0, 0, 0], light = [0, 0, 0] } = settings;
  const [r, g, b] = color.map((value) => value * exposure) as Color;
  const grey = 0.3 * r + 0.59 * g + 0.11 * b;
  const brightness = clamp(grey);
  const shadowShare = (1 - brightness) ** 2 * Math.min(1, brightness * 12);
  const lightShare = brightness ** 2 * (1 - brightness) * 2.5;
  return [r, g, b].map((value, c) => {
    const colored = clamp(grey + (value - grey) * saturation);
    // Two power curves that meet at the pivot with one slope: black and white stay where they are.
    const contrasted =
      colored < pivot
        ? pivot * (colored / pivot) ** contrast
        : 1 - (1 - pivot) * ((1 - colored) / (1 - pivot)) ** contrast;
    return clamp(contrasted + shadow[c]! * shadowShare + light[c]! * lightShare);
  }) as Color;
}

/** A table of all colours: blue picks one of 8 x 8 tiles, red runs to the right in it and green down. */
export function encodeToneMap(settings: Grade = {}): Uint8Array {
  const data = new Uint8Array(SIZE * SIZE * 3);
  for (let y = 0; y < SIZE; y++)
    for (let x = 0; x < SIZE; x++) {
      const blue = (TILES * Math.floor(y / TILE) + Math.floor(x / TILE)) / (TILES * TILES - 1);
      const graded = grade([(x % TILE) / (TILE - 1), (y % TILE) / (TILE - 1), blue], settings);
      data.set(
        graded.map((value) => Math.round(value * 255)),
        (y * SIZE + x) * 3,
      );
    }
  return encodePng({ width: SIZE, height: SIZE, data });
}

/** `packed` is 0xRRGGBB. The place in the palette is the colour's index in the GIF. */
export type PaletteEntry = readonly [
  packed: number,
  weight: number,
  red: number,
  green: number,
  blue: number,
];

export const PALETTE_SIZE = 256;

export const createEntry = (weight: number, red: number, green: number, blue: number): PaletteEntry => [
  (red << 16) | (green << 8) | blue,
  weight,
  red,
  green,
  blue,
];

import type { AssetKind } from '../../AssetKind';
import { encodePng } from '../../shared/png';
import { createRandom } from '../../shared/random';

const SIZE = 256;
const MIDDLE = 128;

/** Octaves of noise: how many cells lie across the picture, and how much each one changes it. */
type Octaves = [cells: number, strength: number][];

/** What the ground is made of, seen from close by. Middle grey changes nothing. */
const grounds: Record<string, { octaves: Octaves; specks: number }> = {
  // Stones of a few millimetres in dark tar.
  asphalt: {
    octaves: [
      [6, 16],
      [48, 20],
      [110, 46],
    ],
    specks: 0.05,
  },
  // Soft ripples, and grains that only just show.
  sand: {
    octaves: [
      [4, 20],
      [16, 22],
      [128, 26],
    ],
    specks: 0.012,
  },
  // Trowelled clouds with pores.
  concrete: {
    octaves: [
      [4, 24],
      [11, 16],
      [90, 14],
    ],
    specks: 0.008,
  },
};

const grainFile = (name: string) => `environments/grain/${name}.png`;
const smooth = (t: number) => t * t * (3 - 2 * t);

/** Noise from -1 to 1 that goes on across the picture's edges. */
function tilingNoise(cells: number, random: () => number): (x: number, y: number) => number {
  const corners = Array.from({ length: cells * cells }, () => random() * 2 - 1);
  const corner = (x: number, y: number) => corners[(y % cells) * cells + (x % cells)]!;
  return (x, y) => {
    const column = Math.floor((x / SIZE) * cells);
    const row = Math.floor((y / SIZE) * cells);
    const u = smooth((x / SIZE) * cells - column);
    const v = smooth((y / SIZE) * cells - row);
    const top = corner(column, row) * (1 - u) + corner(column + 1, row) * u;
    const bottom = corner(column, row + 1) * (1 - u) + corner(column + 1, row + 1) * u;
    return top * (1 - v) + bottom * v;
  };
}

export const groundGrain: AssetKind = {
  name: 'surroundings-grain',
  stage: 'first',
  module: import.meta.url,
  files: () => Object.keys(grounds).map(grainFile),
  make(write) {
    for (const [name, { octaves, specks }] of Object.entries(grounds)) {
      const random = createRandom(7);
      const layers = octaves.map(([cells, strength]) => ({ noise: tilingNoise(cells, random), strength }));
      const data = new Uint8Array(SIZE * SIZE);
      for (let i = 0; i < data.length; i++) {
        let value = MIDDLE;
        for (const { noise, strength } of layers) value += strength * noise(i % SIZE, Math.floor(i / SIZE));
        if (random() < specks) value += (random() - 0.5) * 180;
        data[i] = Math.max(0, Math.min(255, value));
      }
      write(grainFile(name), encodePng({ width: SIZE, height: SIZE, data }));
    }
  },
};

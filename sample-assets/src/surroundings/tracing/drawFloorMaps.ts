/*
 * Draws two maps of the floor as seen from the height `eye`: how much it mirrors, and its bumps.
 * `drawFloorMaps` reserves both, and one pass over the rows fills them. `prepare` first builds the
 * place from its order; the row function then follows a texel's direction down to the ground and
 * asks for the gloss there. Above the horizon the gloss is 0 and the bumps are level.
 */
import { clamp } from '../../geometry/vector';
import type { Pixels } from '../../shared/png';
import { noise } from '../noise';
import { importNamed } from '../parallel/importNamed';
import { type RowTask, runRows, sharedBytes } from '../parallel/runRows';
import type { PlaceOrder, PlaceSource } from './Place';

interface FloorInput {
  place: PlaceOrder;
  eye: number;
  specular: Uint8ClampedArray;
  normals: Uint8ClampedArray;
}

const WIDTH = 2048;
const HEIGHT = 1024;
/** Bumps a metre, and how steep they are. More looks like marble. */
const BUMPS = [
  { frequency: 2, steepness: 0.05, seed: 2 },
  { frequency: 19, steepness: 0.1, seed: 4 },
];

/**
 * `shift` moves to another part of the noise, so that the tilts along the two axes, taken with 0
 * and 50, do not go together.
 */
const slope = (x: number, z: number, shift: number) =>
  BUMPS.reduce(
    (sum, { frequency, steepness, seed }) =>
      sum + steepness * noise(x * frequency + shift, z * frequency, seed),
    0,
  );

export const floorRows: RowTask<FloorInput> = {
  module: import.meta.url,
  async prepare({ place: { module, input }, eye, specular, normals }) {
    // A place holds functions, which cannot be sent to another thread, so it is made here from its
    // module and input.
    const place = (await importNamed<PlaceSource<unknown>>(module)).create(input);
    return (row) => {
      const elevation = (0.5 - (row + 0.5) / HEIGHT) * Math.PI;
      // Leaves out a thin strip below the horizon too: at 0.004 and an `eye` of 1.6 the floor is
      // already 400 metres off.
      const isFloor = Math.sin(elevation) < -0.004;
      const distance = -eye / Math.tan(elevation);
      for (let column = 0; column < WIDTH; column++) {
        const angle = ((column + 0.5) / WIDTH - 0.5) * 2 * Math.PI;
        const x = distance * Math.cos(angle);
        const z = distance * Math.sin(angle);
        const gloss = isFloor ? (place.getFloorGloss?.(x, z) ?? 0) : 0;
        const at = (row * WIDTH + column) * 4;
        specular.fill(255 * clamp(gloss), at, at + 3);
        normals[at] = 128 + (isFloor ? 127 * slope(x, z, 0) : 0);
        normals[at + 1] = 128 + (isFloor ? 127 * slope(x, z, 50) : 0);
        normals[at + 2] = 254;
      }
    };
  },
};

/** How strongly a floor mirrors, and its bumps, in the same layout as the panorama. */
export async function drawFloorMaps(
  place: PlaceOrder,
  eye: number,
): Promise<{ specular: Pixels; normals: Pixels }> {
  const specular = sharedBytes(WIDTH * HEIGHT * 4);
  const normals = sharedBytes(WIDTH * HEIGHT * 4);
  await runRows(floorRows, { place, eye, specular, normals }, HEIGHT);
  const size = { width: WIDTH, height: HEIGHT };
  return { specular: { ...size, data: specular }, normals: { ...size, data: normals } };
}

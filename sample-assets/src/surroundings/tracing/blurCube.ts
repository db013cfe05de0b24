import { type RowTask, runRows, sharedFloats } from '../parallel/runRows';
import { type CubeDirection, directionAt, type LightCube } from './cubeFaces';

interface BlurInput {
  source: LightCube;
  size: number;
  power: number;
  data: Float32Array;
}

const TABLE_STEPS = 2048;
/** Texels that share a list of what lies near them. */
const GROUP = 8;
/** Weights below this are left out. */
const LEAST_WEIGHT = 1e-3;

const dot = (a: CubeDirection, b: CubeDirection) => a.x * b.x + a.y * b.y + a.z * b.z;

/** Half as wide; texels count by how much of the sphere they cover. */
function halve({ size, data }: LightCube): LightCube {
  const half = size / 2;
  const smaller = { size: half, data: sharedFloats(6 * half * half * 3) };
  for (let row = 0; row < 6 * half; row++)
    for (let column = 0; column < half; column++) {
      const to = (row * half + column) * 3;
      let total = 0;
      for (let i = 0; i < 4; i++) {
        const [fromRow, fromColumn] = [2 * row + (i >> 1), 2 * column + (i & 1)];
        const from = (fromRow * size + fromColumn) * 3;
        const weight = directionAt(size, fromRow, fromColumn + 0.5, 0.5).length ** -3;
        total += weight;
        for (let c = 0; c < 3; c++) smaller.data[to + c]! += data[from + c]! * weight;
      }
      for (let c = 0; c < 3; c++) smaller.data[to + c]! /= total;
    }
  return smaller;
}

export const blurRows: RowTask<BlurInput> = {
  module: import.meta.url,
  prepare({ source, size, power, data }) {
    const texels = Array.from({ length: 6 * source.size ** 2 }, (_, i) =>
      directionAt(source.size, Math.floor(i / source.size), (i % source.size) + 0.5, 0.5),
    );
    const areas = Float32Array.from(texels, ({ length }) => length ** -3);
    const lobe = Float32Array.from({ length: TABLE_STEPS + 2 }, (_, i) => (i / TABLE_STEPS) ** power);
    const leastCosine = power > 1 ? LEAST_WEIGHT ** (1 / power) : 0;
    // A wide lobe gathers half the sphere; the members of a group lie a little apart.
    const nearCosine = power > 1 ? Math.cos(Math.min(1, Math.acos(leastCosine) + 14 / size)) : -0.2;
    const near = new Int32Array(texels.length);
    return (row) => {
      for (let first = 0; first < size; first += GROUP) {
        const middle = directionAt(size, row, first + GROUP / 2, 0.5);
        let count = 0;
        for (let i = 0; i < texels.length; i++) if (dot(middle, texels[i]!) > nearCosine) near[count++] = i;
        for (let column = first; column < first + GROUP; column++) {
          const direction = directionAt(size, row, column + 0.5, 0.5);
          let [r, g, b, total] = [0, 0, 0, 0];
          for (let k = 0; k < count; k++) {
            const i = near[k]!;
            const cosine = dot(direction, texels[i]!);
            if (cosine <= leastCosine) continue;
            const place = cosine * TABLE_STEPS;
            const at = Math.floor(place);
            const weight = (lobe[at]! + (lobe[at + 1]! - lobe[at]!) * (place - at)) * areas[i]!;
            total += weight;
            r += weight * source.data[i * 3]!;
            g += weight * source.data[i * 3 + 1]!;
            b += weight * source.data[i * 3 + 2]!;
          }
          const to = (row * size + column) * 3;
          data[to] = r / total;
          data[to + 1] = g / total;
          data[to + 2] = b / total;
        }
      }
    };
  },
};

/**
 * Spreads light as a surface does that is not quite a mirror: by the cosine to this power. With 1 it is the light that
 * a matte surface gathers.
 */
export async function blurCube(cube: LightCube, power: number): Promise<LightCube> {
  let source = cube;
  while (source.size > (power > 1 ? 32 : 16)) source = halve(source);
  const blurred = { size: cube.size, data: sharedFloats(cube.data.length) };
  await runRows(blurRows, { ...blurred, source, power }, 6 * cube.size);
  return blurred;
}

import { Light } from '../light/Light';
import { importNamed } from '../parallel/importNamed';
import { type RowTask, runRows, sharedFloats } from '../parallel/runRows';
import { directionAt, type LightCube } from './cubeFaces';
import type { PlaceOrder, PlaceSource, Ray } from './Place';

interface CubeInput extends LightCube {
  place: PlaceOrder;
}

/** In the middle of the car. */
const STANDPOINT = { x: 0.4, y: 0.6, z: 0 };
/**
 * Rays and their weights across a texel and half of both its neighbours. The app reads the nearest texel only, and an
 * edge looks clean there when it spreads over two.
 */
const TENT = [0.5, 1, 0.5];

/** The body keeps light off the ground beside it: what lies below darkens towards the sills. */
const shadeByBody = (x: number, y: number, z: number) =>
  y < 0 ? 0.12 + 0.88 * (1 - Math.exp((-0.79 * Math.hypot(x, z)) / -y)) : 1;

export const cubeRows: RowTask<CubeInput> = {
  module: import.meta.url,
  async prepare({ place: { module, input }, size, data }) {
    const place = (await importNamed<PlaceSource<unknown>>(module)).create(input);
    const ray: Ray = { ...STANDPOINT, dx: 0, dy: 0, dz: 0, texel: 1 / size };
    const light = new Light();
    const sum = new Light();
    return (row) => {
      for (let column = 0; column < size; column++) {
        sum.set(0, 0, 0);
        let total = 0;
        TENT.forEach((weightDown, down) => {
          TENT.forEach((weightAcross, across) => {
            const { x, y, z } = directionAt(size, row, column + across / 2, down / 2);
            Object.assign(ray, { dx: x, dy: y, dz: z });
            place.trace(ray, light);
            const weight = weightDown * weightAcross;
            total += weight;
            sum.add(light, weight * shadeByBody(x, y, z));
          });
        });
        const at = (row * size + column) * 3;
        data[at] = sum.r / total;
        data[at + 1] = sum.g / total;
        data[at + 2] = sum.b / total;
      }
    };
  },
};

/** What the car sees from its middle. */
export async function traceCube(place: PlaceOrder, size: number): Promise<LightCube> {
  const cube = { size, data: sharedFloats(6 * size * size * 3) };
  await runRows(cubeRows, { ...cube, place }, 6 * size);
  return cube;
}

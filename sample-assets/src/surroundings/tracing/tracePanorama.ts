/*
 * Traces a place into a picture of longitude by elevation, one row at a time. tracePanorama
 * allocates the floats and hands the rows to runRows; prepare imports the place by its module
 * name, builds it once and returns the function that draws one row. That function averages the
 * rays of each traced column, and fillBetween blends the columns skipped in between. A row writes
 * nothing outside its own stretch of the data, so rows can be drawn in any order.
 */
import { Light } from '../light/Light';
import type { Panorama } from '../light/LightPicture';
import { DEGREE, mix } from '../math';
import { importNamed } from '../parallel/importNamed';
import { type RowTask, runRows, sharedFloats } from '../parallel/runRows';
import type { PlaceOrder, PlaceSource, Ray } from './Place';

interface PanoramaInput extends Panorama {
  place: PlaceOrder;
  /** Height of the eye, which stands over the origin. */
  eye: number;
}

/** Places of a texel's rays within it. */
const ONE_RAY = [[0.5, 0.5]] as const;
/**
 * The first two lie far apart, near the top and the bottom of the texel, because they alone decide
 * whether the other two are traced.
 */
const FOUR_RAYS = [
  [0.375, 0.125],
  [0.625, 0.875],
  [0.875, 0.375],
  [0.125, 0.625],
] as const;
/** When the first two rays differ by less than this share, the others are spared. */
const VISIBLE_DIFFERENCE = 0.05;
const SOFT_SKY_FROM = 34;

/** Towards the poles columns crowd, and high skies are soft: there only every second or fourth column is traced. */
function columnStep(elevation: number, isDetailed: boolean): number {
  // The cosine is the row's circumference as a share of the horizon's. At 40 degrees it is 0.77,
  // yet a row without detail gets step 2, being above 34; at 80 degrees it is 0.17 and the step is
  // 4.
  const crowding = Math.cos(elevation * DEGREE);
  if (crowding > 0.55 && (elevation < SOFT_SKY_FROM || isDetailed)) return 1;
  return crowding > 0.28 ? 2 : 4;
}

function fillBetween(data: Float32Array, start: number, width: number, step: number): void {
  for (let column = 0; column < width; column++) {
    const beyond = column % step;
    if (!beyond) continue;
    const left = start + (column - beyond) * 3;
    // The modulo wraps the last gap round to column 0, which closes the seam; this lands on a
    // traced column when the width is a multiple of the step. With step 4, column 6 is an even
    // blend of columns 4 and 8.
    const right = start + ((column - beyond + step) % width) * 3;
    for (let c = 0; c < 3; c++)
      data[start + column * 3 + c] = mix(data[left + c]!, data[right + c]!, beyond / step);
  }
}

export const panoramaRows: RowTask<PanoramaInput> = {
  module: import.meta.url,
  async prepare({ place: { module, input }, eye, width, height, top, bottom, data }) {
    const place = (await importNamed<PlaceSource<unknown>>(module)).create(input);
    const elevationAt = (row: number) => top + ((bottom - top) * row) / height;
    const ray: Ray = { x: 0, y: eye, z: 0, dx: 0, dy: 0, dz: 0, texel: (2 * Math.PI) / width };
    const light = new Light();
    const sum = new Light();
    return (row) => {
      const elevation = elevationAt(row + 0.5);
      // A place that doesn't implement isDetailed counts as detailed everywhere.
      const isDetailed = place.isDetailed?.(elevation) ?? true;
      const step = columnStep(elevation, isDetailed);
      const start = row * width * 3;
      for (let column = 0; column < width; column += step) {
        sum.set(0, 0, 0);
        let count = 0;
        let first = 0;
        for (const [across, down] of isDetailed ? FOUR_RAYS : ONE_RAY) {
          const up = elevationAt(row + down) * DEGREE;
          const around = ((column + across) / width - 0.5) * 2 * Math.PI;
          ray.dx = Math.cos(up) * Math.cos(around);
          ray.dy = Math.sin(up);
          ray.dz = Math.cos(up) * Math.sin(around);
          place.trace(ray, light);
          sum.add(light);
          count++;
          const brightness = light.r + light.g + light.b;
          // Brightness 1 followed by 1.08 stops here, as 0.08 is less than 0.05 * 2.08; 1 followed
          // by 1.2 goes on. Two black rays go on as well, since 0 is not less than 0.
          if (count === 1) first = brightness;
          else if (count === 2 && Math.abs(brightness - first) < VISIBLE_DIFFERENCE * (brightness + first))
            break;
        }
        data[start + column * 3] = sum.r / count;
        data[start + column * 3 + 1] = sum.g / count;
        data[start + column * 3 + 2] = sum.b / count;
      }
      // Has to wait until the whole row is traced, because the last gap reads column 0 and each
      // other gap reads the column after it.
      if (step > 1) fillBetween(data, start, width, step);
    };
  },
};

export interface PanoramaFrame {
  eye: number;
  width: number;
  height: number;
  /** Elevations in degrees; the whole sphere without them. */
  top?: number;
  bottom?: number;
}

/** Draws what an eye sees all round. */
export async function tracePanorama(
  place: PlaceOrder,
  { eye, width, height, top = 90, bottom = -90 }: PanoramaFrame,
): Promise<Panorama> {
  const panorama = { width, height, top, bottom, data: sharedFloats(width * height * 3) };
  await runRows(panoramaRows, { ...panorama, place, eye }, height);
  return panorama;
}

/*
 * Marches rays over a square grid of city cells, each with at most one building, and paints the
 * first wall, roof or street met. `create` works out the heights once; `trace` then steps through
 * the cells in the order the ray crosses them, so the first hit is the nearest. `hitBuilding`
 * leaves its result in the shared `hit`, which has to be read before the next test overwrites it.
 * Air is mixed in last, by distance, and a ray that climbs clear shows the sky alone.
 */
import { clamp } from '../../geometry/vector';
import { Light } from '../light/Light';
import { fractalNoise, hash } from '../noise';
import { GradientSky } from '../scenery/GradientSky';
import type { PlaceSource, Ray } from '../tracing/Place';
import { createSky } from './createSky';
import { skyline, sky as skySettings } from './settings';

const { above, cell, storey } = skyline;
/** Cells from the middle to the edge of the city. */
const REACH = 116;
/**
 * Kept below the grid's half width, 116 times 46 = 5336, so that the march ends before the heights
 * run out.
 */
const FARTHEST = 5200;
const HIGHEST = 260;
/** Buildings above this height step back on their way up. */
const TALL = 78;
const STEP_BACK = 4.5;
const ROOF_ALBEDO = 0.14;

/** How much of a centre a place is, from 0 to 1. */
const centre = (x: number, z: number, wide: number, deep: number) =>
  Math.exp(-((x / wide) ** 2 + (z / deep) ** 2));

function getHeight(column: number, row: number, glowX: number, glowZ: number): number {
  const x = (column + 0.5) * cell;
  const z = (row + 0.5) * cell;
  const distance = Math.hypot(x, z);
  // Nothing stands within 95 metres, and up to 240 the cap of 44 keeps buildings below the roof at
  // 62.
  if (distance < 95) return 0;
  const downtown =
    centre(x - 620 * glowX - 250, z - 620 * glowZ, 420, 380) + 0.55 * centre(x + 900, z - 500, 420, 420);
  let height = 16 + 34 * hash(column, row, 5) + 14 * fractalNoise(x * 0.002, z * 0.002, 3, 3);
  // Where `downtown` is 1, about six in ten cells gain 50 to 212 metres; where it is 0, one in
  // twenty gains 10 to 42.
  if (hash(column, row, 9) < 0.05 + 0.55 * downtown)
    height += (40 + 130 * hash(column, row, 11) ** 1.5) * (0.25 + downtown);
  return distance < 240 ? Math.min(height, 44) : height;
}

/** Where a ray first meets the building of a cell. */
interface Hit {
  /** Infinity when it misses. */
  distance: number;
  side: 'roof' | 'x' | 'z';
  /** From the cell's edge to the wall. */
  inset: number;
}

/** Distance along one axis to the nearer or the farther wall of a block. */
const toNear = (direction: number, index: number, inset: number) =>
  (direction > 0 ? index * cell + inset : (index + 1) * cell - inset) / direction;
const toFar = (direction: number, index: number, inset: number) =>
  (direction > 0 ? (index + 1) * cell - inset : index * cell + inset) / direction;

function hitBlock(
  { dx, dy, dz }: Ray,
  column: number,
  row: number,
  inset: number,
  from: number,
  to: number,
  hit: Hit,
): void {
  // Distances are measured from the axis x = 0, z = 0, where the ray has to start. With dx 0.8,
  // column 2 and inset 8 the x walls are met at 100 / 0.8 = 125 and 130 / 0.8 = 162.5. The ray is
  // inside the block from the later entry to the earlier exit.
  const enterX = toNear(dx, column, inset);
  const enterZ = toNear(dz, row, inset);
  const enter = Math.max(enterX, enterZ);
  const exit = Math.min(toFar(dx, column, inset), toFar(dz, row, inset));
  if (enter >= exit || enter <= 0 || enter > hit.distance) return;
  // Below the top at entry means a wall. Above it at entry but below it at exit means that the ray
  // sinks through the roof, so `dy` is negative there and the division holds.
  const y = above + dy * enter;
  if (y < to && y >= from) {
    hit.distance = enter;
    hit.side = enterX > enterZ ? 'x' : 'z';
    hit.inset = inset;
  } else if (y >= to && above + dy * exit < to && (to - above) / dy < hit.distance) {
    hit.distance = (to - above) / dy;
    hit.side = 'roof';
  }
}

function hitBuilding(ray: Ray, column: number, row: number, height: number, hit: Hit): boolean {
  hit.distance = Infinity;
  const inset = 7 + 2 * hash(column, row, 21);
  const isTall = height > TALL;
  // A tower of 100 metres with a hash of 0.5 steps back at 67. Both parts are tested, and
  // `hitBlock` replaces a hit only with one that is no farther.
  const step = isTall ? height * (0.52 + 0.3 * hash(column, row, 61)) : height;
  hitBlock(ray, column, row, inset, 0, step, hit);
  if (isTall) hitBlock(ray, column, row, inset + STEP_BACK, step, height, hit);
  return hit.distance < Infinity;
}

/** The city as it is seen from the axis of the roof, far below and all round. */
export const skylinePlace: PlaceSource = {
  module: import.meta.url,
  create() {
    const look = createSky();
    const { glowX, glowZ } = new GradientSky(skySettings);
    const heights = new Float32Array(4 * REACH * REACH);
    for (let row = -REACH; row < REACH; row++)
      for (let column = -REACH; column < REACH; column++)
        heights[(row + REACH) * 2 * REACH + column + REACH] = getHeight(column, row, glowX, glowZ);
    const readHeight = (column: number, row: number) =>
      column < -REACH || row < -REACH || column >= REACH || row >= REACH
        ? 0
        : heights[(row + REACH) * 2 * REACH + column + REACH]!;

    const lamps = skyline.lamps.map(({ r, g, b }) => new Light(r, g, b));
    const afterglow = new Light(1, 0.6, 0.45);
    const streetGlow = new Light(1, 0.7, 0.45);
    const street = new Light(0.62, 0.34, 0.15);
    const airTint = new Light(0.5, 0.56, 0.66);
    const reflected = new Light();
    const hit: Hit = { distance: 0, side: 'roof', inset: 0 };

    const paintWall = ({ dx, dy, dz }: Ray, column: number, row: number, light: Light) => {
      const { distance, inset } = hit;
      const isX = hit.side === 'x';
      const y = above + dy * distance;
      const along = isX ? dz * distance - row * cell - inset : dx * distance - column * cell - inset;
      const hasSmallWindows = hash(column, row, 31) < 0.5;
      const windowWidth = hasSmallWindows ? 3 : 1.6;
      const floor = Math.floor(y / storey);
      const number = Math.floor(along / windowWidth);
      const inWindowX = Math.abs(along / windowWidth - number - 0.5) < (hasSmallWindows ? 0.28 : 0.44);
      const inWindowY = y / storey - floor;
      const isWindow = inWindowX && inWindowY > 0.28 && inWindowY < 0.82;

      const seed = (column * 131 + row * 17 + (isX ? 7 : 3)) | 0;
      const isFloorLit = hash(floor, seed, 5) < (hasSmallWindows ? 0.03 : 0.16);
      const chance = hash(number, floor + seed * 3, 9);
      const isLit = chance < (isFloorLit ? 0.8 : 0.05 + 0.3 * hash(column, row, 41) ** 2);
      if (isWindow && isLit) {
        // A lit floor hashes by floor alone, so its windows share one lamp. The power leans small
        // windows to the first, warmer lamps: 0.5 becomes 0.33 and picks lamp 1, against 0.57 and
        // lamp 2 for wide ones. The result must stay below 1, or the index leaves the four lamps.
        const kind = hash(isFloorLit ? floor : floor * 7 + number, seed, 13) ** (hasSmallWindows ? 1.6 : 0.8);
        light.copy(lamps[Math.floor(kind * 4)]!, (0.25 + 2.2 * hash(number, floor + seed, 17) ** 3) * 1.45);
        return;
      }
      // Walls mirror the sky behind the viewer: that keeps them blue before the warm horizon.
      look(-dx, 0.15 + 0.25 * hash(column, row, 8), -dz, reflected);
      const gloss = 0.12 + 0.2 * hash(column, row, 33);
      const facesGlow = Math.max(0, isX ? -Math.sign(dx) * glowX : -Math.sign(dz) * glowZ);
      light
        .copy(reflected, gloss * (isWindow ? 1.5 : 0.8))
        .add(afterglow, facesGlow * 0.05 * clamp(y / 60, 0.15, 1))
        .add(streetGlow, 0.03 * Math.exp(-y / 12));
    };

    return {
      trace(ray, light) {
        const { dx, dy, dz } = ray;
        let column = Math.floor(ray.x / cell);
        let row = Math.floor(ray.z / cell);
        const columnLength = cell / (Math.abs(dx) + 1e-9);
        const rowLength = cell / (Math.abs(dz) + 1e-9);
        // The start lies on a cell corner, so a ray heading to smaller x leaves column 0 at
        // distance 0, and one heading to larger x after a whole cell.
        let nextColumn = dx > 0 ? columnLength : 0;
        let nextRow = dz > 0 ? rowLength : 0;
        let distance = 0;
        for (let exit = 0; exit <= FARTHEST; ) {
          if (dy > 0 && above + dy * exit > HIGHEST) break;
          const height = readHeight(column, row);
          if (height > 0 && hitBuilding(ray, column, row, height, hit)) {
            distance = hit.distance;
            if (hit.side === 'roof') {
              look(dx, 0.6, dz, light);
              light.scale(ROOF_ALBEDO);
            } else paintWall(ray, column, row, light);
            break;
          }
          exit = Math.min(nextColumn, nextRow);
          if (nextColumn < nextRow) {
            column += Math.sign(dx);
            nextColumn += columnLength;
          } else {
            row += Math.sign(dz);
            nextRow += rowLength;
          }
          // The building of the cell just crossed has been ruled out, so the ground is met before
          // the next cell: with dy -0.1 it lies 620 metres along the ray.
          if (dy < 0 && above + dy * exit < 0) {
            distance = -above / dy;
            const x = Math.floor((dx * distance) / 9);
            const z = Math.floor((dz * distance) / 9);
            light.copy(street, 0.35 + 0.65 * hash(x, z, 3));
            break;
          }
        }
        // The distance is still 0 when nothing was hit. Rays that sink less than about 62 in 5200
        // reach no ground either; they take the horizon's colour and the haze of the farthest
        // distance.
        if (!distance) {
          look(dx, Math.max(dy, 0.002), dz, light);
          if (dy >= 0.002) return;
          distance = FARTHEST;
        }
        look(dx, 0.1, dz, reflected);
        // The first 60 metres are clear; at 1960 the air's share is 1 - 1/e, about 0.63.
        const air = 1 - Math.exp(-Math.max(0, distance - 60) / 1900);
        light.mix(reflected.multiply(airTint), air);
      },
    };
  },
};

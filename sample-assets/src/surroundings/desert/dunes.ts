import { clamp } from '../../geometry/vector';
import { Light } from '../light/Light';
import { smooth } from '../math';
import { fractalNoise } from '../noise';
import { createHeightMap, findLand, getSunlit, type HeightMap, readHeight } from '../scenery/HeightMap';
import type { PlaceSource } from '../tracing/Place';
import { createSky, towardsSun } from './createSky';
import { dunes, settings, sun } from './settings';

const HIGHEST = 175;
/** Slopes are measured over this many metres to each side. */
const REACH = 7;

/** Dunes rise slowly with the wind and fall steeply behind their crest. */
function getWave(place: number): number {
  const phase = place - Math.floor(place);
  return phase < 0.78 ? smooth(0, 1, phase / 0.78) ** 1.15 : 1 - smooth(0, 1, (phase - 0.78) / 0.22);
}

export const createDunes = (): HeightMap =>
  createHeightMap((x, z) => {
    const share = smooth(dunes.clearFrom, dunes.clearTo, Math.hypot(x, z));
    if (!share) return 0;
    const wide = fractalNoise(x / 900, z / 900, 4, 3);
    const bend = fractalNoise(x / 700 + 9, z / 700, 4, 7);
    const crest = getWave((x * 0.82 + z * 0.57) / 430 + wide * 1.5) * clamp(0.55 + 0.9 * bend, 0.05, 1.4);
    const ripple = getWave((x * 0.25 + z * 0.97) / 190 + bend * 1.3) * clamp(0.6 + wide, 0, 1.2);
    return share * (dunes.crest * crest + dunes.ripple * ripple + dunes.swell * share * clamp(wide + 0.25));
  });

/** The dunes round the dry lake, as they are seen from the eye. */
export const dunesPlace: PlaceSource<HeightMap> = {
  module: import.meta.url,
  create(map) {
    const look = createSky();
    const { eye } = settings;
    const [sunX, sunY, sunZ] = towardsSun;
    const zenith = new Light();
    look(0.1, 0.98, 0.1, zenith);
    const sunlight = new Light(sun.light.r, sun.light.g, sun.light.b);
    const sand = new Light(dunes.albedo.r, dunes.albedo.g, dunes.albedo.b);
    const white = new Light(1, 1, 1);
    const air = new Light();
    return {
      trace({ dx, dy, dz }, light) {
        const flat = Math.hypot(dx, dz);
        const distance = findLand(map, eye, dx / flat, dz / flat, dy / flat, HIGHEST);
        if (!distance) {
          look(dx, dy < 0 ? 0.004 : dy, dz, light);
          if (dy < 0) light.scale(0.75);
          return;
        }
        const x = (dx / flat) * distance;
        const z = (dz / flat) * distance;
        const slope = (stepX: number, stepZ: number) =>
          (readHeight(map, x + stepX, z + stepZ) - readHeight(map, x - stepX, z - stepZ)) / (2 * REACH);
        const ripples = 0.05 * fractalNoise(x * 0.05, z * 0.05, 4, 5);
        const slopeX = slope(REACH, 0) + ripples;
        const slopeZ = slope(0, REACH);
        const upright = 1 / Math.hypot(slopeX, 1, slopeZ);
        const facing = Math.max(0, (sunY - slopeX * sunX - slopeZ * sunZ) * upright);
        light
          .copy(sunlight, facing * getSunlit(map, x, z, towardsSun) * 1.5)
          .add(zenith, (0.45 + 0.55 * upright) * 1.9)
          .add(white, 0.05)
          .multiply(sand);
        look(dx, 0.012, dz, air);
        light.mix(air, 1 - Math.exp(-distance / 2600), 0.8);
      },
    };
  },
};

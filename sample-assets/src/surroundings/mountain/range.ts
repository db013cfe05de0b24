/*
 * Builds the height map of the far mountains and the place that traces it. The map serves
 * rangePlace twice: the tracer finds the land with it, and paint reads the height again to choose
 * between rock, meadow and snow.
 */
import type { Vec3 } from '../../geometry/vector';
import { Light } from '../light/Light';
import { DEGREE, smooth } from '../math';
import { fractalNoise, noise } from '../noise';
import { createLandTracer } from '../scenery/createLandTracer';
import { createHeightMap, type HeightMap, readHeight } from '../scenery/HeightMap';
import type { PlaceSource } from '../tracing/Place';
import { createSky } from './createSky';
import { range, settings, sun } from './settings';

const flat = Math.cos(sun.elevation * DEGREE);
export const towardsSun: Vec3 = [
  flat * Math.cos(sun.azimuth * DEGREE),
  Math.sin(sun.elevation * DEGREE),
  flat * Math.sin(sun.azimuth * DEGREE),
];

/** Sharp crests from 0 to 1: each layer is rough only where the one before it is high. */
function getCrests(x: number, z: number): number {
  let sum = 0;
  let total = 0;
  let weight = 1;
  let frequency = 1 / 1500;
  for (let layer = 0; layer < 7; layer++) {
    const crest = (1 - Math.abs(noise(x * frequency, z * frequency, 50 + layer))) ** 2;
    const share = 0.5 ** layer;
    sum += crest * weight * share;
    total += share;
    // Just the layer before counts, not the whole chain: a crest of 0.5 gives the next layer a
    // weight of 0.7, and from about 0.71 on it counts fully.
    weight = Math.min(1, crest * 1.4);
    frequency *= 2.1;
  }
  return sum / total;
}

export const createRange = (): HeightMap =>
  createHeightMap((x, z) => {
    const share = smooth(range.clearFrom, range.clearTo, Math.hypot(x, z));
    // Up to clearFrom the share is 0 and the noise is skipped. Halfway, at 1270 metres, 0.5 ** 0.8
    // allows about 563 of the 980 metres.
    return share && range.peaks * share ** 0.8 * getCrests(x, z) ** 1.6;
  });

/** Snowy peaks all round, as they are seen from the plateau. */
export const rangePlace: PlaceSource<HeightMap> = {
  module: import.meta.url,
  create(map) {
    const rock = new Light(0.17, 0.16, 0.155);
    const meadow = new Light(0.11, 0.14, 0.05);
    const snow = new Light(0.86, 0.9, 0.96);
    return {
      trace: createLandTracer({
        map,
        eye: settings.eye,
        highest: range.highest,
        look: createSky(),
        towardsSun,
        sunlight: new Light(sun.light.r, sun.light.g, sun.light.b),
        roughness: 0.35,
        // The order matters: snow comes last and covers meadow, and where upright is below 0.4 the
        // rock stays bare.
        paint(albedo, x, z, upright) {
          const height = readHeight(map, x, z);
          const ragged = 90 * fractalNoise(x * 0.008, z * 0.008, 5, 71);
          albedo
            .copy(rock, 1 + 0.5 * fractalNoise(x * 0.03, z * 0.03, 4, 73))
            .mix(meadow, smooth(0.78, 0.92, upright) * smooth(190, 60, height + ragged))
            .mix(snow, smooth(0.4, 0.62, upright) * smooth(range.snowFrom, range.snowTo, height + ragged));
        },
      }),
    };
  },
};

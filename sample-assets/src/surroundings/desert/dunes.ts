/*
 * Shapes the dunes as a height map and describes how light is traced over them. Two slanted trains
 * of waves, bent by noise, join a broad swell, and all of it fades in with distance from the
 * origin. The finished map then goes to the place, which paints it in a single sand colour.
 */
import { clamp } from '../../geometry/vector';
import { Light } from '../light/Light';
import { smooth } from '../math';
import { fractalNoise } from '../noise';
import { createLandTracer } from '../scenery/createLandTracer';
import { createHeightMap, type HeightMap } from '../scenery/HeightMap';
import type { PlaceSource } from '../tracing/Place';
import { createSky, towardsSun } from './createSky';
import { dunes, settings, sun } from './settings';

const HIGHEST = 175;

/** Dunes rise slowly with the wind and fall steeply behind their crest. */
function getWave(place: number): number {
  // Floor, not a remainder, so that places below zero wrap as well: -0.25 gives 0.75.
  const phase = place - Math.floor(place);
  return phase < 0.78 ? smooth(0, 1, phase / 0.78) ** 1.15 : 1 - smooth(0, 1, (phase - 0.78) / 0.22);
}

export const createDunes = (): HeightMap =>
  createHeightMap((x, z) => {
    const share = smooth(dunes.clearFrom, dunes.clearTo, Math.hypot(x, z));
    // Inside `clearFrom` the ground is exactly flat, and the noise need not be worked out.
    if (!share) return 0;
    const wide = fractalNoise(x / 900, z / 900, 4, 3);
    const bend = fractalNoise(x / 700 + 9, z / 700, 4, 7);
    const crest = getWave((x * 0.82 + z * 0.57) / 430 + wide * 1.5) * clamp(0.55 + 0.9 * bend, 0.05, 1.4);
    const ripple = getWave((x * 0.25 + z * 0.97) / 190 + bend * 1.3) * clamp(0.6 + wide, 0, 1.2);
    // The swell carries the share twice and so comes in later: at a share of 0.5 the crest has
    // half its height, the swell a quarter.
    return share * (dunes.crest * crest + dunes.ripple * ripple + dunes.swell * share * clamp(wide + 0.25));
  });

/** The dunes round the dry lake, as they are seen from the eye. */
export const dunesPlace: PlaceSource<HeightMap> = {
  module: import.meta.url,
  create(map) {
    const sand = new Light(dunes.albedo.r, dunes.albedo.g, dunes.albedo.b);
    return {
      trace: createLandTracer({
        map,
        eye: settings.eye,
        highest: HIGHEST,
        look: createSky(),
        towardsSun,
        sunlight: new Light(sun.light.r, sun.light.g, sun.light.b),
        roughness: 0.05,
        paint: (albedo) => albedo.copy(sand),
      }),
    };
  },
};

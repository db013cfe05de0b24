import { Light } from '../light/Light';
import { type Panorama, readPanorama } from '../light/LightPicture';
import { mix, smooth } from '../math';
import { fractalNoise, noise } from '../noise';
import { gatherSkylight } from '../scenery/SkyMirror';
import type { PlaceSource } from '../tracing/Place';
import { createSky } from './createSky';
import { towardsSun } from './range';
import { sun } from './settings';

/** Here the plateau ends, and the panorama of the peaks begins. */
const EDGE = 260;
/** Higher than this on the unit sphere there is nothing but sky. */
const PEAKS_TOP = 0.44;

/** A gravel plateau among snowy peaks. */
export const mountainPlace: PlaceSource<{ peaks: Panorama }> = {
  module: import.meta.url,
  create({ peaks }) {
    const look = createSky();
    const sunlight = new Light(sun.light.r, sun.light.g, sun.light.b);
    // Little of the sun itself: the app draws no cast shadow, and one would miss it.
    const daylight = gatherSkylight(look, 4, 8, 4).add(sunlight, towardsSun[1] * 0.5);
    const gravel = new Light(0.27, 0.262, 0.25).multiply(daylight);
    const grass = new Light(0.13, 0.16, 0.06).multiply(daylight);
    const edge = new Light();
    return {
      trace({ x, y, z, dx, dy, dz, texel }, light) {
        const away = dy < 0 ? -y / dy : Infinity;
        if (away > EDGE) {
          if (dy < PEAKS_TOP) readPanorama(peaks, dx, dy, dz, light);
          else look(dx, dy, dz, light);
          return;
        }
        const hitX = x + dx * away;
        const hitZ = z + dz * away;
        const distance = Math.hypot(hitX, hitZ);
        const isFine = smooth(0.3, 0.02, ((away * texel) / -dy) * 0.6);
        const patches = fractalNoise(hitX * 0.12, hitZ * 0.12, 5, 5);
        const stones = 0.22 * noise(hitX * 9, hitZ * 9, 9) + 0.26 * noise(hitX * 23, hitZ * 23, 19);
        light.copy(gravel, 1 + 0.22 * patches + stones * mix(0.15, 1, isFine));
        const tufts = fractalNoise(hitX * 0.5, hitZ * 0.5, 5, 27) * 0.6 + patches;
        light.mix(
          grass,
          smooth(0.05, 0.4, tufts - 1.1 * smooth(16, 6, distance) + 0.3 * smooth(12, 60, distance)) * 0.85,
          1 + 0.3 * stones,
        );
        readPanorama(peaks, dx, -0.013, dz, edge);
        light.mix(edge, smooth(60, EDGE, distance) * 0.9);
      },
    };
  },
};

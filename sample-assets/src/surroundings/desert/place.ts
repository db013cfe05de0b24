import { Light } from '../light/Light';
import { type Panorama, readPanorama } from '../light/LightPicture';
import { smooth } from '../math';
import { fractalNoise, noise } from '../noise';
import { gatherSkylight } from '../scenery/SkyMirror';
import type { PlaceSource, Ray } from '../tracing/Place';
import { createSky, towardsSun } from './createSky';
import { lakeAlbedo, sun } from './settings';

/** The lake ends here, and the dunes' panorama begins. */
const SHORE = 260;
/** Higher than this on the unit sphere there is nothing but sky. */
const DUNES_TOP = 0.18;

/** A dry lake among dunes, the sun low and veiled. */
export const desertPlace: PlaceSource<{ dunes: Panorama }> = {
  module: import.meta.url,
  create({ dunes }) {
    const look = createSky();
    const sunlight = new Light(sun.light.r, sun.light.g, sun.light.b);
    // The sun's own disc comes in as sunlight, at the angle at which it meets the ground.
    const skylight = gatherSkylight(look, 4, 8, 4).add(sunlight, towardsSun[1] * 0.8);
    const clay = skylight.multiply(new Light(lakeAlbedo.r, lakeAlbedo.g, lakeAlbedo.b));
    const tint = new Light();
    const shore = new Light();

    const paintLake = ({ x, z, dx, dy, dz, texel }: Ray, away: number, light: Light) => {
      const hitX = x + dx * away;
      const hitZ = z + dz * away;
      const distance = Math.hypot(hitX, hitZ);
      const wide = Math.max(0.004, away * texel * 0.6);
      const isFine = smooth(0.3, 0.02, Math.max(wide, ((away * texel) / -dy) * 0.6));
      const stains = fractalNoise(hitX * 0.07, hitZ * 0.07, 5, 5);
      const patches = fractalNoise(hitX * 0.55, hitZ * 0.55, 4, 15);
      const crust = Math.abs(fractalNoise(hitX * 0.9 + 0.5 * patches, hitZ * 0.9, 3, 25));
      const crack = smooth(0.016 + wide * 0.8, 0, crust) * isFine * smooth(-0.1, 0.5, stains + 0.2);
      const grain = 0.05 * noise(hitX * 12, hitZ * 12, 9) + 0.06 * noise(hitX * 31, hitZ * 31, 19);
      // Sand that the wind has laid over the crust.
      const sand = fractalNoise(hitX * 0.05 + hitZ * 0.03, hitZ * 0.35 - hitX * 0.2, 4, 35);
      const tone =
        (1 + 0.1 * stains + 0.05 * patches + isFine * grain) *
        (1 - 0.07 * crack) *
        (1 + 0.07 * sand * smooth(4, 20, distance));
      light.copy(clay, tone).multiply(tint.set(1, 1 - 0.03 * sand, 1 - 0.07 * sand));
      readPanorama(dunes, dx, -0.013, dz, shore);
      light.mix(shore, smooth(60, SHORE, distance) * 0.9);
    };

    return {
      isDetailed: (elevation) => elevation < -0.5 && elevation > -12,
      trace(ray, light) {
        const { y, dx, dy, dz } = ray;
        const away = dy < 0 ? -y / dy : Infinity;
        if (away <= SHORE) paintLake(ray, away, light);
        else if (dy < DUNES_TOP) readPanorama(dunes, dx, dy, dz, light);
        else look(dx, dy, dz, light);
      },
    };
  },
};

/*
 * Puts the dusk together from sky, clouds, hills and runway, and sends a ray to the ground or to
 * the horizon by its slope. Clouds, hills and runway share one clear sky.
 */
import type { Light } from '../light/Light';
import { GradientSky } from '../scenery/GradientSky';
import { Hills } from '../scenery/Hills';
import type { PlaceSource } from '../tracing/Place';
import { CloudySky } from './CloudySky';
import { Runway } from './Runway';
import { hillColor, hills, sky } from './settings';

/** A wide proving ground at dusk. */
export const tarmacPlace: PlaceSource = {
  module: import.meta.url,
  create() {
    const clear = new GradientSky(sky);
    const clouds = new CloudySky(clear);
    const land = new Hills(clear, {
      layers: hills,
      color: hillColor,
      haze: { gain: 0.8, height: 0.03 },
      noise: { stretch: 0.6, shift: 9, layers: 6, seed: 7, base: 0.45 },
    });
    // Clouds come first: they overwrite `light`, and the hills are then laid over them.
    const lookAtHorizon = (x: number, y: number, z: number, light: Light) => {
      clouds.look(x, y, z, light);
      land.cover(x, y, z, light);
    };
    const runway = new Runway(clear, clouds.look, lookAtHorizon);
    return {
      isDetailed: (elevation) => elevation < 3 && elevation > -14,
      getFloorGloss: (x, z) => runway.getGloss(x, z),
      trace(ray, light) {
        // From 1.6 up, this limit lies 16000 metres out; level or rising rays would never meet the
        // ground.
        if (ray.dy < -1e-4) runway.trace(ray, light);
        else lookAtHorizon(ray.dx, ray.dy, ray.dz, light);
      },
    };
  },
};

/*
 * Averages the light that a look-up gives over many directions. SkyMirror does so once for each
 * azimuth when it is built, so that read merely blends two stored entries; gatherSkylight sums
 * over the upper half of the sky instead.
 */
import { clamp } from '../../geometry/vector';
import { Light } from '../light/Light';
import { DEGREE } from '../math';

export type LookUp = (x: number, y: number, z: number, light: Light) => void;

const STEPS = 180;

/** The light of some elevations, in degrees, by azimuth: what a rough wet ground mirrors. */
export class SkyMirror {
  /** All round. */
  readonly mean = new Light();
  /**
   * The first and the last entry both face -x, at -180 and 180 degrees, so read needs no wrapping
   * at the seam.
   */
  private readonly lights: Light[];

  constructor(look: LookUp, elevations: number[], steps = STEPS) {
    const light = new Light();
    this.lights = Array.from({ length: steps + 1 }, (_, i) => {
      const angle = (i / steps - 0.5) * 2 * Math.PI;
      const sum = new Light();
      for (const elevation of elevations) {
        const flat = Math.cos(elevation * DEGREE);
        // The same light is passed for each direction, so look has to overwrite it, not add to it.
        look(flat * Math.cos(angle), Math.sin(elevation * DEGREE), flat * Math.sin(angle), light);
        sum.add(light, 1 / elevations.length);
      }
      this.mean.add(sum, 1 / (steps + 1));
      return sum;
    });
  }

  read(x: number, z: number, light: Light): void {
    const steps = this.lights.length - 1;
    const place = (Math.atan2(z, x) / (2 * Math.PI) + 0.5) * steps;
    const at = clamp(Math.floor(place), 0, steps - 1);
    light.copy(this.lights[at]!).mix(this.lights[at + 1]!, place - at);
  }
}

/** The mean light that the sky throws on level ground. Nothing counts for more than `limit`. */
export function gatherSkylight(look: LookUp, elevationStep = 4, azimuthStep = 8, limit = Infinity): Light {
  const sum = new Light();
  const light = new Light();
  let total = 0;
  for (let elevation = 4; elevation < 90; elevation += elevationStep)
    for (let azimuth = 0; azimuth < 360; azimuth += azimuthStep) {
      const flat = Math.cos(elevation * DEGREE);
      const up = Math.sin(elevation * DEGREE);
      look(flat * Math.cos(azimuth * DEGREE), up, flat * Math.sin(azimuth * DEGREE), light);
      light.set(Math.min(light.r, limit), Math.min(light.g, limit), Math.min(light.b, limit));
      // The cosine stands for the ring's shrinking area, the sine for the slant at which light
      // meets level ground: about 0.07 at 4 degrees, 0.5 at 44.
      total += flat * up;
      sum.add(light, flat * up);
    }
  return sum.scale(1 / total);
}

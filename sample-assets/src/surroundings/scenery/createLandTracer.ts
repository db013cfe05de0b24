import type { Vec3 } from '../../geometry/vector';
import { Light } from '../light/Light';
import { fractalNoise } from '../noise';
import type { Place } from '../tracing/Place';
import { findLand, getSunlit, type HeightMap, readHeight } from './HeightMap';
import type { LookUp } from './SkyMirror';

interface LandStyle {
  map: HeightMap;
  /** Height of the eye. */
  eye: number;
  /** Nothing of the land rises above this height. */
  highest: number;
  look: LookUp;
  towardsSun: Vec3;
  sunlight: Light;
  /** Small bumps that the map is too coarse for. */
  roughness: number;
  /** The share of light that the land throws back; `upright` is 1 where it is level. */
  paint(albedo: Light, x: number, z: number, upright: number): void;
}

/** Slopes are measured over this many metres to each side. */
const REACH = 7;

/** Shows far land in sun, shadow and haze. */
export function createLandTracer(style: LandStyle): Place['trace'] {
  const { map, eye, highest, look, towardsSun, sunlight, roughness, paint } = style;
  const [sunX, sunY, sunZ] = towardsSun;
  const zenith = new Light();
  look(0.1, 0.98, 0.1, zenith);
  const white = new Light(1, 1, 1);
  const albedo = new Light();
  const air = new Light();
  return ({ dx, dy, dz }, light) => {
    const flat = Math.hypot(dx, dz);
    const distance = findLand(map, eye, dx / flat, dz / flat, dy / flat, highest);
    if (!distance) {
      look(dx, dy < 0 ? 0.004 : dy, dz, light);
      if (dy < 0) light.scale(0.75);
      return;
    }
    const x = (dx / flat) * distance;
    const z = (dz / flat) * distance;
    const slope = (stepX: number, stepZ: number) =>
      (readHeight(map, x + stepX, z + stepZ) - readHeight(map, x - stepX, z - stepZ)) / (2 * REACH);
    const slopeX = slope(REACH, 0) + roughness * fractalNoise(x * 0.05, z * 0.05, 4, 5);
    const slopeZ = slope(0, REACH);
    const upright = 1 / Math.hypot(slopeX, 1, slopeZ);
    const facing = Math.max(0, (sunY - slopeX * sunX - slopeZ * sunZ) * upright);
    paint(albedo, x, z, upright);
    light
      .copy(sunlight, facing * getSunlit(map, x, z, towardsSun) * 1.5)
      .add(zenith, (0.45 + 0.55 * upright) * 1.9)
      .add(white, 0.05)
      .multiply(albedo);
    look(dx, 0.012, dz, air);
    light.mix(air, 1 - Math.exp(-distance / 2600), 0.8);
  };
}

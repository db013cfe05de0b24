/*
 * Paints a sandbank in the sea under a gradient sky with noise clouds. On the ground one value,
 * the distance inside the coastline, decides between dry sand, wet sand, surf and depth of water.
 * The layers go on from the bottom up: sand, water, foam and last the mirrored sky.
 */
import { clamp } from '../../geometry/vector';
import { Light } from '../light/Light';
import { mix, smooth } from '../math';
import { fractalNoise } from '../noise';
import { GradientSky } from '../scenery/GradientSky';
import type { Painter } from './place';

/** The car stands on a sandbank of about this radius. */
const SHORE = 11;

/** A sandbank in a shallow warm sea, under a summer sky. */
export function createSea(): Painter {
  const clear = new GradientSky({
    azimuth: -60,
    spread: 1.4,
    glow: [
      [0, '#e8f1f4', 1.05],
      [6, '#c4e0ee', 0.95],
      [20, '#84bfe2', 0.85],
      [50, '#4a94cf', 0.75],
      [90, '#2f74b8', 0.7],
    ],
    away: [
      [0, '#c9e2ec', 0.9],
      [8, '#9fcde6', 0.82],
      [25, '#62a8d8', 0.75],
      [90, '#2f74b8', 0.7],
    ],
  });
  const white = new Light(1.05, 1.04, 1.02);
  const shade = new Light(0.5, 0.58, 0.68);
  const cloud = new Light();
  const look = (x: number, y: number, z: number, light: Light) => {
    clear.look(x, Math.max(y, 0), z, light);
    // The clouds have faded to nothing at this height, so leaving early shows no edge.
    if (y < 0.02) return;
    // Projects the direction onto a flat layer of cloud, which crowds the puffs towards the
    // horizon. The 0.16 keeps the divisor well away from 0.
    const along = x / (y + 0.16);
    const across = z / (y + 0.16);
    const bend = fractalNoise(along * 0.4, across * 0.4, 3, 7);
    const puffs = fractalNoise(along * 0.9 + bend, across * 0.9, 6, 11);
    // The same noise a small step towards the sun. Where it is thinner there, the cloud is lit: a
    // difference of 0.1 raises the white from 0.65 to 0.87.
    const towardsSun = fractalNoise((along + 0.1) * 0.9 + bend, (across - 0.16) * 0.9, 6, 11);
    cloud.copy(shade).mix(white, clamp(0.65 + (puffs - towardsSun) * 2.2));
    light.mix(cloud, smooth(0.1, 0.42, puffs + 0.25 * bend) * smooth(0.02, 0.12, y));
  };
  const sand = new Light(0.72, 0.6, 0.43);
  const wetSand = new Light(0.4, 0.32, 0.22);
  const shallow = new Light(0.16, 0.55, 0.52);
  const deep = new Light(0.015, 0.16, 0.27);
  const foam = new Light(0.9, 0.93, 0.94);
  const horizon = new Light();
  return {
    look,
    paintGround(x, z, light) {
      const distance = Math.hypot(x, z);
      // Positive on land, negative in the water: without noise, 3 at distance 8 and -9 at distance
      // 20.
      const coast = SHORE + 5 * fractalNoise(x * 0.06, z * 0.06, 4, 3) - distance;
      const ripples = fractalNoise(x * 0.5, z * 1.6, 4, 9);
      light.copy(sand, 1 + 0.1 * ripples + 0.08 * fractalNoise(x * 5, z * 5, 3, 19));
      light.mix(wetSand, smooth(1.8, 0.4, coast));
      const water = smooth(0.1, -0.5, coast);
      const depth = smooth(-1, -45, coast + 4 * fractalNoise(x * 0.03, z * 0.03, 4, 23));
      const waves = fractalNoise(x * 0.35 + ripples * 0.4, z * 0.8, 5, 31);
      horizon
        .copy(shallow)
        .mix(deep, depth)
        .scale(1 + 0.5 * waves * mix(0.5, 1, depth));
      light.mix(horizon, water);
      // Surf lies around a coast value of -0.6, and the waves push it in and out.
      const surf = smooth(0.34, 0.05, Math.abs(coast + 0.6 + 0.5 * waves));
      const crests = smooth(0.42, 0.6, waves) * smooth(20, 60, distance) * 0.5;
      light.mix(foam, clamp(surf + crests) * 0.9);
      // The water's colour is already mixed in, so its scratch light can be used again for the
      // sky.
      clear.look(x / distance, 0.06, z / distance, horizon);
      // The flatter the view, the stronger the mirror: about 0.37 at distance 20 and 0.47 at 100.
      light.mix(horizon, 0.5 * (1 - 1.25 / Math.hypot(distance, 5.5)) ** 5 * water);
    },
  };
}

/*
 * Gives a function that writes the evening sky's light for one direction into the caller's
 * `light`. It works from far to near: clear sky, then clouds, then hills. The `cloud` light is
 * scratch space that all calls share.
 */
import { clamp } from '../../geometry/vector';
import { Light } from '../light/Light';
import { smooth } from '../math';
import { fractalNoise } from '../noise';
import { GradientSky } from '../scenery/GradientSky';
import { Hills } from '../scenery/Hills';
import { sky } from './settings';

/** The last light of the day ahead of the cars, with clouds and low hills. */
export function createSky() {
  const clear = new GradientSky(sky);
  const hills = new Hills(clear, {
    layers: [
      { base: 0.4, swing: 0.8, frequency: 6, air: 0.3 },
      { base: 0.25, swing: 0.45, frequency: 19, air: 0.1 },
    ],
    color: { r: 0.006, g: 0.009, b: 0.018 },
    haze: { gain: 0.7, height: 0.02 },
    noise: { stretch: 1, shift: 5, layers: 5, seed: 1, base: 0.4 },
  });
  const cloud = new Light();
  return (x: number, y: number, z: number, light: Light): void => {
    const glow = clear.look(x, Math.max(0, y), z, light) ** 2;
    if (y > 0.01) {
      // The direction is carried onto a flat layer overhead, so clouds crowd together towards the
      // horizon. The 0.02 bounds the stretch: at y = 0.01 the divisor is 0.03.
      const along = x / (y + 0.02);
      const across = z / (y + 0.02);
      const bend = fractalNoise(along * 0.25, across * 0.25, 4, 3);
      const density = fractalNoise(along * 0.22 + bend, across * 0.9 + bend, 6, 77) * 0.9 - 0.02;
      cloud.set(0.1 + 0.9 * glow, 0.095 + 0.42 * glow, 0.13 + 0.28 * glow);
      light.mix(cloud, clamp(density) * smooth(0.01, 0.1, y) * 0.8, 0.75);
    }
    // Last, so that the hills hide the clouds behind them.
    hills.cover(x, y, z, light);
  };
}

/*
 * Gives the light of a dusk sky for one direction, written into the `light` that the caller
 * passes. A gradient comes first, then thin streaks are mixed over it, then two bright banks are
 * added on top. Directions at or below the horizon keep the gradient alone, read at height 0.
 */
import { clamp } from '../../geometry/vector';
import { Light } from '../light/Light';
import { smooth } from '../math';
import { fractalNoise } from '../noise';
import { GradientSky } from '../scenery/GradientSky';
import { sky, softbox } from './settings';

/** Blue hour: thin high streaks, and two long soft banks of cloud that still hold the daylight. */
export function createSky() {
  const clear = new GradientSky(sky);
  const white = Light.fromShown('#cfd6ea');
  const afterglow = new Light(1, 0.62, 0.5);
  const streak = new Light();
  return (x: number, y: number, z: number, light: Light): void => {
    const glow = clear.look(x, Math.max(y, 0), z, light);
    if (y < 0.01) return;
    // Dividing by the height projects the direction onto a flat ceiling, so clouds crowd together
    // towards the horizon; the 0.02 bounds the quotient there.
    const along = x / (y + 0.02);
    const across = z / (y + 0.02);
    const bend = fractalNoise(along * 0.2 + 7, across * 0.5 + 3, 4, 23);
    const isNear = smooth(2.4, 1.3, Math.abs(across)) * smooth(0.56, 0.74, y);
    const fromBank = Math.abs(Math.abs(across) + bend * 0.12 - 0.95);
    const bank = smooth(0.52, 0.26, fromBank) * isNear * softbox;
    const streaks = fractalNoise(along * 0.3, across * 1.5 + bend, 5, 77);
    const veil = clamp(streaks * 0.7 + 0.06) * smooth(0.02, 0.16, y) * 0.5;
    streak
      .copy(light, 1.5)
      .add(white, 0.06)
      .add(afterglow, 0.05 * glow);
    light.mix(streak, veil).add(white, bank * (0.9 + 0.2 * bend));
  };
}

/*
 * Gives the light of a hazy evening sky for one direction, written into the caller's `light`.
 * Gradient, wisps and cloud banks are laid down first; the sun's disc and halo are added last, so
 * the veil does not dim them, and they reach directions below the horizon too.
 */
import { clamp, type Vec3 } from '../../geometry/vector';
import { Light } from '../light/Light';
import { DEGREE, smooth } from '../math';
import { fractalNoise } from '../noise';
import { GradientSky } from '../scenery/GradientSky';
import { sky, softbox, sun } from './settings';

const flat = Math.cos(sun.elevation * DEGREE);
export const towardsSun: Vec3 = [
  flat * Math.cos(sun.azimuth * DEGREE),
  Math.sin(sun.elevation * DEGREE),
  flat * Math.sin(sun.azimuth * DEGREE),
];

/** A pale evening sky with a veiled sun, and two long soft banks of haze. */
export function createSky() {
  const clear = new GradientSky(sky);
  const white = Light.fromShown('#fff2e2');
  const sunlight = new Light(1, 0.77, 0.54);
  return (x: number, y: number, z: number, light: Light): void => {
    clear.look(x, Math.max(0, y), z, light);
    // The dot product is a cosine only if the direction has length 1; the clamp below keeps
    // rounding from turning `acos` into NaN.
    const cosine = x * towardsSun[0] + y * towardsSun[1] + z * towardsSun[2];
    const fromSun = Math.acos(clamp(cosine, -1, 1)) / DEGREE;
    if (y > 0.01) {
      const along = x / (y + 0.02);
      const across = z / (y + 0.02);
      const bend = fractalNoise(along * 0.2 + 7, across * 0.5 + 3, 4, 29);
      const isNear = smooth(2.4, 1.3, Math.abs(across)) * smooth(0.46, 0.68, y);
      const fromBank = Math.abs(Math.abs(across) + bend * 0.12 - 0.95);
      const bank = smooth(0.52, 0.24, fromBank) * isNear * softbox;
      const wisps = fractalNoise(
        along * 0.25 + across * 0.12,
        across * 1.1 + bend * 0.8 - along * 0.1,
        6,
        87,
      );
      const veil = smooth(0.02, 0.75, wisps + 0.12) * smooth(0.03, 0.22, y) * 0.55;
      // Wisps brighten from about 0.62 far from the sun to 1.12 right at it.
      light.mix(white, veil, 0.62 + 0.5 * Math.exp(-fromSun / 40)).add(white, bank * (0.92 + 0.15 * bend));
    }
    // Full within 0.42 degrees of the sun's centre and gone at 0.62, which leaves a soft rim.
    const disc = smooth(0.62, 0.42, fromSun) * 46;
    const halo =
      2.4 * Math.exp(-fromSun / 2.2) + 0.9 * Math.exp(-fromSun / 9) + 0.25 * Math.exp(-fromSun / 26);
    light.add(sunlight, disc + halo);
  };
}

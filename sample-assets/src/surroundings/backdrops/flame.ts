/*
 * Paints walls of fire and a cracked floor, both coloured by one scale of heat. In the sky the
 * heat comes from the elevation, a flame height that differs round the circle, and noise; on the
 * ground it comes from how close a point is to a crack. The light named lava is scratch space,
 * filled anew for each point.
 */
import { clamp } from '../../geometry/vector';
import { Light } from '../light/Light';
import { DEGREE, smooth } from '../math';
import { fractalNoise } from '../noise';
import type { Painter } from './place';

/** Walls of flame all round, on cracked ground that glows from below. */
export function createFlame(): Painter {
  const soot = new Light(0.012, 0.006, 0.005);
  const red = new Light(0.75, 0.05, 0.008);
  const orange = new Light(1.9, 0.46, 0.04);
  const yellow = new Light(3.2, 1.9, 0.5);
  // Each colour sets in before the last is complete, which avoids hard steps. At 0.5 red is full,
  // orange is under way and yellow has not begun.
  const heat = (value: number, light: Light) =>
    light
      .copy(soot)
      .mix(red, smooth(0, 0.35, value))
      .mix(orange, smooth(0.25, 0.65, value))
      .mix(yellow, smooth(0.6, 1.05, value));
  const look = (x: number, y: number, z: number, light: Light) => {
    const angle = Math.atan2(z, x);
    const elevation = Math.asin(clamp(y)) / DEGREE;
    // Tongues get longer and thinner on their way up; the noise runs round without a seam.
    const [alongX, alongZ] = [Math.cos(angle), Math.sin(angle)];
    const rise = elevation * 0.075;
    const bend = fractalNoise(alongX * 4 + rise, alongZ * 4 + rise * 0.6, 4, 3);
    const tongues = fractalNoise(alongX * 9 + bend * 1.2 - rise, alongZ * 9 + bend - rise * 1.4, 6, 11);
    const height = 21 + 13 * fractalNoise(alongX * 2.2, alongZ * 2.2, 3, 19);
    // Without noise the heat is 1.12 at the horizon, full yellow, and 0.12 at the flame's height,
    // a faint red.
    heat(1.12 - elevation / height + 0.85 * tongues, light);
    const smoke = smooth(-0.2, 0.5, fractalNoise(x * 1.4 + bend * 0.4, z * 1.4, 5, 23));
    light.add(red, 0.09 * smoke * Math.exp(-elevation / 30));
  };
  const rock = new Light(0.075, 0.055, 0.05);
  const lava = new Light();
  return {
    look,
    paintGround(x, z, light) {
      const distance = Math.hypot(x, z);
      const bend = fractalNoise(x * 0.3, z * 0.3, 3, 5);
      // Noise passes through 0 along winding lines; its absolute value is smallest there, and
      // those lines are the cracks.
      const crack = Math.abs(fractalNoise(x * 0.34 + bend, z * 0.34 - bend, 5, 31));
      const stones = fractalNoise(x * 2.1, z * 2.1, 4, 37);
      light.copy(rock, 0.8 + 0.5 * stones).add(red, 0.03 + 0.12 * smooth(4, 60, distance));
      // Grows from 0.012 to 0.062 with distance, so that far cracks stay visible.
      const width = 0.012 + 0.05 * smooth(3, 25, distance);
      heat(1.1 * smooth(width * 1.6, 0, crack), lava);
      light.mix(lava, smooth(width * 1.6, width * 0.6, crack)).add(red, 0.35 * Math.exp(-crack / 0.07));
      light.mix(orange, smooth(90, 260, distance), 0.8);
    },
  };
}

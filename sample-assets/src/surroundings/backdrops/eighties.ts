/*
 * Paints a striped sun behind a jagged ridge, with stars above and a glowing grid on the ground.
 * The sky function lays its layers from back to front: gradient, stars, glow, sun, rock and the
 * bright line along the ridge, so the order decides what covers what. The ground is built from
 * that finished function and takes its light from it.
 */
import { clamp } from '../../geometry/vector';
import { Light } from '../light/Light';
import { DEGREE, fromNearest, mix, onLine, smooth } from '../math';
import { hash } from '../noise';
import { GradientSky } from '../scenery/GradientSky';
import type { Painter } from './place';
import { SimpleGround } from './SimpleGround';
import { addStars } from './stars';

/** Degrees. */
const SUN = { azimuth: -47, elevation: 6, radius: 8 };
/**
 * Must divide 360 into an even whole number, 40 here, so that high and low corners still alternate
 * at the seam.
 */
const PEAK = 9;
const GRID = 2;

/** Peaks joined by straight lines: how high the mountains stand at an azimuth, in degrees. */
function getRidge(azimuth: number): number {
  // Adding 360 keeps the place positive: azimuths -180 and 180 give 20 and 60, which the remainder
  // by 40 makes the same corner.
  const place = (azimuth + 360) / PEAK;
  const at = Math.floor(place);
  // With a hash of 1, odd corners reach 8 degrees and even ones 3.45.
  const height = (i: number) => 1 + 7 * hash(i % (360 / PEAK), i % 2) * (i % 2 ? 1 : 0.35);
  return mix(height(at), height(at + 1), place - at);
}

/** A neon grid under a striped sun. */
export function createEighties(): Painter {
  const clear = new GradientSky({
    azimuth: SUN.azimuth,
    spread: 1.2,
    glow: [
      [0, '#ff6fa8', 1.2],
      [8, '#e0459c', 0.9],
      [20, '#8a2b92', 0.6],
      [45, '#34185f', 0.5],
      [90, '#12092e', 0.5],
    ],
    away: [
      [0, '#9a3d9c', 0.7],
      [12, '#57268a', 0.55],
      [45, '#22114d', 0.5],
      [90, '#12092e', 0.5],
    ],
  });
  const yellow = new Light(2.4, 1.5, 0.25);
  const pink = new Light(1.8, 0.16, 0.5);
  const cyan = new Light(0.15, 1.3, 1.6);
  const rock = new Light(0.018, 0.006, 0.045);
  const sun = new Light();
  const look = (x: number, y: number, z: number, light: Light) => {
    clear.look(x, Math.max(y, 0), z, light);
    const azimuth = Math.atan2(z, x) / DEGREE;
    const elevation = Math.asin(clamp(y)) / DEGREE;
    addStars(azimuth, elevation, 0.4 * smooth(14, 40, elevation), light);
    // Takes the short way round: azimuth 170 is -143 from the sun, not 217. The cosine allows for
    // circles that shrink with elevation.
    const across = (((azimuth - SUN.azimuth + 540) % 360) - 180) * Math.cos(elevation * DEGREE);
    const up = elevation - SUN.elevation;
    const distance = Math.hypot(across, up);
    light.add(pink, 0.35 * Math.exp(-Math.max(0, distance - SUN.radius) / 7));
    // The gaps widen downwards: half a gap is 0.36 in the middle of the sun and 0.71 five degrees
    // below.
    const bands = smooth(-0.05, 0.05, Math.abs(fromNearest(up, 1.7)) - clamp(0.36 - up * 0.07, 0, 0.72));
    const disc =
      smooth(SUN.radius + 0.08, SUN.radius - 0.08, distance) * (up > SUN.radius * 0.45 ? 1 : bands);
    light.mix(sun.copy(pink).mix(yellow, smooth(-5, 6, up)), disc);
    const ridge = getRidge(azimuth) - elevation;
    // Positive below the ridge, so the rock hides the lower part of the sun.
    light.mix(rock, smooth(-0.05, 0.05, ridge)).add(cyan, 0.9 * onLine(ridge, 0.05, 0.08));
    light.add(cyan, 0.12 * Math.exp(-Math.abs(ridge) / 0.5));
  };
  const ground = new SimpleGround(look, { albedo: new Light(0.07, 0.04, 0.12), gloss: 0.6, patches: 0.1 });
  return {
    look,
    paintGround(x, z, light, texel) {
      ground.paint(x, z, light);
      const distance = Math.hypot(x, z);
      const away = Math.min(Math.abs(fromNearest(x + 1, GRID)), Math.abs(fromNearest(z + 1, GRID)));
      const far = smooth(120, 30, distance);
      // Lines fade as a texel grows towards 0.8, where they would be too thin to draw cleanly, and
      // all glow ends at distance 120.
      light.add(
        pink,
        (onLine(away, 0.025, texel) * 0.9 * smooth(0.8, 0.02, texel) + 0.1 * Math.exp(-away / 0.16)) * far,
      );
    },
  };
}

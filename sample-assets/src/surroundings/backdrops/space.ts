/*
 * Paints a ringed planet among stars and a nebula, over grey, cratered ground. The sky starts
 * almost black and gets the nebula, stars, planet and ring in that order, the last two measured in
 * radii from the planet's centre. The ground has no real relief: its grey follows from the slopes
 * of noise and craters towards one fixed direction of light.
 */
import { clamp } from '../../geometry/vector';
import { Light } from '../light/Light';
import { DEGREE, mix, smooth } from '../math';
import { fractalNoise, hash } from '../noise';
import type { Painter } from './place';
import { addStars } from './stars';

/** Degrees. */
const PLANET = { azimuth: -47, elevation: 9.5, radius: 4.6 };
/** The sun stands to the upper left of the planet. */
const SUN = { across: -0.62, up: 0.55, towards: 0.56 };
const CRATER_CELLS = [26, 9, 3];

/** How the ground slopes at a place, from craters of several sizes: greater than 0 where it faces the sun. */
function getCraterLight(x: number, z: number): number {
  let sum = 0;
  for (const cell of CRATER_CELLS) {
    const column = Math.floor(x / cell);
    const row = Math.floor(z / cell);
    // A cell holds at most one crater of its size, and a high hash leaves it empty.
    if (hash(column, row, cell) > 0.55) continue;
    // At most 0.32 of a cell. The rim's slope ends at 1.5 radii, 0.48 of a cell from the middle,
    // so no crater crosses into a neighbour and one cell per size is enough to look at.
    const radius = cell * (0.12 + 0.2 * hash(column, row, cell + 1));
    const alongX = x - (column + 0.5) * cell;
    const alongZ = z - (row + 0.5) * cell;
    const distance = Math.hypot(alongX, alongZ) / radius;
    // Down into the bowl, up over the rim, and out.
    const slope =
      smooth(0, 0.7, distance) * smooth(1, 0.8, distance) -
      smooth(0.9, 1.05, distance) * smooth(1.5, 1.05, distance) * 0.6;
    // Dividing by the length leaves the direction from the centre; the 1 avoids dividing by 0 in
    // the very middle.
    sum += (slope * (alongX * 0.5 + alongZ * 0.86)) / (Math.hypot(alongX, alongZ) || 1);
  }
  return sum;
}

/** On a grey moon, with its ringed planet in the sky. */
export function createSpace(): Painter {
  const nebula = new Light(0.16, 0.05, 0.2);
  const blue = new Light(0.04, 0.1, 0.24);
  const stripes = [new Light(0.85, 0.56, 0.34), new Light(0.5, 0.26, 0.2)] as const;
  const ice = new Light(0.75, 0.7, 0.62);
  const planet = new Light();
  const look = (x: number, y: number, z: number, light: Light) => {
    const azimuth = Math.atan2(z, x) / DEGREE;
    const elevation = Math.asin(clamp(y, -1, 1)) / DEGREE;
    light.set(0.002, 0.003, 0.007);
    // Strongest on a great circle, and down to 0.37 at 0.3 to either side of its plane.
    const band = Math.exp(-(((x * 0.45 + y * 0.75 + z * 0.48) / 0.3) ** 2));
    const dust = fractalNoise(x * 2.4 + y, z * 2.4 - y, 6, 5);
    light.add(nebula, band * clamp(0.35 + dust)).add(blue, band * clamp(0.3 - dust));
    addStars(azimuth, elevation, 1 + band, light);
    const across =
      ((((azimuth - PLANET.azimuth + 540) % 360) - 180) * Math.cos(elevation * DEGREE)) / PLANET.radius;
    const up = (elevation - PLANET.elevation) / PLANET.radius;
    const square = across * across + up * up;
    if (square < 1) {
      // Depth of the sphere's surface towards the viewer. The test above keeps the root real.
      const towards = Math.sqrt(1 - square);
      const facing = across * SUN.across + up * SUN.up + towards * SUN.towards;
      const belt = fractalNoise(across * 0.8, (up + across * 0.3) * 7, 4, 9);
      planet.copy(stripes[0]).mix(stripes[1], smooth(-0.3, 0.4, belt));
      // The small addition keeps the night side from going fully black, and the narrow range at
      // the edge softens the outline.
      light.mix(planet.scale(smooth(-0.05, 0.9, facing) * 1.5 + 0.004), smooth(1, 0.985, square));
    }
    // The ring is a flat disc seen at a low angle; its nearer half passes before the planet.
    const ringAcross = across + up * 0.3;
    const ringUp = up - across * 0.3;
    // Stretching the height by 4.6 turns a circle into a flat ellipse, so one radius describes the
    // tilted ring.
    const ring = Math.hypot(ringAcross, ringUp * 4.6);
    // The upper half of the ring lies behind the planet, and the lower half is drawn over it.
    const isHidden = ringUp > 0 && square < 1;
    if (ring > 1.35 && ring < 2.25 && !isHidden) {
      const gaps = 0.55 + 0.45 * fractalNoise(ring * 9, 0.5, 3, 4);
      light.mix(ice, smooth(1.35, 1.42, ring) * smooth(2.25, 2.15, ring) * clamp(gaps) * 0.85);
    }
  };
  return {
    look,
    paintGround(x, z, light) {
      const distance = Math.hypot(x, z);
      // The step of 0.1 and 0.17 points the same way as the 0.5 and 0.86 for craters. Both must
      // change together, or bumps and craters are lit from different sides.
      const bumps =
        fractalNoise((x + 0.1) * 0.7, (z + 0.17) * 0.7, 6, 7) - fractalNoise(x * 0.7, z * 0.7, 6, 7);
      // No craters within 2.5 of the origin, and full ones from 5 outwards.
      const craters = getCraterLight(x, z) * smooth(2.5, 5, distance);
      const tone = 1 + 0.2 * fractalNoise(x * 0.05, z * 0.05, 4, 13);
      const lit = Math.max(0.03, 0.17 + 0.55 * bumps + 0.14 * craters) * tone;
      light.set(lit, lit * 0.985, lit * 0.97).scale(mix(1, 0.6, smooth(30, 240, distance)));
    },
  };
}

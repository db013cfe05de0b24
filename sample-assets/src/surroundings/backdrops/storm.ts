/*
 * Paints storm clouds, a pale band of rain and four bolts of lightning over wet ground. For each
 * direction clouds and rain are mixed first, and the light of the bolts is then added on top. The
 * ground is built from the same sky function, so the flashes light it too.
 */
import { clamp } from '../../geometry/vector';
import { Light } from '../light/Light';
import { DEGREE, smooth } from '../math';
import { fractalNoise } from '../noise';
import type { Painter } from './place';
import { SimpleGround } from './SimpleGround';

/** Degrees from +x towards +z; they strike the ground from this elevation. */
const BOLTS = [
  { azimuth: -58, top: 34, seed: 3 },
  { azimuth: -104, top: 26, seed: 8 },
  { azimuth: 62, top: 30, seed: 13 },
  { azimuth: 168, top: 28, seed: 21 },
];

/** Dark clouds over wet ground, torn by lightning. */
export function createStorm(): Painter {
  const dark = new Light(0.022, 0.028, 0.04);
  const pale = new Light(0.2, 0.24, 0.29);
  const horizon = new Light(0.3, 0.36, 0.36);
  const flash = new Light(0.75, 0.85, 1);
  const look = (x: number, y: number, z: number, light: Light) => {
    const up = Math.max(y, 0);
    // Spreads the clouds on a flat layer; 0.12 keeps the division finite at the horizon.
    const along = x / (up + 0.12);
    const across = z / (up + 0.12);
    const bend = fractalNoise(along * 0.5, across * 0.5, 4, 3);
    const puffs = fractalNoise(along * 0.8 + bend * 1.3, across * 0.8 - bend, 6, 17);
    light.copy(dark).mix(pale, smooth(-0.35, 0.6, puffs + bend * 0.4));
    const azimuth = Math.atan2(z, x) / DEGREE;
    const elevation = Math.asin(clamp(up)) / DEGREE;
    const rain = 0.7 + 0.6 * fractalNoise(azimuth * 0.35 + elevation * 0.04, elevation * 0.02, 4, 29);
    light.mix(horizon, smooth(13, 0, elevation) * clamp(rain));
    for (const { azimuth: place, top, seed } of BOLTS) {
      // Signed and by the short way: from 168 to -170 it is 22 degrees, not -338.
      const turn = ((azimuth - place + 540) % 360) - 180;
      const glow = Math.exp(-((turn / 16) ** 2 + ((elevation - top) / 14) ** 2));
      light.add(flash, glow * (0.25 + 0.5 * smooth(-0.2, 0.5, puffs)));
      // The wide glow is already added. Beyond 12 degrees the narrow light has faded to almost
      // nothing, so the noise can be spared.
      if (Math.abs(turn) > 12 || elevation > top) continue;
      // The path wanders the more, the farther it comes down.
      const path = 6 * fractalNoise(elevation * 0.11, seed, 6, seed);
      // Leaves the path at 0.62 of the top, where the offset is 0. For a top of 34 that is at 21.1
      // degrees, and at 8.5, where the branch ends, it is 6.9 degrees away. Odd and even seeds
      // branch to opposite sides.
      const branch = path + (top * 0.62 - elevation) * 0.55 * (seed % 2 ? 1 : -1);
      const away = Math.abs(turn - path);
      // At 99 degrees both terms of the branch vanish.
      const awayFromBranch = elevation < top * 0.62 && elevation > top * 0.25 ? Math.abs(turn - branch) : 99;
      light.add(flash, 14 * smooth(0.16, 0.05, away) + 0.9 * Math.exp(-away / 0.7));
      light.add(flash, 5 * smooth(0.1, 0.03, awayFromBranch) + 0.3 * Math.exp(-awayFromBranch / 0.5));
    }
  };
  // Needs the finished sky function, as the constructor already gathers light through it.
  const ground = new SimpleGround(look, { albedo: new Light(0.09, 0.1, 0.11), gloss: 0.8, patches: 0.5 });
  return { look, paintGround: (x, z, light) => ground.paint(x, z, light) };
}

import { Light } from '../light/Light';
import { fromNearest, mix, onLine, smooth } from '../math';
import { fractalNoise, noise } from '../noise';
import { gatherSkylight, type LookUp } from '../scenery/SkyMirror';
import { masts, track } from './settings';

const { walls, lanes } = track;
/** Metres. No whole part of the way that the cars go in a frame, and more than twice that: else they seem to run backwards. */
const SEAMS = 16;
const DASHES = 10;
const BLOCKS = 8;
const MIDDLE_LINE = (lanes[0] + lanes[1]) / 2;

/** What the floodlights throw on a surface that faces (0, normalY, normalZ). */
function getFloodlight(x: number, y: number, z: number, normalY: number, normalZ: number): number {
  const nearest = Math.round(x / masts.every);
  let sum = 0;
  for (const mastZ of masts.z)
    for (let i = nearest - 2; i <= nearest + 2; i++) {
      const along = i * masts.every - x;
      const up = masts.height - y;
      const across = mastZ - z;
      const square = along * along + up * up + across * across;
      sum += Math.max(0, normalY * up + normalZ * across) / (square * Math.sqrt(square));
    }
  return (sum * masts.power) / Math.PI;
}

/** The light that road and walls throw back under the floodlights. */
export class Track {
  readonly lamp = new Light(masts.light.r, masts.light.g, masts.light.b);
  private readonly skylight: Light;
  private readonly lit = new Light();

  constructor(look: LookUp) {
    this.skylight = gatherSkylight(look, 6, 10);
  }

  paintRoad(x: number, z: number, texel: number, light: Light): void {
    const patches = 0.12 * fractalNoise(x * 0.025, z * 0.8, 5, 5) + 0.05 * noise(x * 2, z * 14, 6);
    let albedo = 0.062 * (1 + patches);
    let gloss = 0.5;
    if (z < walls.left && z > walls.right) {
      const fromLane = z - (Math.abs(z - lanes[0]) < Math.abs(z - lanes[1]) ? lanes[0] : lanes[1]);
      const tyreMarks =
        Math.exp(-(((Math.abs(fromLane) - 0.82) / 0.34) ** 2)) *
        (0.62 + 0.3 * fractalNoise(x * 0.02, z * 2.2, 4, 15));
      albedo *= 1 - 0.5 * tyreMarks - 0.12 * Math.exp(-((fromLane / 1.6) ** 4));
      gloss += 0.6 * tyreMarks;
      // Seams and dashes are what rushes by: without them the road seems to stand still.
      albedo *=
        1 -
        0.45 * onLine(fromNearest(x, SEAMS), 0.09, 0.1) -
        0.3 * onLine(fromNearest(x - 1.3, SEAMS / 3), 0.04, 0.1) * smooth(0.1, 0.5, noise(x * 0.05, 2, 21));
      const dash = onLine(fromNearest(x, DASHES), 1.75, 0.1);
      const line = Math.max(
        dash * onLine(z - MIDDLE_LINE, 0.09, texel),
        onLine(z - walls.left + 0.75, 0.07, texel),
        onLine(z - walls.right - 0.75, 0.07, texel),
      );
      albedo = mix(albedo, 0.55, line * (0.8 + 0.2 * fractalNoise(x * 0.3, z * 3, 3, 8)));
    } else {
      const grass = smooth(0.4, 3.5, z > walls.left ? z - walls.left : walls.right - z);
      albedo = mix(albedo * 0.9, 0.03 * (1 + 0.4 * fractalNoise(x * 0.1, z * 0.4, 5, 25)), grass);
      gloss *= 1 - grass;
    }
    const flood = getFloodlight(x, 0, z, 1, 0);
    const fromWall = Math.min(1, Math.abs(z - walls.left) / 0.5, Math.abs(z - walls.right) / 0.5);
    light
      .copy(this.lamp, flood * (albedo + 0.006 * gloss))
      .add(this.skylight, albedo * 1.2 + gloss * 0.05)
      .scale(fromWall * 0.35 + 0.65);
  }

  paintWall(x: number, y: number, z: number, light: Light): void {
    const up = y / walls.height;
    const joint = onLine(fromNearest(x, BLOCKS), 0.02, 0.05);
    const stains = 1 + 0.08 * fractalNoise(x * 0.2, y * 2, 4, 9);
    const concrete = 0.42 * stains * (1 - 0.5 * joint) * (0.62 + 0.38 * smooth(0, 0.35, up));
    const redBand = smooth(0.8, 0.83, up) * (1 - smooth(0.95, 0.98, up)) * 0.85;
    const flood = getFloodlight(x, y, z, 0.35, z > 0 ? -0.94 : 0.94);
    // Red and white by turns, as on a kerb. Boards take their red from the block at 160 m.
    const white = 0.5 * smooth(1.9, 2.1, Math.abs(fromNearest(x, BLOCKS)));
    this.lit.copy(this.lamp, flood * 0.9).add(this.skylight, 0.6);
    light
      .set(
        mix(concrete, 0.3 + white, redBand),
        mix(concrete, 0.035 + 1.45 * white, redBand),
        mix(concrete, 0.03 + 1.4 * white, redBand),
      )
      .multiply(this.lit);
  }
}

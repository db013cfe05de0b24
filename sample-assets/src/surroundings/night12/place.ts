/*
 * Traces rays through a hall that is a plain box. For each ray, paint finds the nearest surface,
 * has the painter of the ceiling, wall or floor fill the light, and returns the distance; trace
 * then veils that light with haze by this distance. No further rays are sent: the painters work
 * out the light of strips and walls by formula from the point that was hit.
 */
import { Light } from '../light/Light';
import { fromNearest, mix, onLine, smooth } from '../math';
import { fractalNoise, hash, noise } from '../noise';
import type { PlaceSource, Ray } from '../tracing/Place';
import { cove, darkness, hall, haze, strips } from './settings';

const { halfWidth, height, halfLength } = hall;
const toLight = ({ r, g, b }: { r: number; g: number; b: number }) => new Light(r, g, b);
/** Bright things shine through the haze. */
const LAMP = 2;

/** How much of the strips' light a point gets whose surface faces (0, normalY, normalZ). */
function getStripLight(y: number, z: number, normalY: number, normalZ: number): number {
  let sum = 0;
  for (const stripZ of strips.z) {
    const up = height - 0.02 - y;
    const across = stripZ - z;
    const square = up * up + across * across;
    const facing = normalY * up + normalZ * across;
    // The light of an endless strip, summed along its length in closed form. For a floor point 2
    // below a strip, facing and up are 2 and square is 4, which gives 4 / 16, a quarter of the
    // width. Strips behind the surface add nothing.
    if (facing > 0) sum += (strips.width * facing * up) / (2 * square * Math.sqrt(square));
  }
  return sum;
}

/** How the light from the top of a wall falls off below it. */
function getWash(y: number): number {
  // The 0.12 puts the source a little above the wall, so the light stays finite at the top: about
  // 1.17 there, but 0.03 at 2 metres below.
  const below = height - y + 0.12;
  return 0.035 / (below * below + 0.02) + 0.055 / (below + 0.25);
}

/** Smaller patches of the polished floor shine a little more. */
const stainsAt = (x: number, z: number) => fractalNoise(x * 0.35, z * 0.35, 5, 21);

/** A long, low, dark hall with lines of light along its ceiling and light washing down its walls. */
export const night12Place: PlaceSource = {
  module: import.meta.url,
  create() {
    const strip = toLight(strips.light);
    const wash = toLight(cove);
    const far = toLight(darkness);
    const air = toLight(haze);
    const white = new Light(1, 1, 1);

    const paintCeiling = (x: number, z: number, texel: number, light: Light) => {
      const albedo = 0.05 * (0.9 + 0.2 * fractalNoise(x * 0.2, z * 0.5, 3, 3));
      const fromWall = halfWidth - Math.abs(z);
      light.copy(white, albedo * 0.05).add(wash, (albedo * 0.06) / (fromWall * fromWall + 0.4));
      let isStrip = 0;
      for (const stripZ of strips.z) {
        const away = Math.abs(z - stripZ);
        isStrip = Math.max(isStrip, smooth(strips.width / 2 + texel, strips.width / 2 - texel, away));
        light.add(strip, 0.0022 * Math.exp(-away / 0.35));
      }
      light.mix(strip, isStrip);
    };

    const paintWall = (x: number, y: number, z: number, texel: number, light: Light) => {
      const { albedo, panelWidth, panelHeight } = hall.wall;
      // Panels are centred on multiples of their width, and the joints lie half a width beside
      // them. With a width of 2, x = 0.9 is in panel 0, x = 1.1 in panel 1, and the joint is at 1.
      const panel = Math.floor(x / panelWidth + 0.5);
      const joint = Math.max(
        onLine(fromNearest(x + panelWidth / 2, panelWidth), 0.012, texel),
        onLine(y - panelHeight, 0.01, texel) * 0.8,
      );
      const tone = 0.14 * (hash(panel, y > panelHeight ? 1 : 2) - 0.5);
      const stains = 0.2 * fractalNoise(x * 0.5, y * 0.9 + 5, 5, 7) + 0.07 * noise(x * 9, y * 9, 2);
      // Darkens the wall towards the floor: about 0.56 of the light is left at y = 0, all of it
      // from 0.35 up.
      const foot = smooth(-0.1, 0.35, y) * 0.5 + 0.5;
      const thrownBack = albedo * (1 + tone + stains) * (1 - 0.75 * joint) * foot;
      light
        .copy(strip, thrownBack * getStripLight(y, z, 0, -Math.sign(z)))
        .add(wash, thrownBack * getWash(y) * 2.4)
        .add(white, thrownBack * 0.02)
        .mix(wash, smooth(height - 0.1, height - 0.06, y), 0.9);
    };

    const paintFloor = (x: number, z: number, texel: number, longTexel: number, light: Light) => {
      const { albedo, slabLength, slabWidth } = hall.floor;
      const distance = Math.hypot(x, z);
      const joint = Math.max(
        onLine(fromNearest(x + slabLength / 2, slabLength), 0.006, longTexel),
        onLine(fromNearest(z + slabWidth / 2, slabWidth), 0.006, texel),
      );
      const stains = stainsAt(x, z);
      const grain = 0.06 * noise(x * 11, z * 11, 4);
      const thrownBack = albedo * (1 + 0.35 * stains + grain) * (1 - 0.6 * joint);
      light
        .copy(strip, thrownBack * getStripLight(0, z, 1, 0))
        .add(wash, (thrownBack * 0.25 * 0.35) / (0.5 + halfWidth - Math.abs(z)))
        .add(white, thrownBack * 0.03);
      // Polished: a broad mirror of the strips, as a camera sees it that kneels beyond the car.
      const fresnel = 0.04 + 0.96 * (1 - 1.3 / Math.hypot(distance, 5.5)) ** 5;
      const sheen = fresnel * (0.55 + 0.35 * stains);
      const isFar = smooth(5, 18, distance);
      const blur = 0.6 + (distance + 6) * 0.035;
      let mirrored = 0;
      for (const stripZ of strips.z) {
        // A bell curve for each strip. Dividing its height by blur * 2.5, nearly the root of 2 pi,
        // keeps the strip's total light the same while it spreads with distance.
        const away = (z * (1 + (height / 1.3) * 0.25) - stripZ) / blur;
        mirrored += (strips.width / (blur * 2.5)) * Math.exp(-0.5 * away * away);
      }
      light
        .add(strip, sheen * isFar * mirrored * 0.1)
        .add(far, sheen * isFar * 1.2)
        .add(wash, sheen * smooth(3, 10.5, Math.abs(z)) ** 2 * 0.012);
    };

    const paint = ({ x, y, z, dx, dy, dz, texel }: Ray, light: Light): number => {
      // The ray must start inside the hall. A direction without a part along an axis never meets
      // those two surfaces, hence Infinity.
      const toLevel = dy ? (dy > 0 ? height - y : -y) / dy : Infinity;
      const toSide = dz ? (Math.sign(dz) * halfWidth - z) / dz : Infinity;
      const toEnd = dx ? (Math.sign(dx) * halfLength - x) / dx : Infinity;
      const distance = Math.min(toLevel, toSide, toEnd);
      const hitX = x + dx * distance;
      const hitY = y + dy * distance;
      const hitZ = z + dz * distance;
      const wide = Math.max(0.004, distance * texel * 0.6);
      // Comparing for equality works, as Math.min returns one of the three numbers unchanged.
      if (distance === toLevel && dy > 0) paintCeiling(hitX, hitZ, wide, light);
      else if (distance === toSide) paintWall(hitX, hitY, hitZ, wide, light);
      else if (distance === toEnd) light.copy(far, 0.4 + (0.6 * hitY) / height);
      else {
        // On the floor a texel is stretched along the view: with dy = -0.1 ten times, and 100
        // times at most. Without this, far joints across the hall would flicker.
        const long = Math.max(wide, ((distance * texel) / Math.max(0.01, -dy)) * 0.6);
        paintFloor(hitX, hitZ, wide, long, light);
      }
      return distance;
    };

    return {
      // Uses the same stains as paintFloor, so gloss and painted sheen change in the same patches.
      getFloorGloss: (x, z) => (0.6 + 0.15 * stainsAt(x, z)) * smooth(60, 20, Math.hypot(x, z)),
      trace(ray, light) {
        // Paint must run first, as it fills the light that is veiled below. At a distance of 30
        // the share is about 0.19, and channels above LAMP get half of that.
        const share = 1 - Math.exp(-paint(ray, light) / 140);
        const veil = (value: number, into: number) => mix(value, into, value > LAMP ? share / 2 : share);
        light.set(veil(light.r, air.r), veil(light.g, air.g), veil(light.b, air.b));
      },
    };
  },
};

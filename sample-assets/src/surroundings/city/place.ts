/*
 * Finds what a ray from above a walled roof meets, and paints it. The wall ahead and the floor are
 * compared first; a ray that clears the wall may still land on the coping, and what is left goes
 * to the sky and the blurred skyline. Skylight and the mirrored horizon are gathered once in
 * `create` for the painters. The scratch lights `built` and `mirrored` are refilled on use, so
 * nothing may rely on their contents between calls.
 */
import { clamp } from '../../geometry/vector';
import { Light } from '../light/Light';
import { type Panorama, readPanorama } from '../light/LightPicture';
import { DEGREE, fromNearest, onLine, smooth } from '../math';
import { fractalNoise, hash, noise } from '../noise';
import { gatherSkylight, SkyMirror } from '../scenery/SkyMirror';
import type { PlaceSource, Ray } from '../tracing/Place';
import { createSky } from './createSky';
import { deck, lightLine } from './settings';

const { slab, parapet, halfLength, halfWidth } = deck;
/** Between these elevations the skyline gives way to the sky. */
const SKYLINE_FADE = { from: 21.5, to: 18 };

/** Slabs lie in running bond. */
const findSlab = (x: number, z: number) => {
  // `row & 1` is 1 for odd rows, negative ones too, which shifts them by half a slab. At x 3, z
  // 1.5 the row is 1 and `along` is 1.25 + 0.5 = 1.75: slab 1, three quarters of the way along.
  const row = Math.floor(z / slab.width);
  const along = x / slab.length + (row & 1) * 0.5;
  return { along, tone: hash(Math.floor(along), row, 3) - 0.5 };
};

/** A roof deck at blue hour: slabs, a low parapet with a line of light, and the city out of focus beyond. */
export const cityPlace: PlaceSource<{ skyline: Panorama }> = {
  module: import.meta.url,
  create({ skyline }) {
    const lookAtSky = createSky();
    const built = new Light();
    const look = (x: number, y: number, z: number, light: Light) => {
      const elevation = Math.asin(clamp(y, -1, 1)) / DEGREE;
      // The share falls to 0 at 21.5 degrees, just under the picture's top of 22, so the fade
      // never reads past its upper edge.
      const share = smooth(SKYLINE_FADE.from, SKYLINE_FADE.to, elevation);
      if (share < 1) lookAtSky(x, y, z, light);
      if (share > 0) {
        readPanorama(skyline, x, y, z, built);
        light.mix(built, share);
      }
    };
    const skylight = gatherSkylight(lookAtSky);
    const horizon = new SkyMirror(look, [2, 4, 7, 11, 16], 120);
    const warm = new Light(lightLine.color.r, lightLine.color.g, lightLine.color.b);
    const mirrored = new Light();

    const paintSlabs = ({ dx, dy, dz, texel }: Ray, x: number, z: number, away: number, light: Light) => {
      const distance = Math.hypot(x, z);
      // A pixel covers more floor the flatter the ray strikes, hence the division by `-dy`. Joints
      // are drawn for this footprint and have faded out by the time it reaches 0.16, where they
      // would be too fine to draw cleanly.
      const longTexel = Math.max(0.004, ((away * texel) / -dy) * 0.6);
      const { along, tone } = findSlab(x, z);
      const joint =
        Math.max(
          onLine(fromNearest(along, 1) * slab.length, 0.005, longTexel),
          onLine(fromNearest(z, slab.width), 0.005, longTexel),
        ) * smooth(0.16, 0.02, longTexel);
      const stains = fractalNoise(x * 0.25, z * 0.25, 4, 5);
      const grain = 0.05 * noise(x * 13, z * 13, 7);
      const albedo = slab.albedo * (1 + 0.16 * tone + 0.14 * stains + grain) * (1 - 0.55 * joint);
      const polish = clamp(0.42 + 0.28 * tone + 0.5 * stains, 0.05, 1) * (1 - 0.6 * joint);
      // The sheen that a kneeling photographer sees.
      const fresnel = 0.04 + 0.96 * (1 - 1.25 / Math.hypot(distance, 5.5)) ** 5;
      const fromEdge = Math.min(halfLength - Math.abs(x), halfWidth - Math.abs(z));
      const glow = 0.3 / (0.25 + fromEdge * fromEdge * 0.55);
      horizon.read(dx, dz, mirrored);
      // Within 3 metres of the middle the slabs mirror only the horizon's mean, and from 14 metres
      // the horizon in the ray's own direction.
      mirrored.mix(horizon.mean, 1 - smooth(3, 14, distance));
      light
        .copy(skylight, albedo * 1.15)
        .add(warm, albedo * glow * 1.5 + fresnel * 0.35 * Math.exp(-fromEdge / 1.6) * polish)
        .add(mirrored, fresnel * (0.16 + 0.44 * polish));
    };

    const paintParapet = (along: number, y: number, texel: number, light: Light) => {
      const joint = onLine(fromNearest(along, 3.6), 0.006, texel);
      const lineY = parapet - lightLine.below;
      const shine = (smooth(texel + 0.014, 0, Math.abs(y - lineY)) * 0.03) / (0.03 + texel);
      const below = Math.max(0, lineY - y);
      const stains = 1 + 0.1 * fractalNoise(along * 0.7, y * 2, 4, 3);
      const albedo = deck.parapetAlbedo * stains * (1 - 0.5 * joint);
      const coping = smooth(parapet - 0.13 - texel, parapet - 0.13 + texel, y);
      const lit = y < lineY ? 0.055 / (below * below + 0.035) + 0.25 : 0;
      light
        .copy(skylight, albedo * 0.5)
        .add(warm, albedo * lit * (1 - coping))
        .mix(warm, shine, lightLine.gain);
    };

    return {
      isDetailed: (elevation) => elevation < 1 && elevation > -16,
      getFloorGloss(x, z) {
        const { along, tone } = findSlab(x, z);
        const fromJoint = Math.min(
          Math.abs(fromNearest(along, 1)) * slab.length,
          Math.abs(fromNearest(z, slab.width)),
        );
        // The stain noise takes the same arguments as in `paintSlabs`, so that glossy patches lie
        // where the painted ones do; change both together.
        const polish = 0.45 + 0.3 * tone + 0.45 * fractalNoise(x * 0.25, z * 0.25, 4, 5);
        return clamp(polish, 0.05, 1) * (fromJoint < 0.02 ? 0.75 : 1);
      },
      trace(ray, light) {
        const { x, y, z, dx, dy, dz, texel } = ray;
        // `Math.sign` picks the wall ahead of the ray, so the start must lie inside the walls. A
        // ray parallel to a pair of walls gets Infinity and never meets them.
        const toSide = dz ? (Math.sign(dz) * halfWidth - z) / dz : Infinity;
        const toEnd = dx ? (Math.sign(dx) * halfLength - x) / dx : Infinity;
        const toWall = Math.min(toSide, toEnd);
        const toFloor = dy < 0 ? -y / dy : Infinity;
        if (toFloor < toWall) {
          paintSlabs(ray, x + dx * toFloor, z + dz * toFloor, toFloor, light);
          return;
        }
        const wallY = y + dy * toWall;
        if (wallY < parapet) {
          const along = toEnd < toSide ? z + dz * toWall : x + dx * toWall;
          paintParapet(along, wallY, Math.max(0.004, toWall * texel * 0.6), light);
          return;
        }
        // A ray that clears the wall's inner face can still come down on its top: from height 3.2
        // it may cross 0.95 at 19.2 metres out, which is within 19 + 0.4.
        const toCoping = dy < 0 ? (parapet - y) / dy : 0;
        const isCoping =
          toCoping > 0 &&
          Math.abs(x + dx * toCoping) < halfLength + deck.coping &&
          Math.abs(z + dz * toCoping) < halfWidth + deck.coping;
        if (isCoping) light.copy(skylight, 0.2);
        else look(dx, dy, dz, light);
      },
    };
  },
};

/*
 * Works out the light along a ray directly, with no bounces: first the floor or the round wall,
 * then the overhead box, then a side box. A later layer is mixed over the earlier ones by how far
 * inside its edges the ray passes. `light` is overwritten with the result, which is almost grey.
 */
import { mix, smooth } from '../math';
import type { PlaceSource } from '../tracing/Place';
import { studio } from './settings';

const { radius, top, sides, wall, floor } = studio;
/** The boxes of light hang over the middle of the car, not over the origin. */
const CENTRE = 0.4;

/** A photographer's studio, as the car reflects it. */
export const studioPlace: PlaceSource = {
  module: import.meta.url,
  create: () => ({
    trace({ x, y, z, dx, dy, dz }, light) {
      const flat = Math.hypot(dx, dz);
      // Straight up, Infinity times a `flat` of 0 is NaN; the comparison below then fails and the
      // ray takes the wall branch.
      const toFloor = dy < 0 ? -y / dy : Infinity;
      let shine: number;
      if (toFloor * flat < radius) {
        const distance = Math.hypot(x + dx * toFloor, z + dz * toFloor);
        shine = floor * (0.55 + 1.6 * Math.exp(-((distance / 4.6) ** 2)));
      } else {
        const height = y + (dy * radius) / Math.max(flat, 1e-4);
        shine = wall * (0.3 + 0.85 * smooth(0, 3, height) * smooth(14, 3, height));
        shine = mix(shine, 0.05, smooth(0.5, 0.85, dy));
      }
      if (dy > 0) {
        const away = (top.y - y) / dy;
        const hitX = x + dx * away;
        // Negative inside the box. The larger overshoot of the two axes counts, so a ray must be
        // within both for the full light.
        const outside = Math.max(
          Math.abs(hitX - CENTRE) - top.halfLength,
          Math.abs(z + dz * away) - top.halfWidth,
        );
        const fall = 0.72 + 0.28 * smooth(-1, 1, hitX / top.halfLength);
        shine = mix(shine, top.light * fall, smooth(0.1, -0.22, outside));
      }
      if (Math.abs(dz) > 1e-4) {
        const away = (Math.sign(dz) * sides.z - z) / dz;
        const hitY = y + dy * away;
        const outside = Math.max(
          Math.abs(x + dx * away - CENTRE) - sides.halfLength,
          sides.from - hitY,
          hitY - sides.to,
        );
        const fall = 0.45 + 0.55 * smooth(sides.from, sides.to, hitY);
        shine = mix(shine, sides.light * fall, smooth(0.08, -0.2, outside));
      }
      light.set(shine, shine * 0.995, shine);
    },
  }),
};

/*
 * Finds what a reflected ray meets on the drag strip: a wall, the ground or the sky. Walls and
 * ground are painted by the same `Track` that paints the picture's strips, so reflection and scene
 * match. Rays that climb then get the floodlights' glow on top.
 */
import { smooth } from '../math';
import type { PlaceSource } from '../tracing/Place';
import { createSky } from './createSky';
import { masts, track } from './settings';
import { Track } from './Track';

const { walls } = track;
/** Farther away, there is only sky. */
const FARTHEST = 300;

/** A drag strip under floodlights, as the car reflects it. */
export const trackPlace: PlaceSource = {
  module: import.meta.url,
  create() {
    const look = createSky();
    const surface = new Track(look);
    return {
      trace({ x, y, z, dx, dy, dz, texel }, light) {
        const toWall = dz ? ((dz > 0 ? walls.left : walls.right) - z) / dz : Infinity;
        const toRoad = dy < 0 ? -y / dy : Infinity;
        const wallY = y + dy * toWall;
        // The wall counts only if the ray meets it before the ground and between its foot and its
        // top. A falling ray that clears the top lands behind it, where the ground is still
        // painted up to FARTHEST.
        const isWall = toWall <= toRoad && toWall < FARTHEST && wallY >= 0 && wallY < walls.height;
        if (isWall) surface.paintWall(x + dx * toWall, wallY, z + dz * toWall, light);
        else if (toRoad < toWall || toRoad < FARTHEST)
          surface.paintRoad(x + dx * toRoad, z + dz * toRoad, Math.max(0.03, texel * toRoad), light);
        else look(dx, dy, dz, light);
        if (dy <= 0) return;
        for (const mastZ of masts.z)
          for (let i = -4; i <= 4; i++) {
            const along = i * masts.every + 6 - x;
            const up = masts.height - y;
            const across = mastZ - z;
            const distance = Math.hypot(along, up, across);
            const cosine = (along * dx + up * dy + across * dz) / distance;
            if (cosine <= 0.9) continue;
            // Angle times distance gives roughly the metres by which the ray misses the lamp: 0.1
            // radians at 30 m is 3 m. Rounding can lift the cosine past 1, where acos would give
            // NaN.
            const away = Math.acos(Math.min(1, cosine)) * distance;
            light.add(surface.lamp, 60 * smooth(1.5, 0.9, away) + 0.5 * Math.exp(-away / 1.4));
          }
      },
    };
  },
};

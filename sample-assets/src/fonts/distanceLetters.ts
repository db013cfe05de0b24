/*
 * Draws letters as distance fields. Outlines in ems are scaled to texels and split into lines;
 * then the signed distance from each texel's centre to the nearest line becomes its alpha. A code
 * without an outline is left out, while one with an outline but no contours keeps its advance and
 * has no picture.
 */
import { clamp, type Vec2 } from '../geometry/vector';
import type { Face } from './Face';
import type { Letter, Picture } from './letters';

type Line = [start: Vec2, end: Vec2];

/** How far a place lies from the outline; negative outside. */
function measureDistance(lines: Line[], x: number, y: number): number {
  let nearest = Number.POSITIVE_INFINITY;
  let windings = 0;
  for (const [[ax, ay], [bx, by]] of lines) {
    const dx = bx - ax;
    const dy = by - ay;
    // A line of no length divides by 1 here instead of 0, and the distance is then that to its
    // start.
    const along = clamp(((x - ax) * dx + (y - ay) * dy) / (dx * dx + dy * dy || 1));
    const offX = ax + dx * along - x;
    const offY = ay + dy * along - y;
    nearest = Math.min(nearest, offX * offX + offY * offY);
    // Counts the lines to the right of the point, by direction. Each line holds just one of its
    // two ends, so a corner between two rising lines counts once, and a level line never gets as
    // far as the division by `dy`.
    if (ay <= y !== by <= y && x < ax + ((y - ay) / dy) * dx) windings += ay < by ? 1 : -1;
  }
  return windings ? Math.sqrt(nearest) : -Math.sqrt(nearest);
}

function drawField(contours: Vec2[][], size: number, spread: number): Picture {
  // Outlines rise with y, but picture rows go down.
  const pixels = contours.map((contour) => contour.map(([x, y]): Vec2 => [x * size, -y * size]));
  const lines = pixels.flatMap((contour) =>
    contour.map((point, i): Line => [point, contour[(i + 1) % contour.length]!]),
  );
  const xs = lines.map(([[x]]) => x);
  const ys = lines.map(([[, y]]) => y);
  const left = Math.floor(Math.min(...xs)) - spread;
  const top = Math.floor(Math.min(...ys)) - spread;
  const width = Math.ceil(Math.max(...xs)) + spread - left;
  const height = Math.ceil(Math.max(...ys)) + spread - top;
  const alpha = new Uint8Array(width * height);
  for (let row = 0; row < height; row++) {
    for (let column = 0; column < width; column++) {
      const distance = measureDistance(lines, left + column + 0.5, top + row + 0.5);
      // With a spread of 4, a texel on the outline gets 128, one 2 texels inside gets 191, and one
      // 4 outside gets 0.
      alpha[row * width + column] = Math.round(255 * clamp(0.5 + distance / (2 * spread)));
    }
  }
  return { x: left, y: top, width, height, alpha };
}

/** Letters whose alpha tells the distance from their outline, up to `spread` texels: sharp at any size. */
export function drawDistanceLetters(face: Face, size: number, codes: number[], spread: number): Letter[] {
  return codes.flatMap((code) => {
    const outline = face.outline(code);
    if (!outline) return [];
    const { contours, advance } = outline;
    const picture = contours.length ? drawField(contours, size, spread) : undefined;
    return { code, advance: Math.round(advance * size), picture };
  });
}

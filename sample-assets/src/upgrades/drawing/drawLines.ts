import type { Studio } from '../design';
import type { Material } from './materials';
import type { PlacedPart } from './PlacedPart';
import type { Picture } from './rasterize';

interface Drawing {
  picture: Required<Picture>;
  normals: Float32Array;
  colours: Float32Array;
}

/** Gaps smaller than this, in half diagonals of the part, are none. */
const GAP = 0.015;
const GAP_STRENGTH = 25;
const CREASE = 0.9;

/** Draws over the light: bright lines on near edges and creases, dark seams on what lies behind them. */
export function drawLines(
  part: PlacedPart,
  materials: Material[],
  { edge, seam, crease }: Studio['lines'],
  { picture, normals, colours }: Drawing,
): void {
  const { width, height, nearness, triangles } = picture;
  const { solids, reach } = part;
  const solidAt = (pixel: number) => solids[triangles[pixel]!];
  const steps = [-1, 1, -width, width];
  for (let row = 1; row < height - 1; row++) {
    for (let at = row * width + 1; at < (row + 1) * width - 1; at++) {
      const triangle = triangles[at]!;
      if (triangle < 0) continue;
      const own = solids[triangle];
      let light = 0;
      let dark = 0;
      for (const step of steps) {
        const next = at + step;
        if (triangles[next]! < 0) {
          light = 1;
          continue;
        }
        // Nearness runs straight across a plane: the pixel on the other side tells what to expect on this one.
        const before = at - step;
        const isSame = triangles[before]! >= 0 && solidAt(before) === own;
        const expected = isSame ? 2 * nearness[at]! - nearness[before]! : nearness[at]!;
        const gap = (1 / nearness[next]! - 1 / expected) / reach;
        if (gap > GAP) {
          light = Math.max(light, Math.min(1, gap * GAP_STRENGTH));
        } else if (gap < -GAP) {
          dark = Math.max(dark, Math.min(1, -gap * GAP_STRENGTH));
        } else {
          const slope =
            normals[at * 3]! * normals[next * 3]! +
            normals[at * 3 + 1]! * normals[next * 3 + 1]! +
            normals[at * 3 + 2]! * normals[next * 3 + 2]!;
          if (slope < CREASE) light = Math.max(light, crease * Math.min(1, (CREASE - slope) * 3));
          if (solidAt(next) !== own) dark = Math.max(dark, 0.5);
        }
      }
      const added = light * (1 - dark) * materials[part.materials[triangle]!]!.line;
      for (let k = 0; k < 3; k++)
        colours[at * 3 + k] = colours[at * 3 + k]! * (1 - seam * dark) + edge[k]! * added;
    }
  }
}

/*
 * Adds a curved sheet as two grids of vertices, half the thickness to either side of a middle
 * surface. That surface runs between the smoothed hub and tip curves, whose points give a radius,
 * a height y and an angle about the y axis. Normals and tangents come from the differences between
 * neighbouring grid points.
 */
import { addScaled, cross, mix, normalize, scale, subtract, type Vec3 } from '../../geometry/vector';
import type { BladePoint, PartNode } from '../design';
import { smoothAt } from './path';
import type { Solid } from './Solid';

const RADIANS = Math.PI / 180;
const LENGTH_STEPS = 14;
const HEIGHT_STEPS = 6;

/** A thin sheet between two curves. */
export function addBlade(
  solid: Solid,
  { hub, tip }: { hub: BladePoint[]; tip: BladePoint[] },
  { thick = 0.012 }: PartNode,
): void {
  // Spreads each curve over all steps, so hub and tip may have different numbers of points. With
  // three points, step 7 of 14 lands on the middle one.
  const along = (curve: BladePoint[], i: number) => smoothAt(curve, (i / LENGTH_STEPS) * (curve.length - 1));
  /** Beyond an edge it is the edge. */
  const at = (i: number, j: number): Vec3 => {
    // Lets the normals below ask for neighbours past the border: there the difference spans one
    // step instead of two, and normalizing evens that out.
    const [length, height] = [Math.min(LENGTH_STEPS, Math.max(0, i)), Math.min(HEIGHT_STEPS, Math.max(0, j))];
    const [radius, y, degrees] = mix(along(hub, length), along(tip, length), height / HEIGHT_STEPS);
    return [radius * Math.cos(degrees * RADIANS), y, -radius * Math.sin(degrees * RADIANS)];
  };
  for (const facing of [-1, 1]) {
    const ids: number[] = [];
    for (let i = 0; i <= LENGTH_STEPS; i++) {
      for (let j = 0; j <= HEIGHT_STEPS; j++) {
        const lengthwise = subtract(at(i + 1, j), at(i - 1, j));
        const normal = normalize(cross(lengthwise, subtract(at(i, j + 1), at(i, j - 1))));
        ids.push(
          solid.addVertex(
            addScaled(at(i, j), normal, (thick / 2) * facing),
            scale(normal, facing),
            normalize(lengthwise),
            i / LENGTH_STEPS,
            j / HEIGHT_STEPS,
          ),
        );
      }
    }
    const row = HEIGHT_STEPS + 1;
    for (let i = 0; i < LENGTH_STEPS; i++) {
      for (let j = 0; j < HEIGHT_STEPS; j++) {
        // Each step in length adds 7 vertices: i = 2 and j = 3 give the quad 17, 18, 25, 24.
        const first = i * row + j;
        solid.addQuad(ids[first]!, ids[first + 1]!, ids[first + row + 1]!, ids[first + row]!);
      }
    }
  }
}

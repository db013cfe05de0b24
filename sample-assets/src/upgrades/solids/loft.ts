/*
 * Carries a flat outline up through rows of height and scale, and caps it at the first and last
 * row. Outline y becomes -z, so what runs against the clock still does when seen from above.
 */
import type { PartNode } from '../design';
import { fillOutline } from './fillOutline';
import type { OutlinePoint } from './outline';
import type { Solid } from './Solid';
import { drawShape } from './shapes';

/** An outline in x and z, carried up through rows of [height, scale]. */
export function addLoft(
  solid: Solid,
  rows: [number, number][],
  { section = [], edge = 0.01 }: PartNode,
): void {
  const pieces = drawShape(section, edge);
  for (let i = 1; i < rows.length; i++) {
    const [lower, upper] = [rows[i - 1]!, rows[i]!];
    // How far the wall leans in for each unit of height: scale 1 at height 0 and 0.5 at height 2
    // give 0.25. Rows at the same height divide by 1 instead of 0.
    const slope = (lower[1] - upper[1]) / (upper[0] - lower[0] || 1);
    const addVertex = ({ x, y: z, nx, ny: nz, along }: OutlinePoint, [height, scale]: [number, number]) =>
      solid.addVertex(
        [x * scale, height, -z * scale],
        [nx, slope * (x * nx + z * nz), -nz],
        [-nz, 0, -nx],
        along,
        height,
      );
    for (const [from, to] of pieces) {
      solid.addQuad(
        addVertex(from, lower),
        addVertex(to, lower),
        addVertex(to, upper),
        addVertex(from, upper),
      );
    }
  }
  // The pieces form a closed ring, so their starting points alone give the outline.
  const { points, triangles } = fillOutline(pieces.map(([{ x, y }]) => [x, y]));
  for (const [[height, scale], facing] of [
    [rows[0]!, -1],
    [rows.at(-1)!, 1],
  ] as const) {
    const ids = points.map(([x, z]) =>
      solid.addVertex([x * scale, height, -z * scale], [0, facing, 0], [1, 0, 0], x, z),
    );
    for (const [a, b, c] of triangles) solid.addTriangle(ids[a!]!, ids[b!]!, ids[c!]!);
  }
}

/*
 * Gives flat outlines a thickness: walls with bevelled rims round each outline, and a filled lid
 * at the back and at the front. The first outline is the outer one and the others are holes in it.
 * Walls and lids move their rims with the same `shift`, so that they meet, and all vertices pass
 * through one function that tapers and bends them.
 */
import type { Vec2, Vec3 } from '../../geometry/vector';
import type { HoleCircle, Outline, PartNode } from '../design';
import { fillOutline } from './fillOutline';
import type { OutlinePiece, OutlinePoint } from './outline';
import { multiply, place } from './placement';
import type { Solid } from './Solid';
import { drawShape, repeatHole } from './shapes';

type Shapes = NonNullable<PartNode['extrude']>;

/** One outline, or an outer one and holes. */
function listOutlines(shapes: Shapes): Outline[] {
  // An outline may be an object or a list of points. A number at the start of the first entry
  // shows that this entry is a point, so the whole is one outline; otherwise it is a list of them.
  const isSingle = !Array.isArray(shapes) || typeof (shapes[0] as unknown[])[0] === 'number';
  const list = (isSingle ? [shapes] : shapes) as (Outline | HoleCircle)[];
  return list.flatMap((shape) => ('around' in shape ? repeatHole(shape) : [shape]));
}

/** Moves a point of the outline out, by less than nothing inwards. `side` is -1 for holes. */
function shift({ x, y, nx, ny, tip }: OutlinePoint, out: number, side: number): Vec2 {
  // Moving in by more than the corner's rounding would make its points cross, so they follow the
  // corner instead. With a bevel of 0.014, a rounding of 0.005 does so and one of 0.02 does not.
  if (side > 0 && tip && tip.rounding < -out) {
    return [tip.corner[0] + tip.move[0] * out, tip.corner[1] + tip.move[1] * out];
  }
  // For a hole the two minus signs cancel: its bevel moves along the normal, while that of the
  // outer outline moves against it.
  return [x + nx * side * out, y + ny * side * out];
}

/** Outlines of x and y, thick from z = 0 on. `bevel` rounds both rims. */
export function addExtrusion(solid: Solid, shapes: Shapes, node: PartNode): void {
  const { depth = 0, edge = 0.02, bend, taper = 1 } = node;
  // At most half the depth, so that the two bevels meet but do not overlap.
  const bevel = Math.min(node.bevel ?? 0.014, depth / 2);
  // From 1 at the back to `taper` at the front: a taper of 0.5 gives 0.75 halfway. It needs a
  // depth above 0.
  const scaleAt = (z: number) => 1 + ((taper - 1) * z) / depth;

  const addVertex = ([x, y]: Vec2, z: number, normal: Vec3, [tx, ty]: Vec2, u: number, v: number) => {
    const scale = scaleAt(z);
    const [across, height] = [x * scale, y * scale];
    if (!bend) return solid.addVertex([across, height, z], normal, [tx, ty, 0], u, v);
    // Wraps the shape round the y axis at radius `bend`, keeping widths at z = 0: with a bend of
    // 2, an `across` of 1 becomes an angle of 0.5 radians. Normal and tangent turn by the same
    // angle.
    const angle = across / bend;
    const [cos, sin] = [Math.cos(angle), Math.sin(angle)];
    const [nx, ny, nz] = normal;
    return solid.addVertex(
      [(bend + z) * sin, height, (bend + z) * cos],
      [nx * cos + nz * sin, ny, nz * cos - nx * sin],
      [tx * cos, ty, -tx * sin],
      u,
      v,
    );
  };

  /** From the back to the front: height, how far inwards, and where the normal leans to. */
  const rows = [
    [0, -bevel, -1],
    [bevel, 0, 0],
    [depth - bevel, 0, 0],
    [depth, -bevel, 1],
  ] as const;
  const addWall = (pieces: OutlinePiece[], side: number) => {
    for (const piece of pieces) {
      const ring = rows.map(([z, out, lean]) =>
        piece.map((point) => {
          // On the rims the normal leans mostly along z. Its length is not 1 there, which `Spot`
          // evens out; blending towards the upright wall makes the bevel look round.
          const flat = side * (lean ? 0.25 : 1);
          const normal: Vec3 = [point.nx * flat, point.ny * flat, lean];
          return addVertex(shift(point, out, side), z, normal, [-point.ny, point.nx], point.along, z);
        }),
      );
      // Three bands: back bevel, wall, front bevel. Each piece is one stretch between two points
      // and has its own vertices, so neighbours can meet at a sharp edge.
      for (let i = 0; i < 3; i++)
        solid.addQuad(ring[i]![0]!, ring[i]![1]!, ring[i + 1]![1]!, ring[i + 1]![0]!);
    }
  };
  const rimOf = (pieces: OutlinePiece[], side: number) => {
    const rim: Vec2[] = [];
    // The first point of each piece is enough, as the next piece goes on from its end. Points that
    // a corner has drawn together are kept once.
    for (const [from] of pieces) {
      const point = shift(from, -bevel, side);
      const last = rim.at(-1);
      if (!last || Math.hypot(point[0] - last[0], point[1] - last[1]) > 1e-6) rim.push(point);
    }
    return rim;
  };

  const outlines = listOutlines(shapes).map((shape) => drawShape(shape, edge));
  const [outer, ...holes] = outlines.map((pieces, i) => {
    const side = i ? -1 : 1;
    addWall(pieces, side);
    return rimOf(pieces, side);
  });
  const { points, triangles } = fillOutline(outer!, holes);
  for (const [z, facing] of [
    [0, -1],
    [depth, 1],
  ] as const) {
    // The lids use x and y as u and v, with the tangent along x to match.
    const ids = points.map((point) => addVertex(point, z, [0, 0, facing], [1, 0], ...point));
    for (const [a, b, c] of triangles) solid.addTriangle(ids[a!]!, ids[b!]!, ids[c!]!);
  }
}

/** A block round its own middle. `round` is for the corners seen along z. */
export function addBox(solid: Solid, size: Vec3, node: PartNode): void {
  const [x, y, z] = size.map((length) => length / 2) as Vec3;
  const { round = 0.02 } = node;
  const face: Outline = [
    [-x, -y, round],
    [x, -y, round],
    [x, y, round],
    [-x, y, round],
  ];
  // An extrusion starts at z = 0, so it begins half the depth further back: a box 0.4 deep runs
  // from -0.2 to 0.2. The node's other settings, such as `bevel`, still apply.
  const behind = solid.at(multiply(solid.matrix, place({ at: [0, 0, -z] })));
  addExtrusion(behind, face, { ...node, depth: z * 2 });
}

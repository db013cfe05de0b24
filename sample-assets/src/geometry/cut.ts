/*
 * Parts a triangle mesh along the line where a signed field is zero, and splits meshes whose edges
 * are too long. A cut first refines the triangles near the line in rounds, until straight cuts
 * through them come close enough or the rounds run out, and then clips the refined mesh separately
 * for either side. Both steps read the field through a cache by vertex number, which holds only
 * while those vertices keep their place and normal. Both sides come from the same refined mesh, so
 * their borders follow the same curve.
 */
import { detail } from './detail';
import type { Field } from './field';
import {
  addVertex,
  countVertices,
  createMesh,
  eachTriangle,
  edgeKey,
  normalOf,
  positionOf,
  splitEdges,
  type TriangleMesh,
  weldMesh,
} from './TriangleMesh';
import { add, distance, mix, normalize, scale, type Vec3 } from './vector';

interface CutOptions {
  /** Left free between the two parts. */
  gap?: number;
  /** By how much the cut may miss its line. */
  tolerance?: number;
  /** How often triangles are split before. */
  rounds?: number;
}

/**
 * Takes the place of a tolerance below 0.002 when shapes are coarse; larger ones are used as
 * given.
 */
const COARSE_TOLERANCE = 0.007;
/**
 * Triangles with no side as long as this are not split again, which ends the work at kinks of the
 * field that splitting cannot straighten.
 */
const SMALLEST_EDGE = 0.004;

/** Remembers a field's values at the vertices of a growing mesh. */
function sampleField(mesh: TriangleMesh, field: Field): (vertex: number) => number {
  // Filled on first request, so vertices added later are found too; a stored 0 counts as known.
  const values: (number | undefined)[] = [];
  return (vertex) => {
    values[vertex] ??= field(positionOf(mesh, vertex), normalOf(mesh, vertex));
    return values[vertex]!;
  };
}

/** Splits triangles where a straight cut through them would miss the curve. The surface stays as it is. */
function refineAlong(
  mesh: TriangleMesh,
  field: Field,
  levels: number[],
  tolerance: number,
): TriangleMesh | undefined {
  const value = sampleField(mesh, field);
  const marked = new Set<number>();
  // A straight cut takes the field in the middle of an edge to be the mean of its ends. With -0.01
  // and 0.01 at the ends and 0.003 in the middle, the error of 0.003 is more than twice the
  // default tolerance and the sign changes, so the edge misses.
  const misses = (a: number, b: number): boolean => {
    const middle = field(scale(add(positionOf(mesh, a), positionOf(mesh, b)), 0.5), normalOf(mesh, a));
    const [va, vb] = [value(a), value(b)];
    const error = Math.abs(middle - (va + vb) / 2);
    if (error <= tolerance * 2) return false;
    return levels.some((level) => {
      const [m, p, q] = [middle - level, va - level, vb - level];
      const isNear = Math.min(Math.abs(m), Math.abs(p), Math.abs(q)) < error + tolerance;
      // The last test catches a curve that comes close to the level between two ends on the same
      // side of it.
      return isNear && (m * p <= 0 || m * q <= 0 || Math.abs(m) < error);
    });
  };
  eachTriangle(mesh, (a, b, c) => {
    const sides = [
      [a, b],
      [b, c],
      [c, a],
    ] as const;
    const longest = Math.max(
      ...sides.map(([from, to]) => distance(positionOf(mesh, from), positionOf(mesh, to))),
    );
    // The field is read as a distance: if even the nearest corner is further from zero than the
    // longest side, the line counts as out of reach.
    const nearest = Math.min(Math.abs(value(a)), Math.abs(value(b)), Math.abs(value(c)));
    if (nearest > longest || longest < SMALLEST_EDGE) return;
    // One side that misses marks all three. Neighbours have the same keys for shared edges, so the
    // marks hold for them as well.
    if (sides.some(([from, to]) => misses(from, to)))
      for (const [from, to] of sides) marked.add(edgeKey(from, to));
  });
  return marked.size ? splitEdges(mesh, marked) : undefined;
}

/** What lies on one side of a level of the field. */
function clip(
  mesh: TriangleMesh,
  field: Field,
  value: (vertex: number) => number,
  level: number,
  sign: 1 | -1,
): TriangleMesh {
  const kept = createMesh();
  const numbers = new Int32Array(countVertices(mesh)).fill(-1);
  const crossings = new Map<number, number>();
  // Not negative on the side that is kept. A gap of 0.004 gives the inside level -0.002 and sign
  // -1, so a value of -0.005 has depth 0.003.
  const depth = (vertex: number) => sign * (value(vertex) - level);
  const keep = (vertex: number) => {
    if (numbers[vertex]! < 0)
      numbers[vertex] = addVertex(kept, positionOf(mesh, vertex), normalOf(mesh, vertex));
    return numbers[vertex]!;
  };
  /** The place where an edge meets the cut, found on the field itself: one straight step would leave a ragged line. */
  const crossing = (from: number, to: number) => {
    // Two triangles may run along their common edge in opposite directions. Sorted ends and one
    // remembered vertex give both the same point, so no crack opens.
    const [a, b] = from < to ? [from, to] : [to, from];
    const key = edgeKey(a, b);
    const known = crossings.get(key);
    if (known !== undefined) return known;
    const [pa, pb, na, nb] = [positionOf(mesh, a), positionOf(mesh, b), normalOf(mesh, a), normalOf(mesh, b)];
    let [low, high, atLow, atHigh] = [0, 1, depth(a), depth(b)];
    // One end is kept and the other is not, so the divisor cannot be zero. Depths of -0.01 and
    // 0.03 start the search at 0.25.
    let t = atLow / (atLow - atHigh);
    for (let round = 0; round < 6; round++) {
      const here = sign * (field(mix(pa, pb, t), normalize(mix(na, nb, t))) - level);
      if (Math.abs(here) < 1e-5) break;
      if (here < 0 === atLow < 0) [low, atLow] = [t, here];
      else [high, atHigh] = [t, here];
      // The change of sign stays between low and high; staying 5 percent away from both ends keeps
      // the search from creeping where the field bends.
      t = low + (high - low) * Math.min(0.95, Math.max(0.05, atLow / (atLow - atHigh)));
    }
    const vertex = addVertex(kept, mix(pa, pb, t), normalize(mix(na, nb, t)));
    crossings.set(key, vertex);
    return vertex;
  };
  const length = (a: number, b: number) => distance(positionOf(kept, a), positionOf(kept, b));

  eachTriangle(mesh, (a, b, c) => {
    const inside = [a, b, c].filter((vertex) => depth(vertex) >= 0).length;
    const turn = () => {
      // Turning the corners round keeps their order, and with it the side the triangle faces.
      [a, b, c] = [b, c, a];
    };
    if (inside === 3) kept.index.push(keep(a), keep(b), keep(c));
    else if (inside === 1) {
      while (depth(a) < 0) turn();
      kept.index.push(keep(a), crossing(a, b), crossing(c, a));
    } else if (inside === 2) {
      while (depth(c) >= 0) turn();
      // All four corners must be in the new mesh before its diagonals can be measured. They run p,
      // s, q, r round the quad, which is split along the shorter diagonal.
      const [q, r, p, s] = [crossing(b, c), crossing(c, a), keep(a), keep(b)];
      if (length(p, q) < length(s, r)) kept.index.push(p, s, q, p, q, r);
      else kept.index.push(p, s, r, s, q, r);
    }
  });
  return weldMesh(kept);
}

/** Cuts a mesh along a field's zero line. */
export function cutMesh(
  mesh: TriangleMesh,
  field: Field,
  { gap = 0, tolerance = 0.0005, rounds = 3 }: CutOptions = {},
): { inside: TriangleMesh; outside: TriangleMesh } {
  const accuracy = detail.isCoarse && tolerance < 0.002 ? COARSE_TOLERANCE : tolerance;
  // Positions and normals are copied to keep the caller's arrays out of the refining; the index
  // array is still the caller's own.
  let refined: TriangleMesh = {
    position: mesh.position.slice(),
    normal: mesh.normal.slice(),
    index: mesh.index,
  };
  for (let round = 0; round < rounds; round++) {
    const finer = refineAlong(refined, field, gap ? [-gap / 2, gap / 2] : [0], accuracy);
    if (!finer) break;
    refined = finer;
  }
  const value = sampleField(refined, field);
  return {
    // Clipping happens on reading, and again on each further reading, so take the result once and
    // keep it.
    get inside() {
      return clip(refined, field, value, -gap / 2, -1);
    },
    get outside() {
      return clip(refined, field, value, gap / 2, 1);
    },
  };
}

/** Splits triangles whose edges are longer than is wanted where they lie; 0 leaves them alone. */
export function refineMesh(
  mesh: TriangleMesh,
  longestEdge: (centre: Vec3) => number,
  rounds: number,
): TriangleMesh {
  // Here the caller gets its own mesh back, not a copy.
  if (detail.isCoarse) return mesh;
  let refined: TriangleMesh = {
    position: mesh.position.slice(),
    normal: mesh.normal.slice(),
    index: mesh.index,
  };
  for (let round = 0; round < rounds; round++) {
    const marked = new Set<number>();
    eachTriangle(refined, (a, b, c) => {
      const corners = [a, b, c].map((vertex) => positionOf(refined, vertex)) as [Vec3, Vec3, Vec3];
      // The limit is asked for at the triangle's centre, so two triangles may judge a shared edge
      // differently; one of them is enough to mark it.
      const longest = longestEdge(scale(add(add(corners[0], corners[1]), corners[2]), 1 / 3));
      if (!longest) return;
      for (const [from, to, i, j] of [
        [a, b, 0, 1],
        [b, c, 1, 2],
        [c, a, 2, 0],
      ] as const)
        if (distance(corners[i], corners[j]) > longest) marked.add(edgeKey(from, to));
    });
    if (!marked.size) break;
    refined = splitEdges(refined, marked);
  }
  return refined;
}

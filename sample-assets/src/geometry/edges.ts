import { detail } from './detail';
import {
  addVertex,
  createMesh,
  eachTriangle,
  edgeKey,
  normalOf,
  positionOf,
  type TriangleMesh,
} from './TriangleMesh';
import { add, addScaled, cross, length, normalize, scale, subtract, type Vec2, type Vec3 } from './vector';

/** Vertices along an open edge of a mesh, which lies on their left when seen from outside. */
export interface EdgeLoop {
  vertices: number[];
  isClosed: boolean;
}

/**
 * A section of what is joined to an edge: how far out of the mesh within its surface, how far along its normal, and,
 * where it should not follow from the neighbours, the section's own normal in the same two directions.
 */
export type ProfilePoint =
  [out: number, up: number] | [out: number, up: number, normalOut: number, normalUp: number];

/** The open edges of a mesh, without those that are to be skipped. */
export function findEdgeLoops(mesh: TriangleMesh, isSkipped?: (a: Vec3, b: Vec3) => boolean): EdgeLoop[] {
  const uses = new Map<number, number>();
  const eachSide = (visit: (from: number, to: number) => void) =>
    eachTriangle(mesh, (a, b, c) => {
      visit(a, b);
      visit(b, c);
      visit(c, a);
    });
  eachSide((from, to) => uses.set(edgeKey(from, to), (uses.get(edgeKey(from, to)) ?? 0) + 1));
  const next = new Map<number, number[]>();
  const isEntered = new Set<number>();
  eachSide((from, to) => {
    if (uses.get(edgeKey(from, to)) !== 1 || isSkipped?.(positionOf(mesh, from), positionOf(mesh, to)))
      return;
    const onwards = next.get(from);
    if (onwards) onwards.push(to);
    else next.set(from, [to]);
    isEntered.add(to);
  });
  const walk = (start: number): EdgeLoop => {
    const vertices = [start];
    for (;;) {
      const vertex = next.get(vertices.at(-1)!)?.pop();
      if (vertex === undefined) return { vertices, isClosed: false };
      if (vertex === start) return { vertices, isClosed: true };
      vertices.push(vertex);
    }
  };
  const loops: EdgeLoop[] = [];
  const starts = [...next.keys()];
  // Open lines first: walking one from its middle would break it in two.
  for (const start of [...starts.filter((vertex) => !isEntered.has(vertex)), ...starts])
    while (next.get(start)?.length) loops.push(walk(start));
  return loops.filter(({ vertices }) => vertices.length > 1);
}

const LONGEST_MITRE = 1.6;

/** At each vertex of a loop, the direction out of the mesh within its surface. */
function findOutwards({ vertices, isClosed }: EdgeLoop, points: Vec3[], normals: Vec3[]): Vec3[] {
  const last = vertices.length - 1;
  return points.map((point, i) => {
    const before = i > 0 ? points[i - 1] : isClosed ? points[last] : undefined;
    const after = i < last ? points[i + 1] : isClosed ? points[0] : undefined;
    const outOf = (from: Vec3, to: Vec3) => normalize(cross(normalize(subtract(to, from)), normals[i]!));
    const a = before ? outOf(before, point) : outOf(point, after!);
    const b = after ? outOf(point, after) : a;
    const sum = add(a, b);
    const size = length(sum);
    return size > 0.2 ? scale(sum, Math.min(LONGEST_MITRE, 2 / size) / size) : a;
  });
}

/** Normals of a profile, in its own two directions. */
const findProfileNormals = (profile: ProfilePoint[]): Vec2[] =>
  profile.map((point, i) => {
    if (point.length > 2) return [point[2]!, point[3]!];
    const a = profile[Math.max(0, i - 1)]!;
    const b = profile[Math.min(profile.length - 1, i + 1)]!;
    const [out, up] = [b[0] - a[0], b[1] - a[1]];
    const size = Math.hypot(out, up) || 1;
    return [-up / size, out / size];
  });

/** A strip with the given profile along a mesh's open edges, or along those loops of them that are named. */
export function createEdgeStrip(
  mesh: TriangleMesh,
  fullProfile: ProfilePoint[],
  loops: EdgeLoop[],
): TriangleMesh {
  const profile =
    detail.isCoarse && fullProfile.length > 3 ? [fullProfile[0]!, fullProfile.at(-1)!] : fullProfile;
  const profileNormals = findProfileNormals(profile);
  const strip = createMesh();
  const width = profile.length;
  for (const loop of loops) {
    const points = loop.vertices.map((vertex) => positionOf(mesh, vertex));
    const normals = loop.vertices.map((vertex) => normalOf(mesh, vertex));
    const outwards = findOutwards(loop, points, normals);
    const first = strip.position.length / 3;
    points.forEach((point, i) => {
      profile.forEach(([out, up], k) => {
        const [normalOut, normalUp] = profileNormals[k]!;
        addVertex(
          strip,
          addScaled(addScaled(point, outwards[i]!, out), normals[i]!, up),
          normalize(add(scale(normalize(outwards[i]!), normalOut), scale(normals[i]!, normalUp))),
        );
      });
    });
    const count = points.length;
    for (let i = 0; i < (loop.isClosed ? count : count - 1); i++)
      for (let k = 0; k < width - 1; k++) {
        const a = first + i * width + k;
        const b = first + ((i + 1) % count) * width + k;
        strip.index.push(a, a + 1, b + 1, a, b + 1, b);
      }
  }
  return strip;
}

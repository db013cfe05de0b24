/*
 * Builds one half of the car's body as a smooth triangle mesh and answers geometric questions
 * about it. The cage is mirrored and subdivided whole, but only its own half is turned into
 * triangles, with a density chosen per strip. BodySurface caches one projected picture per view
 * for hit, so the mesh must stay unchanged after the first one; near and contour walk the
 * triangles directly. Lines such as contour returns can go through levelOut to become evenly
 * spaced.
 */
import { type Field, type View, type ViewAxes, views } from '../geometry/field';
import type { GuidePoint } from '../geometry/solids';
import { subdivideCage } from '../geometry/subdivision';
import {
  addVertex,
  compactMesh,
  countVertices,
  createMesh,
  eachTriangle,
  edgeKey,
  normalOf,
  positionOf,
  type TriangleMesh,
} from '../geometry/TriangleMesh';
import { add, addScaled, dot, mix, normalize, scale, type Vec3 } from '../geometry/vector';
import { cage, type Density } from './design';

/** The cage with its other half; points on the middle are shared. */
function mirrorCage() {
  const vertices = cage.vertices.slice();
  // push returns the new length, so one less is the new point's index: after ten points the first
  // mirrored one gets 10. Points on the middle map to themselves, which keeps both halves joined.
  const opposite = cage.vertices.map(([x, y, z], i) =>
    Math.abs(z) < 1e-9 ? i : vertices.push([x, y, -z]) - 1,
  );
  const other = (i: number) => opposite[i]!;
  // Mirroring reverses a face's winding, so the copies list their corners as a, d, c, b. The
  // cage's own faces come first, because createBodySurface looks up grids by their numbers.
  return {
    vertices,
    faces: [
      ...cage.faces,
      ...cage.faces.map(([a, b, c, d]): (typeof cage.faces)[0] => [other(a), other(d), other(c), other(b)]),
    ],
    creases: [...cage.creases, ...cage.creases.map(([a, b, s]): Vec3 => [other(a), other(b), s])],
  };
}

/** The whole smooth body with z >= 0, before anything is cut. Its normals are exact, so reflections run smoothly. */
export function createBodySurface(density: Density): TriangleMesh {
  const { position, normal, size, grids } = subdivideCage(mirrorCage(), density.level);
  const { stations, columns } = cage;
  const topFaces = density.top.length * stations;
  const mesh = createMesh();
  const numbers = new Map<number, number>();
  // Adds a point to the new mesh at its first use. Faces that share a point so share its vertex,
  // and points skipped by the strides never get in.
  const use = (point: number): number => {
    let number = numbers.get(point);
    if (number === undefined) {
      const read = (array: Float64Array): Vec3 => [
        array[3 * point]!,
        array[3 * point + 1]!,
        array[3 * point + 2]!,
      ];
      const [place, direction] = [read(position), read(normal)];
      // An exact zero lets a mirrored copy meet this half without a slit or a kink in the shading.
      if (Math.abs(place[2]) < 1e-9) place[2] = direction[2] = 0;
      number = addVertex(mesh, place, direction);
      numbers.set(point, number);
    }
    return number;
  };
  const squaredLength = (a: number, b: number) => {
    const [p, q] = [positionOf(mesh, a), positionOf(mesh, b)];
    return (p[0] - q[0]) ** 2 + (p[1] - q[1]) ** 2 + (p[2] - q[2]) ** 2;
  };
  // With size 8, 4 steps give a stride of 2 and 16 steps a stride of 1. Steps below size must
  // divide it, or the strides would miss grid points.
  const strideFor = (steps: number) => Math.max(1, size / Math.min(size, steps));
  /** The sides' first and last columns continue the strips of the top, and must meet them point by point. */
  const stepsOfColumn = (column: number) =>
    density.top[column] ??
    (column < density.top.length + stations ? density.along : density.top[columns - 1 - column]!);

  cage.faces.forEach((_, face) => {
    const isTop = face < topFaces;
    const inSides = face - topFaces;
    const across = strideFor(
      isTop ? density.top[Math.floor(face / stations)]! : density.band[Math.floor(inSides / columns)]!,
    );
    // With three strips on top, ten stations and 16 columns, columns 0 to 2 take top[0] to top[2],
    // 3 to 12 take density.along, and 13 to 15 run back from top[2] to top[0].
    const along = strideFor(isTop ? density.along : stepsOfColumn(inSides % columns));
    const grid = grids[face]!;
    const width = size + 1;
    for (let j = 0; j < size; j += along)
      for (let i = 0; i < size; i += across) {
        const corner = j * width + i;
        const a = use(grid[corner]!);
        const b = use(grid[corner + across]!);
        const c = use(grid[corner + along * width + across]!);
        const d = use(grid[corner + along * width]!);
        if (squaredLength(a, c) <= squaredLength(b, d)) mesh.index.push(a, b, c, a, c, d);
        else mesh.index.push(a, b, d, b, c, d);
      }
  });
  return mesh;
}

const CELL = 0.05;
/**
 * Least cosine between a normal and the direction to the eye: beyond about 88.9 degrees a vertex
 * counts as turned away.
 */
const FACING = 0.02;

/** The body's triangles as seen from one side, sorted into the cells of a grid. */
interface Picture {
  x: Float64Array;
  y: Float64Array;
  nearness: Float64Array;
  cells: Map<number, number[]>;
}
/**
 * Keys stay distinct for j from -5000 to 4999, also with negative cells: (-1, 3) gives -9997.
 */
const cellKey = (i: number, j: number) => i * 10000 + j;

/** Answers questions about the uncut body. */
export class BodySurface {
  private readonly pictures = new Map<View, Picture>();

  constructor(readonly mesh: TriangleMesh) {}

  private draw(view: View): Picture {
    const known = this.pictures.get(view);
    if (known) return known;
    const { right, up, towardsEye }: ViewAxes = views[view];
    const count = countVertices(this.mesh);
    const picture: Picture = {
      x: new Float64Array(count),
      y: new Float64Array(count),
      nearness: new Float64Array(count),
      cells: new Map(),
    };
    for (let i = 0; i < count; i++) {
      const point = positionOf(this.mesh, i);
      picture.x[i] = dot(point, right);
      picture.y[i] = dot(point, up);
      picture.nearness[i] = dot(point, towardsEye);
    }
    let triangle = 0;
    eachTriangle(this.mesh, (...corners) => {
      // Skipped triangles are counted too, since hit uses this number to find the corners in the
      // mesh's index.
      const own = triangle++;
      if (corners.every((corner) => dot(normalOf(this.mesh, corner), towardsEye) < FACING)) return;
      const xs = corners.map((corner) => picture.x[corner]!);
      const ys = corners.map((corner) => picture.y[corner]!);
      // A triangle enters every cell that its bounding box touches, so hit needs to search one
      // cell only: x from 0.12 to 0.21 fills columns 2 to 4.
      for (let i = Math.floor(Math.min(...xs) / CELL); i <= Math.max(...xs) / CELL; i++)
        for (let j = Math.floor(Math.min(...ys) / CELL); j <= Math.max(...ys) / CELL; j++) {
          const cell = picture.cells.get(cellKey(i, j));
          if (cell) cell.push(own);
          else picture.cells.set(cellKey(i, j), [own]);
        }
    });
    this.pictures.set(view, picture);
    return picture;
  }

  /** The outermost point under a place in a view. */
  hit(view: View, atX: number, atY: number): GuidePoint | undefined {
    // The mesh ends at z = 0, so a place on the other half is looked up at its mirror image, and
    // the answer's z is turned back at the end.
    const isMirrored = view === 'top' ? atY < 0 : (view === 'front' || view === 'rear') && atX < 0;
    const x = isMirrored && view !== 'top' ? -atX : atX;
    const y = isMirrored && view === 'top' ? -atY : atY;
    const picture = this.draw(view);
    const { index } = this.mesh;
    let nearest = Number.NEGATIVE_INFINITY;
    let found: [a: number, b: number, c: number, toB: number, toC: number] | undefined;
    for (const triangle of picture.cells.get(cellKey(Math.floor(x / CELL), Math.floor(y / CELL))) ?? []) {
      const [a, b, c] = [index[3 * triangle]!, index[3 * triangle + 1]!, index[3 * triangle + 2]!];
      const [ax, ay] = [picture.x[a]!, picture.y[a]!];
      const [bx, by] = [picture.x[b]! - ax, picture.y[b]! - ay];
      const [cx, cy] = [picture.x[c]! - ax, picture.y[c]! - ay];
      const area = bx * cy - cx * by;
      if (Math.abs(area) < 1e-12) continue;
      // Weights of b and c; a has the rest. For corners (0, 0), (2, 0), (0, 2) and the place (0.5,
      // 1), area is 4, toB 0.25 and toC 0.5. The small tolerance below keeps places on a shared
      // edge from falling between two triangles.
      const toB = ((x - ax) * cy - cx * (y - ay)) / area;
      const toC = (bx * (y - ay) - (x - ax) * by) / area;
      if (toB < -1e-6 || toC < -1e-6 || toB + toC > 1 + 1e-6) continue;
      const base = picture.nearness[a]!;
      const nearness = base + toB * (picture.nearness[b]! - base) + toC * (picture.nearness[c]! - base);
      if (nearness > nearest) {
        nearest = nearness;
        found = [a, b, c, toB, toC];
      }
    }
    if (!found) return undefined;
    const [a, b, c, toB, toC] = found;
    const blend = (read: typeof positionOf) =>
      addScaled(
        addScaled(scale(read(this.mesh, a), 1 - toB - toC), read(this.mesh, b), toB),
        read(this.mesh, c),
        toC,
      );
    const point = blend(positionOf);
    const normal = normalize(blend(normalOf));
    if (isMirrored) {
      point[2] = -point[2];
      normal[2] = -normal[2];
    }
    return { point, normal };
  }

  /** The part that faces a view, in and near a field: less to cut from. */
  near(field: Field, view: View, mesh = this.mesh): TriangleMesh {
    const { towardsEye }: ViewAxes = views[view];
    const values: number[] = [];
    const valueAt = (vertex: number) => {
      const normal = normalOf(mesh, vertex);
      // A field is negative inside its shape. Vertices turned away get 9, far above the limit of
      // 0.06, but one corner below it keeps the triangle: 9, 9 and 0.05 stays, 9, 0.07 and 0.2
      // does not.
      values[vertex] ??= dot(normal, towardsEye) < FACING ? 9 : field(positionOf(mesh, vertex), normal);
      return values[vertex]!;
    };
    const index: number[] = [];
    eachTriangle(mesh, (a, b, c) => {
      if (Math.min(valueAt(a), valueAt(b), valueAt(c)) < 0.06) index.push(a, b, c);
    });
    return compactMesh({ ...mesh, index });
  }

  /** The horizontal section at a height, from the front's middle round to the rear's. */
  contour(height: number): GuidePoint[] {
    interface Crossing extends GuidePoint {
      edge: number;
    }
    const segments: Crossing[][] = [];
    const mesh = this.mesh;
    eachTriangle(mesh, (a, b, c) => {
      const crossings: Crossing[] = [];
      for (const [from, to] of [
        [a, b],
        [b, c],
        [c, a],
      ] as const) {
        const [p, q] = [positionOf(mesh, from), positionOf(mesh, to)];
        // A vertex exactly at the height counts as above, so a triangle has either no crossings or
        // two, and the division below never meets zero. From y 0.8 to 0.4 at height 0.5, t is
        // 0.75.
        if (p[1] < height === q[1] < height) continue;
        const t = (p[1] - height) / (p[1] - q[1]);
        const normal = normalize(mix(normalOf(mesh, from), normalOf(mesh, to), t));
        crossings.push({ edge: edgeKey(from, to), point: mix(p, q, t), normal });
      }
      if (crossings.length === 2) segments.push(crossings);
    });
    const byEdge = new Map<number, Crossing[][]>();
    for (const segment of segments)
      for (const { edge } of segment) byEdge.set(edge, [...(byEdge.get(edge) ?? []), segment]);
    const onMiddle = segments.flat().filter(({ point }) => Math.abs(point[2]) < 1e-6);
    // The line starts at the front, where x is smallest. The height has to cut the body on the
    // middle, as reduce throws on an empty list.
    let current = onMiddle.reduce((first, other) => (other.point[0] < first.point[0] ? other : first));
    const line: GuidePoint[] = [current];
    const used = new Set<Crossing[]>();
    for (;;) {
      // Each segment is walked once; the walk ends at an edge that has no unused segment.
      const segment = byEdge.get(current.edge)!.find((candidate) => !used.has(candidate));
      if (!segment) return line;
      used.add(segment);
      current = segment[0]!.edge === current.edge ? segment[1]! : segment[0]!;
      line.push(current);
    }
  }
}

/** Evenly spaced points on a line, with normals that are level and smooth. */
export function levelOut(line: GuidePoint[], step: number): GuidePoint[] {
  const level = line.map(({ point, normal }) => ({ point, normal: normalize([normal[0], 0, normal[2]]) }));
  const lengths = [0];
  for (let i = 1; i < level.length; i++) {
    const [a, b] = [level[i - 1]!.point, level[i]!.point];
    lengths.push(lengths[i - 1]! + Math.hypot(b[0] - a[0], b[1] - a[1], b[2] - a[2]));
  }
  // A length of 1.03 with step 0.1 gives 10 pieces of 0.103, so both ends are kept.
  const count = Math.max(2, Math.round(lengths.at(-1)! / step));
  let i = 0;
  let even = Array.from({ length: count + 1 }, (_, k): GuidePoint => {
    const at = (lengths.at(-1)! * k) / count;
    while (i < lengths.length - 2 && lengths[i + 1]! < at) i++;
    // Coinciding points are 0 apart; dividing by 1 instead gives t = 0 rather than NaN.
    const t = (at - lengths[i]!) / (lengths[i + 1]! - lengths[i]! || 1);
    const [from, to] = [level[i]!, level[i + 1]!];
    return { point: mix(from.point, to.point, t), normal: normalize(mix(from.normal, to.normal, t)) };
  });
  // Twice, each normal is blended with its neighbours in the weights 1, 2, 1; points and the two
  // end normals stay as they are.
  for (let round = 0; round < 2; round++)
    even = even.map(({ point, normal }, k) => {
      const [before, after] = [even[k - 1], even[k + 1]];
      if (!before || !after) return { point, normal };
      return { point, normal: normalize(addScaled(add(before.normal, after.normal), normal, 2)) };
    });
  return even;
}

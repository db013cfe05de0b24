/*
 * Turns a coarse cage of quads into a dense smooth surface. Each level splits every quad into four
 * and moves the points, then a last step puts them where endless subdivision would lead and
 * derives normals there. Points are shared by number between the faces' grids, so patches stay
 * joined without any welding. Numbers of old points survive a level, with edge points and then
 * face points added behind them, and the creases for the next level rely on that.
 */
import type { Vec3 } from './vector';

/** A coarse cage of quads around a smooth surface. Creases run along edges: the two ends and how sharp they are. */
export interface ControlCage {
  vertices: Vec3[];
  /**
   * Corners in turn round the face; neighbouring faces must run the same way round, or the walk
   * round a point breaks off.
   */
  faces: [number, number, number, number][];
  creases: [number, number, number][];
}

/** Every face of the cage keeps its own grid of point numbers, `size` quads wide, through all levels. */
interface Patches {
  points: Float64Array;
  size: number;
  grids: Int32Array[];
  /**
   * Sharpness by edge key, in the point numbers of the current level.
   */
  creases: Map<number, number>;
}

export interface LimitSurface {
  position: Float64Array;
  normal: Float64Array;
  size: number;
  grids: Int32Array[];
}

/**
 * The same key for both directions: 5 and 3 give 3 * 4194304 + 5 = 12582917. Point numbers must
 * stay below the factor, or keys of different edges could coincide.
 */
const edgeKey = (a: number, b: number) => (a < b ? a * 4194304 + b : b * 4194304 + a);

/** All quads, four point numbers each. */
function listQuads({ size, grids }: Patches): Int32Array {
  const width = size + 1;
  const quads = new Int32Array(grids.length * size * size * 4);
  let k = 0;
  for (const grid of grids)
    for (let j = 0; j < size; j++)
      for (let i = 0; i < size; i++) {
        const corner = j * width + i;
        // Grids are stored row by row, but the corners are listed round the quad. Entry c thus
        // belongs to quad c >> 2, and its neighbours there are one step on or back.
        for (const step of [0, 1, width + 1, width]) quads[k++] = grid[corner + step]!;
      }
  return quads;
}

interface Edge {
  ends: [number, number];
  faces: number[];
  sharpness: number;
}

/** One step of Catmull and Clark's rules, with creases that lose sharpness from step to step. */
function subdivide(patches: Patches): Patches {
  const { points, size, grids, creases } = patches;
  const pointCount = points.length / 3;
  const quads = listQuads(patches);
  const faceCount = quads.length / 4;
  const edgeNumbers = new Map<number, number>();
  const edges: Edge[] = [];
  for (let face = 0; face < faceCount; face++)
    for (let k = 0; k < 4; k++) {
      const ends: [number, number] = [quads[4 * face + k]!, quads[4 * face + ((k + 1) & 3)]!];
      const key = edgeKey(...ends);
      const known = edgeNumbers.get(key);
      if (known !== undefined) edges[known]!.faces.push(face);
      else {
        edgeNumbers.set(key, edges.length);
        edges.push({ ends, faces: [face], sharpness: creases.get(key) ?? 0 });
      }
    }
  // An edge with a single face is a border. That is found anew at each level, so borders need no
  // entry among the creases.
  const isBorder = (edge: Edge) => edge.faces.length < 2;

  const firstEdgePoint = pointCount;
  const firstFacePoint = pointCount + edges.length;
  // Old points come first, then one point for each edge, then one for each face. Face points are
  // filled in first because the edge and vertex rules read them.
  const next = new Float64Array((firstFacePoint + faceCount) * 3);
  for (let face = 0; face < faceCount; face++)
    for (let c = 0; c < 3; c++) {
      let sum = 0;
      for (let k = 0; k < 4; k++) sum += points[3 * quads[4 * face + k]! + c]!;
      next[3 * (firstFacePoint + face) + c] = sum / 4;
    }

  const valence = new Int32Array(pointCount);
  const onBorder = new Uint8Array(pointCount);
  const neighbours = new Float64Array(pointCount * 3);
  const creaseNeighbours = new Float64Array(pointCount * 3);
  const sharpness = new Float64Array(pointCount);
  const creasesAt = new Map<number, number[]>();
  edges.forEach((edge, e) => {
    const [a, b] = edge.ends;
    // From 1 upwards an edge point is simply the middle, so 10 makes a border fully sharp. It also
    // keeps borders out of the smooth rule, which needs two faces.
    const sharp = isBorder(edge) ? 10 : edge.sharpness;
    for (let c = 0; c < 3; c++) {
      const pa = points[3 * a + c]!;
      const pb = points[3 * b + c]!;
      const middle = (pa + pb) / 2;
      let value = middle;
      if (sharp < 1) {
        const [left, right] = edge.faces;
        const smooth =
          (pa + pb + next[3 * (firstFacePoint + left!) + c]! + next[3 * (firstFacePoint + right!) + c]!) / 4;
        // Sharpness below 1 blends the two rules: 0.25 goes a quarter of the way from the smooth
        // point to the middle.
        value = smooth + (middle - smooth) * sharp;
      }
      next[3 * (firstEdgePoint + e) + c] = value;
      neighbours[3 * a + c]! += pb;
      neighbours[3 * b + c]! += pa;
      if (sharp > 0) {
        creaseNeighbours[3 * a + c]! += pb;
        creaseNeighbours[3 * b + c]! += pa;
      }
    }
    for (const end of edge.ends) {
      valence[end]! += 1;
      if (isBorder(edge)) onBorder[end] = 1;
      if (sharp <= 0) continue;
      sharpness[end]! += sharp;
      const others = creasesAt.get(end);
      if (others) others.push(e);
      else creasesAt.set(end, [e]);
    }
  });

  const faceSums = new Float64Array(pointCount * 3);
  quads.forEach((point, corner) => {
    for (let c = 0; c < 3; c++) faceSums[3 * point + c]! += next[3 * (firstFacePoint + (corner >> 2)) + c]!;
  });
  for (let v = 0; v < pointCount; v++) {
    const n = valence[v]!;
    const creaseCount = creasesAt.get(v)?.length ?? 0;
    for (let c = 0; c < 3; c++) {
      const at = 3 * v + c;
      const own = points[at]!;
      // The smooth rule for n edges. With n = 4 it is a quarter of the mean face point, a quarter
      // of the mean neighbour and half of the point itself.
      const smooth = (faceSums[at]! / n + neighbours[at]! / n + own + (n - 3) * own) / n;
      // Two creases make a line that is smoothed along itself; with more of them the point is a
      // corner and stays.
      const sharp = creaseCount === 2 ? (creaseNeighbours[at]! + 6 * own) / 8 : own;
      // A single crease fades out in the smooth surface. Inside the mesh the mean sharpness
      // decides, so creases of 0.4 and 0.8 blend by 0.6; a border with two or more sharp edges
      // does not blend.
      const blend = creaseCount < 2 ? 0 : onBorder[v] ? 1 : Math.min(1, sharpness[v]! / creaseCount);
      next[at] = smooth + (sharp - smooth) * blend;
    }
  }

  const nextCreases = new Map<number, number>();
  edges.forEach((edge, e) => {
    if (edge.sharpness <= 0 || isBorder(edge)) return;
    for (const end of edge.ends) {
      const around = creasesAt.get(end)!;
      const runsOn = around.length === 2 && !onBorder[end];
      const other = edges[around[0] === e ? around[1]! : around[0]!];
      // Each half keeps three quarters of its own sharpness and takes a quarter of its
      // neighbour's, less 1 for the level. Creases of 2 and 1 that meet leave 0.75 and 0.25 beside
      // their common point; at ends, junctions and borders 2 simply becomes 1.
      const left = (runsOn ? (3 * edge.sharpness + other!.sharpness) / 4 : edge.sharpness) - 1;
      if (left > 0) nextCreases.set(edgeKey(end, firstEdgePoint + e), left);
    }
  });

  const width = size + 1;
  const nextWidth = 2 * size + 1;
  // Looked up by edge, so two faces with a common edge write the same number into their grids.
  const edgePoint = (a: number, b: number) => firstEdgePoint + edgeNumbers.get(edgeKey(a, b))!;
  const nextGrids = grids.map((grid, g) => {
    const refined = new Int32Array(nextWidth * nextWidth);
    for (let j = 0; j <= size; j++)
      for (let i = 0; i <= size; i++) {
        const from = j * width + i;
        const to = 2 * j * nextWidth + 2 * i;
        refined[to] = grid[from]!;
        if (i < size) refined[to + 1] = edgePoint(grid[from]!, grid[from + 1]!);
        if (j < size) refined[to + nextWidth] = edgePoint(grid[from]!, grid[from + width]!);
        // Must count the quads in the same order as listQuads: grid by grid, then row by row.
        if (i < size && j < size) refined[to + nextWidth + 1] = firstFacePoint + (g * size + j) * size + i;
      }
    return refined;
  });
  return { points: next, size: 2 * size, grids: nextGrids, creases: nextCreases };
}

/** The points around one point, in turn: edge neighbours and, between them, the far corners of the quads. */
function walkAround(
  corners: number[],
  quads: Int32Array,
): { near: number[]; far: number[]; isClosed: boolean } {
  // Corners are places in the list of quads; this steps round within the same quad, wrapping after
  // its fourth corner.
  const at = (corner: number, step: number) => quads[(corner & ~3) + ((corner + step) & 3)]!;
  const byNext = new Map(corners.map((corner) => [at(corner, 1), corner]));
  const previous = new Set(corners.map((corner) => at(corner, 3)));
  // In an open fan one quad has no other before it, and the walk must start there to reach them
  // all. In a closed ring there is none, and any start will do.
  const start = corners.findLast((corner) => !previous.has(at(corner, 1)));
  const near: number[] = [];
  const far: number[] = [];
  let corner = start ?? corners[0]!;
  for (;;) {
    near.push(at(corner, 1));
    far.push(at(corner, 2));
    const onwards = byNext.get(at(corner, 3));
    if (near.length === corners.length || onwards === undefined) break;
    corner = onwards;
  }
  // An open fan has one more neighbour than it has quads.
  if (start !== undefined) near.push(at(corner, 3));
  return { near, far, isClosed: start === undefined };
}

/** Where every point would end after endless subdivision, and the exact normal there. */
function findLimit(patches: Patches): LimitSurface {
  const { points, size, grids } = patches;
  const quads = listQuads(patches);
  const cornersAt: number[][] = Array.from({ length: points.length / 3 }, () => []);
  for (const [corner, point] of quads.entries()) cornersAt[point]!.push(corner);
  const position = new Float64Array(points.length);
  const normal = new Float64Array(points.length);
  cornersAt.forEach((corners, v) => {
    // Points that no quad uses keep zeros for position and normal.
    if (!corners.length) return;
    const n = corners.length;
    const { near, far, isClosed } = walkAround(corners, quads);
    const t1: Vec3 = [0, 0, 0];
    const t2: Vec3 = [0, 0, 0];
    for (let c = 0; c < 3; c++) {
      const point = (i: number) => points[3 * i + c]!;
      const own = point(v);
      if (isClosed) {
        const cosine = Math.cos((2 * Math.PI) / n);
        // The weight of edge neighbours against far corners in the tangents; for n = 4 it comes to
        // 4.
        const weight = 1 + cosine + Math.cos(Math.PI / n) * Math.sqrt(2 * (9 + cosine));
        let sum = n * n * own;
        for (let i = 0; i < n; i++) {
          const edge = point(near[i]!);
          const corner = point(far[i]!);
          const [a, b] = [(2 * Math.PI * i) / n, (2 * Math.PI * (i + 1)) / n];
          sum += 4 * edge + corner;
          t1[c]! += weight * Math.cos(a) * edge + (Math.cos(a) + Math.cos(b)) * corner;
          t2[c]! += weight * Math.sin(a) * edge + (Math.sin(a) + Math.sin(b)) * corner;
        }
        // The weights add up to n * (n + 5): for n = 4 that is 16 for the point, 16 for the edges
        // and 4 for the corners, 36 in all.
        position[3 * v + c] = sum / (n * (n + 5));
      } else {
        const [first, last] = [point(near[0]!), point(near.at(-1)!)];
        // The second tangent leads inwards from the border; a point with a single quad has no
        // neighbour between the two border ones, so the far corner serves.
        const inner = near.length > 2 ? near[near.length >> 1]! : far[0]!;
        position[3 * v + c] = near.length > 2 ? (first + 4 * own + last) / 6 : own;
        t1[c] = first - last;
        t2[c] = point(inner) - own;
      }
    }
    // The cross product follows the walk, so normals point to the side from which the cage's faces
    // run anticlockwise.
    const [x, y, z] = [
      t1[1] * t2[2] - t1[2] * t2[1],
      t1[2] * t2[0] - t1[0] * t2[2],
      t1[0] * t2[1] - t1[1] * t2[0],
    ];
    const length = Math.hypot(x, y, z) || 1;
    normal.set([x / length, y / length, z / length], 3 * v);
  });
  return { position, normal, size, grids };
}

export function subdivideCage({ vertices, faces, creases }: ControlCage, levels: number): LimitSurface {
  let patches: Patches = {
    points: Float64Array.from(vertices.flat()),
    size: 1,
    grids: faces.map(([a, b, c, d]) => Int32Array.of(a, b, d, c)),
    creases: new Map(creases.map(([a, b, sharpness]) => [edgeKey(a, b), sharpness])),
  };
  // Each level doubles the grid's width, so three levels make 8 by 8 quads of a face. With no
  // levels the cage's own points go straight to their limit.
  for (let level = 0; level < levels; level++) patches = subdivide(patches);
  return findLimit(patches);
}

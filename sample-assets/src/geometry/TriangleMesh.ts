/*
 * Builds and reshapes triangle meshes kept as flat lists of numbers. A vertex is a place together
 * with a normal, so a sharp edge needs several vertices at the same place: `smoothNormals` makes
 * them, and `weldMesh` joins only those whose normals agree too. The order of a triangle's corners
 * tells its outside, so whatever mirrors or flips a mesh must also turn its triangles. Some
 * results share lists with the mesh they came from, so copy a mesh before changing it in place.
 */
import { add, cross, distance, dot, normalize, scale, subtract, type Vec3 } from './vector';

/** Three numbers a vertex, three vertex numbers a triangle; triangles turn anticlockwise seen from outside. */
export interface TriangleMesh {
  position: number[];
  normal: number[];
  index: number[];
}

export const createMesh = (): TriangleMesh => ({ position: [], normal: [], index: [] });
export const copyMesh = (mesh: TriangleMesh): TriangleMesh => ({
  position: mesh.position.slice(),
  normal: mesh.normal.slice(),
  index: mesh.index.slice(),
});
export const countVertices = (mesh: TriangleMesh): number => mesh.position.length / 3;

const readVector = (array: number[], i: number): Vec3 => [
  array[3 * i]!,
  array[3 * i + 1]!,
  array[3 * i + 2]!,
];
export const positionOf = (mesh: TriangleMesh, i: number): Vec3 => readVector(mesh.position, i);
export const normalOf = (mesh: TriangleMesh, i: number): Vec3 => readVector(mesh.normal, i);

/** Adds a vertex and returns its number. */
export function addVertex(mesh: TriangleMesh, position: Vec3, normal: Vec3 = [0, 0, 0]): number {
  mesh.position.push(position[0], position[1], position[2]);
  mesh.normal.push(normal[0], normal[1], normal[2]);
  return mesh.position.length / 3 - 1;
}

/** Calls back with the three corners of every triangle. */
export function eachTriangle(
  { index }: TriangleMesh,
  visit: (a: number, b: number, c: number) => void,
): void {
  for (let t = 0; t < index.length; t += 3) visit(index[t]!, index[t + 1]!, index[t + 2]!);
}

/** One number for an edge, whichever way it is walked. */
export const edgeKey = (a: number, b: number): number => (a < b ? a * 4194304 + b : b * 4194304 + a);

export function mergeMeshes(...meshes: (TriangleMesh | undefined)[]): TriangleMesh {
  const merged = createMesh();
  for (const mesh of meshes) {
    if (!mesh) continue;
    // Counted before the vertices are added: after a mesh of 8 vertices, vertex 0 of the next one
    // becomes 8.
    const first = countVertices(merged);
    // Pushed one by one, because spreading a very long list into a single call can exceed the
    // engine's limit on arguments.
    for (const value of mesh.position) merged.position.push(value);
    for (const value of mesh.normal) merged.normal.push(value);
    for (const vertex of mesh.index) merged.index.push(vertex + first);
  }
  return merged;
}

/**
 * Swaps the last two corners of each triangle, so 0 1 2 becomes 0 2 1 and faces the other way.
 * `mirrorMesh` needs this because mirroring by itself reverses the turn of the triangles.
 */
function turnTriangles(index: number[]): number[] {
  const turned = index.slice();
  for (let t = 0; t < turned.length; t += 3)
    [turned[t + 1], turned[t + 2]] = [turned[t + 2]!, turned[t + 1]!];
  return turned;
}

/** Turns the mesh inside out. */
export const flipMesh = (mesh: TriangleMesh): TriangleMesh => ({
  position: mesh.position.slice(),
  normal: mesh.normal.map((value) => -value),
  index: turnTriangles(mesh.index),
});

/** The other side of the car. */
export function mirrorMesh(mesh: TriangleMesh): TriangleMesh {
  const negateZ = (value: number, i: number) => (i % 3 === 2 ? -value : value);
  return {
    position: mesh.position.map(negateZ),
    normal: mesh.normal.map(negateZ),
    index: turnTriangles(mesh.index),
  };
}
/**
 * Nothing is welded here: vertices at z = 0 are present twice afterwards.
 */
export const withMirrored = (mesh: TriangleMesh): TriangleMesh => mergeMeshes(mesh, mirrorMesh(mesh));

export function moveMesh(mesh: TriangleMesh, by: Vec3): TriangleMesh {
  // A shift leaves directions as they are, so the list of normals is shared with the given mesh.
  return { ...mesh, position: mesh.position.map((value, i) => value + by[i % 3]!) };
}

/** Moves every vertex along its normal. */
export function inflateMesh(mesh: TriangleMesh, by: number): TriangleMesh {
  // Vertices at one place with different normals move apart, which opens the mesh along sharp
  // edges. A vertex whose normal is still zero stays put.
  return { ...mesh, position: mesh.position.map((value, i) => value + mesh.normal[i]! * by) };
}

/** Drops vertices that no triangle uses. */
export function compactMesh(mesh: TriangleMesh): TriangleMesh {
  const numbers = new Map<number, number>();
  const compact = createMesh();
  for (const vertex of mesh.index) {
    // New numbers follow the order of first use, so the index 7 3 9 becomes 0 1 2.
    let number = numbers.get(vertex);
    if (number === undefined) {
      number = addVertex(compact, positionOf(mesh, vertex), normalOf(mesh, vertex));
      numbers.set(vertex, number);
    }
    compact.index.push(number);
  }
  return compact;
}

/** Joins vertices of nearly equal place and normal, and drops triangles that thereby vanish. */
export function weldMesh(mesh: TriangleMesh, tolerance = 1e-5): TriangleMesh {
  const numbers = new Map<string, number>();
  const welded = createMesh();
  const renumbered = Array.from({ length: countVertices(mesh) }, (_, i) => {
    const position = positionOf(mesh, i);
    const normal = normalOf(mesh, i);
    // Rounding sorts vertices into cells, as wide as the tolerance for places and 0.02 for
    // normals. The first vertex in a cell stands for all that follow. With the default tolerance,
    // 0.123456 falls into cell 12346.
    const key = `${position.map((x) => Math.round(x / tolerance))}|${normal.map((x) => Math.round(x * 50))}`;
    let number = numbers.get(key);
    if (number === undefined) {
      number = addVertex(welded, position, normal);
      numbers.set(key, number);
    }
    return number;
  });
  eachTriangle(mesh, (...corners) => {
    const [a, b, c] = corners.map((corner) => renumbered[corner]!) as Vec3;
    // Two equal corners mean that the triangle has shrunk to a line or a point. Its vertices stay
    // in the list even if nothing else uses them.
    if (a !== b && b !== c && c !== a) welded.index.push(a, b, c);
  });
  return welded;
}

/** Works normals out from the triangles. Edges sharper than the angle, in degrees, stay sharp. */
export function smoothNormals(mesh: TriangleMesh, angle = 180): TriangleMesh {
  const faceNormals: Vec3[] = [];
  const facesAt: number[][] = Array.from({ length: countVertices(mesh) }, () => []);
  eachTriangle(mesh, (a, b, c) => {
    const corner = positionOf(mesh, a);
    for (const vertex of [a, b, c]) facesAt[vertex]!.push(faceNormals.length);
    // Left unnormalized: the length of the cross product is twice the area, so large triangles
    // weigh more in the sums below.
    faceNormals.push(cross(subtract(positionOf(mesh, b), corner), subtract(positionOf(mesh, c), corner)));
  });
  const directions = faceNormals.map(normalize);
  // No dot product of two unit vectors reaches down to -2, so at 180 degrees every face counts,
  // whatever the rounding. An angle of 60 gives 0.5.
  const least = angle >= 180 ? -2 : Math.cos((angle * Math.PI) / 180);
  const smooth = createMesh();
  const numbers = new Map<string, number>();
  mesh.index.forEach((vertex, i) => {
    const direction = directions[Math.floor(i / 3)]!;
    let sum: Vec3 = [0, 0, 0];
    // Only triangles that share this vertex number are seen, so vertices at one place must be
    // joined beforehand if the surface is to be smooth across them. The comparison is with the
    // corner's own triangle, so one vertex can get several normals.
    for (const face of facesAt[vertex]!)
      if (dot(directions[face]!, direction) >= least) sum = add(sum, faceNormals[face]!);
    const normal = normalize(sum);
    // Corners with the same normal to three decimals share a vertex again; the others split it.
    // With a small angle, a cube's corner shared by its three sides becomes three vertices.
    const key = `${vertex}|${normal.map((x) => x.toFixed(3))}`;
    let number = numbers.get(key);
    if (number === undefined) {
      number = addVertex(smooth, positionOf(mesh, vertex), normal);
      numbers.set(key, number);
    }
    smooth.index.push(number);
  });
  return smooth;
}

/** Splits the edges that are marked at their middles; neighbours are split to suit, so the mesh stays closed. */
export function splitEdges(mesh: TriangleMesh, marked: Set<number>): TriangleMesh {
  // The lists of the given mesh are taken over and middles are appended to them, so old vertices
  // keep their numbers.
  const split: TriangleMesh = { position: mesh.position, normal: mesh.normal, index: [] };
  const middles = new Map<number, number>();
  const middleOf = (a: number, b: number): number => {
    // Both triangles at an edge arrive at the same key and so share one middle, which leaves no
    // gap. Vertex numbers must stay below 4194304 for the keys to be distinct; edge 2 to 5 gives
    // 8388613.
    const key = edgeKey(a, b);
    if (!marked.has(key)) return -1;
    let middle = middles.get(key);
    if (middle === undefined) {
      middle = addVertex(
        split,
        scale(add(positionOf(mesh, a), positionOf(mesh, b)), 0.5),
        normalize(add(normalOf(mesh, a), normalOf(mesh, b))),
      );
      middles.set(key, middle);
    }
    return middle;
  };
  const length = (a: number, b: number) => distance(positionOf(split, a), positionOf(split, b));
  eachTriangle(mesh, (a, b, c) => {
    let [ab, bc, ca] = [middleOf(a, b), middleOf(b, c), middleOf(c, a)];
    // Renames the corners in a circle, which keeps the triangle's turn, so that one pattern serves
    // all three positions.
    const turn = () => {
      [a, b, c, ab, bc, ca] = [b, c, a, bc, ca, ab];
    };
    // One marked edge gives two triangles, two give three, and three give four.
    const count = [ab, bc, ca].filter((middle) => middle >= 0).length;
    if (count === 0) split.index.push(a, b, c);
    else if (count === 3) split.index.push(a, ab, ca, ab, b, bc, ca, bc, c, ab, bc, ca);
    else if (count === 1) {
      while (ab < 0) turn();
      split.index.push(a, ab, c, ab, b, c);
    } else {
      // Turned until the unmarked edge is `ca`. The corner at `b` is cut off, and the four-sided
      // rest is divided along its shorter diagonal, which avoids thin triangles.
      while (ca >= 0) turn();
      split.index.push(ab, b, bc);
      if (length(a, bc) < length(ab, c)) split.index.push(a, ab, bc, a, bc, c);
      else split.index.push(a, ab, c, ab, bc, c);
    }
  });
  return split;
}

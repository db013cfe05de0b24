import type { Vec2, Vec3 } from '../../geometry/vector';
import { DEGREE } from '../math';

/** A mesh with a place in the surroundings' picture for each vertex. */
export interface PictureMesh {
  position: number[];
  normal: number[];
  uv: number[];
  index: number[];
}

const createMesh = (): PictureMesh => ({ position: [], normal: [], uv: [], index: [] });

function addVertex(mesh: PictureMesh, position: Vec3, normal: Vec3, uv: Vec2): void {
  mesh.position.push(...position);
  mesh.normal.push(...normal);
  mesh.uv.push(...uv);
}

/** Joins the vertices of a grid, written row after row, by two triangles a cell. */
function addGridTriangles(mesh: PictureMesh, columns: number, rows: number, first = 0): void {
  for (let row = 0; row < rows; row++)
    for (let column = 0; column < columns; column++) {
      const a = first + row * (columns + 1) + column;
      const b = a + columns + 1;
      mesh.index.push(a, a + 1, b, a + 1, b + 1, b);
    }
}

/** How high in a panorama, from 0 to 1, something is seen that lies `height` above the eye at a distance. */
export const panoramaHeight = (distance: number, height: number): number =>
  Math.asin(height / Math.hypot(distance, height)) / Math.PI + 0.5;

/** Every vertex reads the texel that the eye, which stands over the origin, sees in its direction. */
const panoramaUv = ([x, y, z]: Vec3, eye: number): Vec2 => [
  Math.atan2(z, x) / (2 * Math.PI) + 0.5,
  panoramaHeight(Math.hypot(x, z), y - eye),
];

interface DiscOptions {
  eye: number;
  radius: number;
  /** A disc above the eye is a ceiling. */
  y?: number;
  segments?: number;
  /**
   * From ring to ring. Between two rings the picture is stretched evenly; with this ratio that strays from the true view
   * by half a texel at most.
   */
  ratio?: number;
}
const INNER_RADIUS = 0.25;

/** A round floor or ceiling. */
export function makeDisc({ eye, radius, y = 0, segments = 128, ratio = 1.1 }: DiscOptions): PictureMesh {
  const mesh = createMesh();
  const normal: Vec3 = [0, y < eye ? 1 : -1, 0];
  const radii = [INNER_RADIUS];
  while (radii.at(-1)! * ratio < radius) radii.push(radii.at(-1)! * ratio);
  radii.push(radius);
  // The centre has a point for each slice, as each looks there from another side.
  for (let slice = 0; slice < segments; slice++)
    addVertex(mesh, [0, y, 0], normal, [(slice + 0.5) / segments, y < eye ? 0 : 1]);
  for (const r of radii)
    for (let slice = 0; slice <= segments; slice++) {
      const angle = (slice / segments - 0.5) * 2 * Math.PI;
      const uv: Vec2 = [slice / segments, panoramaHeight(r, y - eye)];
      addVertex(mesh, [Math.cos(angle) * r, y, Math.sin(angle) * r], normal, uv);
    }
  for (let slice = 0; slice < segments; slice++)
    mesh.index.push(slice, segments + slice + 1, segments + slice);
  addGridTriangles(mesh, segments, radii.length - 1, segments);
  return mesh;
}

interface DomeOptions {
  eye: number;
  radius: number;
  /** Elevation of its lower edge in degrees; without it the dome ends at a floor of the same radius. */
  bottom?: number;
}
const DOME_SEGMENTS = 96;
const DOME_ROWS = 40;

/** The sky, seen from inside. */
export function makeDome({ eye, radius, bottom }: DomeOptions): PictureMesh {
  const mesh = createMesh();
  const lowest = bottom === undefined ? -Math.asin(eye / Math.hypot(radius, eye)) : bottom * DEGREE;
  const size = bottom === undefined ? radius / Math.cos(lowest) : radius;
  for (let row = 0; row <= DOME_ROWS; row++)
    for (let slice = 0; slice <= DOME_SEGMENTS; slice++) {
      const elevation = lowest + (Math.PI / 2 - lowest) * (row / DOME_ROWS) ** 1.5;
      const angle = (slice / DOME_SEGMENTS - 0.5) * 2 * Math.PI;
      const x = Math.cos(elevation) * Math.cos(angle);
      const y = Math.sin(elevation);
      const z = Math.cos(elevation) * Math.sin(angle);
      const uv: Vec2 = [slice / DOME_SEGMENTS, elevation / Math.PI + 0.5];
      addVertex(mesh, [x * size, eye + y * size, z * size], [-x, -y, -z], uv);
    }
  addGridTriangles(mesh, DOME_SEGMENTS, DOME_ROWS);
  return mesh;
}

interface SheetOptions {
  eye: number;
  columns: number;
  rows: number;
  normal: Vec3;
  /** Both places go from 0 to 1. */
  at(column: number, row: number): Vec3;
}

/** A flat or bent wall. Its picture runs on past the panorama's edge, as pictures repeat. */
export function makeSheet({ eye, columns, rows, normal, at }: SheetOptions): PictureMesh {
  const mesh = createMesh();
  for (let row = 0; row <= rows; row++)
    for (let column = 0; column <= columns; column++) {
      const position = at(column / columns, row / rows);
      const [u, v] = panoramaUv(position, eye);
      const neighbour = mesh.uv.at(column ? -2 : -2 * (columns + 1)) ?? u;
      addVertex(mesh, position, normal, [u + Math.round(neighbour - u), v]);
    }
  addGridTriangles(mesh, columns, rows);
  return mesh;
}

/** A flat ring on the ground. */
export function makeRing(y: number, inner: number, outer: number, segments = 96): PictureMesh {
  const mesh = createMesh();
  for (let slice = 0; slice <= segments; slice++) {
    const angle = (slice / segments) * 2 * Math.PI;
    for (const [edge, radius] of [inner, outer].entries())
      addVertex(
        mesh,
        [Math.cos(angle) * radius, y, Math.sin(angle) * radius],
        [0, 1, 0],
        [slice / segments, edge],
      );
  }
  for (let a = 0; a < 2 * segments; a += 2) mesh.index.push(a, a + 2, a + 1, a + 1, a + 2, a + 3);
  return mesh;
}

/** Four corners, each with its place in the picture. */
export function makeQuad(
  corners: [Vec3, Vec3, Vec3, Vec3],
  uv: [Vec2, Vec2, Vec2, Vec2],
  normal: Vec3,
): PictureMesh {
  const mesh = createMesh();
  corners.forEach((corner, i) => {
    addVertex(mesh, corner, normal, uv[i]!);
  });
  mesh.index.push(0, 1, 2, 0, 2, 3);
  return mesh;
}

export function joinMeshes(meshes: PictureMesh[]): PictureMesh {
  const joined = createMesh();
  for (const { position, normal, uv, index } of meshes) {
    const first = joined.position.length / 3;
    for (const value of position) joined.position.push(value);
    for (const value of normal) joined.normal.push(value);
    for (const value of uv) joined.uv.push(value);
    for (const vertex of index) joined.index.push(vertex + first);
  }
  return joined;
}

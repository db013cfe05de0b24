import { STRIDE } from '../reading/Geometry';
import type { MeshRange, MeshSet } from '../scene/MeshSet';
import type { Camera } from './Camera';

/** No triangle. */
export const NOTHING = 0xffffffff;
const NEAREST = 0.05;

/**
 * Where samples lie in their cells, by how many there are across a pixel. Of the sixteen of a pixel no two share a row
 * or a column: edges of any slope get sixteen steps.
 */
const OFFSETS: Record<number, number[]> = { 1: [0.5], 2: [0.25, 0.75], 4: [0.125, 0.375, 0.625, 0.875] };

/** Samples in a grid with `fine` of them across each pixel; rows from `top` to `bottom` are held. */
export interface Target {
  fine: 1 | 2 | 4;
  width: number;
  top: number;
  bottom: number;
  /** 1 / distance. */
  depth: Float32Array;
  /** Numbers of triangles. */
  seen?: Uint32Array;
}

/** The place of a sample in the picture, in pixels. */
export const sampleX = (column: number, row: number, fine: Target['fine']): number =>
  (column + OFFSETS[fine]![row % fine]!) / fine;
export const sampleY = (column: number, row: number, fine: Target['fine']): number =>
  (row + OFFSETS[fine]![column % fine]!) / fine;

/** A mesh as the camera sees it. */
export interface Projection<Mesh> {
  mesh: Mesh & MeshRange;
  /** To the right, upwards and ahead of the camera. */
  places: Float64Array;
  /** On the picture, in pixels, with 1 / distance. */
  points: Float64Array;
  /** The rows that it can touch; NaN if it reaches behind the eye. */
  top: number;
  bottom: number;
  isMirrored: boolean;
}

export function projectMeshes<Mesh>(
  { eye, right, up, ahead, x: centreX, y: centreY, scale }: Camera,
  { vertices }: Pick<MeshSet<Mesh>, 'vertices'>,
  meshes: (Mesh & MeshRange)[],
  /** Upside down below the ground. */
  isMirrored = false,
): Projection<Mesh>[] {
  return meshes.map((mesh) => {
    const places = new Float64Array(mesh.vertexCount * 3);
    const points = new Float64Array(places.length);
    let top = Infinity;
    let bottom = -Infinity;
    for (let i = 0, at = mesh.firstVertex * STRIDE; i < places.length; i += 3, at += STRIDE) {
      const height = vertices[at + 1]!;
      const x = vertices[at]! - eye[0];
      const y = (isMirrored ? -height : height) - eye[1];
      const z = vertices[at + 2]! - eye[2];
      const across = x * right[0] + y * right[1] + z * right[2];
      const above = x * up[0] + y * up[1] + z * up[2];
      const distance = x * ahead[0] + y * ahead[1] + z * ahead[2];
      places[i] = across;
      places[i + 1] = above;
      places[i + 2] = distance;
      const nearness = distance >= NEAREST ? 1 / distance : Number.NaN;
      const row = centreY - above * nearness * scale;
      points[i] = centreX + across * nearness * scale;
      points[i + 1] = row;
      points[i + 2] = nearness;
      // NaN stays, whatever comes after it.
      top = Math.min(top, row);
      bottom = Math.max(bottom, row);
    }
    return { mesh, places, points, top, bottom, isMirrored };
  });
}

interface DrawOptions<Mesh> {
  /** Number of the first triangle. */
  firstNumber?: number;
  isDoubleSided?(mesh: Mesh): boolean;
  /** Told of each sample where a triangle is in sight, instead of noting it: the target stays as it is. */
  onSample?(sample: number, column: number, row: number, triangle: number, mesh: Mesh): void;
}

/** Up to four corners of a triangle, cut off where it reaches behind the eye. */
const corners = new Float64Array(12);

/** Returns how many corners are left. */
function cutBehindEye(
  { x, y, scale }: Camera,
  fine: number,
  places: Float64Array,
  triangle: number[],
): number {
  let count = 0;
  const add = (across: number, above: number, distance: number) => {
    corners[count * 3] = (x + (across / distance) * scale) * fine;
    corners[count * 3 + 1] = (y - (above / distance) * scale) * fine;
    corners[count * 3 + 2] = 1 / distance;
    count++;
  };
  triangle.forEach((from, i) => {
    const to = triangle[(i + 1) % 3]!;
    const distance = places[from + 2]!;
    const next = places[to + 2]!;
    if (distance >= NEAREST) add(places[from]!, places[from + 1]!, distance);
    if (distance >= NEAREST === next >= NEAREST) return;
    const share = (NEAREST - distance) / (next - distance);
    const cut = (k: number) => places[from + k]! + (places[to + k]! - places[from + k]!) * share;
    add(cut(0), cut(1), NEAREST);
  });
  return count;
}

/** Finds the nearest triangle for each sample. */
export function drawMeshes<Mesh>(
  camera: Camera,
  index: Uint32Array,
  projections: Projection<Mesh>[],
  target: Target,
  { firstNumber = 0, isDoubleSided, onSample }: DrawOptions<Mesh> = {},
): void {
  const { fine, width, top, bottom, depth, seen } = target;
  const offsets = OFFSETS[fine]!;
  const nearOffset = offsets[0]!;
  const farOffset = offsets.at(-1)!;
  const mask = fine - 1;
  let number = firstNumber;
  for (const { mesh, places, points, isMirrored, top: meshTop, bottom: meshBottom } of projections) {
    const { firstVertex, firstIndex, indexCount } = mesh;
    if (meshTop * fine > bottom + 1 || meshBottom * fine < top - 1) {
      number += indexCount / 3;
      continue;
    }
    const showsBack = isDoubleSided?.(mesh) ?? false;
    for (let triangle = firstIndex; triangle < firstIndex + indexCount; triangle += 3, number++) {
      const a = (index[triangle]! - firstVertex) * 3;
      const b = (index[triangle + 1]! - firstVertex) * 3;
      const c = (index[triangle + 2]! - firstVertex) * 3;
      const distanceA = places[a + 2]!;
      const distanceB = places[b + 2]!;
      const distanceC = places[c + 2]!;
      if (distanceA < NEAREST && distanceB < NEAREST && distanceC < NEAREST) continue;
      let count = 3;
      if (distanceA >= NEAREST && distanceB >= NEAREST && distanceC >= NEAREST) {
        corners[0] = points[a]! * fine;
        corners[1] = points[a + 1]! * fine;
        corners[2] = points[a + 2]!;
        corners[3] = points[b]! * fine;
        corners[4] = points[b + 1]! * fine;
        corners[5] = points[b + 2]!;
        corners[6] = points[c]! * fine;
        corners[7] = points[c + 1]! * fine;
        corners[8] = points[c + 2]!;
      } else count = cutBehindEye(camera, fine, places, [a, b, c]);
      for (let corner = 3; corner < count * 3 - 3; corner += 3) {
        const x0 = corners[0]!;
        const y0 = corners[1]!;
        const w0 = corners[2]!;
        let first = corner;
        let second = corner + 3;
        let area =
          (corners[first]! - x0) * (corners[second + 1]! - y0) -
          (corners[second]! - x0) * (corners[first + 1]! - y0);
        if (area === 0 || (area > 0 !== isMirrored && !showsBack)) continue;
        if (area < 0) {
          first = corner + 3;
          second = corner;
          area = -area;
        }
        const x1 = corners[first]!;
        const y1 = corners[first + 1]!;
        const w1 = corners[first + 2]!;
        const x2 = corners[second]!;
        const y2 = corners[second + 1]!;
        const w2 = corners[second + 2]!;
        // Columns and rows whose samples can lie inside: most triangles are so small that nothing is left.
        const firstColumn = Math.max(0, Math.ceil(Math.min(x0, x1, x2) - farOffset));
        const lastColumn = Math.min(width - 1, Math.floor(Math.max(x0, x1, x2) - nearOffset));
        const firstRow = Math.max(top, Math.ceil(Math.min(y0, y1, y2) - farOffset));
        const lastRow = Math.min(bottom - 1, Math.floor(Math.max(y0, y1, y2) - nearOffset));
        if (firstColumn > lastColumn || firstRow > lastRow) continue;
        // Each edge is a plane over the picture, positive inside; so is 1 / distance.
        const edge0X = y1 - y2;
        const edge0Y = x2 - x1;
        const edge0 = x1 * y2 - x2 * y1;
        const edge1X = y2 - y0;
        const edge1Y = x0 - x2;
        const edge1 = x2 * y0 - x0 * y2;
        const edge2X = y0 - y1;
        const edge2Y = x1 - x0;
        const edge2 = x0 * y1 - x1 * y0;
        const depthX = (edge0X * w0 + edge1X * w1 + edge2X * w2) / area;
        const depthY = (edge0Y * w0 + edge1Y * w1 + edge2Y * w2) / area;
        const depth0 = (edge0 * w0 + edge1 * w1 + edge2 * w2) / area;
        for (let row = firstRow; row <= lastRow; row++) {
          const shift = offsets[row & mask]!;
          const row0 = edge0X * shift + edge0Y * row + edge0;
          const row1 = edge1X * shift + edge1Y * row + edge1;
          const row2 = edge2X * shift + edge2Y * row + edge2;
          const rowDepth = depthX * shift + depthY * row + depth0;
          const rowStart = (row - top) * width;
          for (let column = firstColumn; column <= lastColumn; column++) {
            const down = offsets[column & mask]!;
            if (
              row0 + edge0X * column + edge0Y * down < 0 ||
              row1 + edge1X * column + edge1Y * down < 0 ||
              row2 + edge2X * column + edge2Y * down < 0
            )
              continue;
            const nearness = rowDepth + depthX * column + depthY * down;
            const sample = rowStart + column;
            if (nearness <= depth[sample]!) continue;
            if (onSample) onSample(sample, column, row, triangle, mesh);
            else {
              depth[sample] = nearness;
              seen![sample] = number;
            }
          }
        }
      }
    }
  }
}

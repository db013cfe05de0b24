/*
 * Joins separate meshes into one vertex array and one index array. It sums the lengths first, to
 * size both arrays, then copies mesh after mesh in the order given and notes the range of each.
 */
import { type Geometry, STRIDE } from '../reading/Geometry';

/** Where a mesh lies in its set. */
export interface MeshRange {
  firstVertex: number;
  vertexCount: number;
  firstIndex: number;
  indexCount: number;
}

/** Many meshes in two long arrays. Each keeps what else is known of it. */
export interface MeshSet<Mesh> extends Geometry {
  meshes: (Mesh & MeshRange)[];
}

export function joinMeshes<Mesh extends { geometry: Geometry }>(
  sources: Mesh[],
): MeshSet<Omit<Mesh, 'geometry'>> {
  const sum = (count: (geometry: Geometry) => number) =>
    sources.reduce((total, { geometry }) => total + count(geometry), 0);
  const vertices = new Float32Array(sum((geometry) => geometry.vertices.length));
  const index = new Uint32Array(sum((geometry) => geometry.index.length));
  let firstVertex = 0;
  let firstIndex = 0;
  const meshes = sources.map(({ geometry, ...mesh }) => {
    const range = {
      firstVertex,
      vertexCount: geometry.vertices.length / STRIDE,
      firstIndex,
      indexCount: geometry.index.length,
    };
    // The range counts vertices, the array counts numbers, hence the factor STRIDE.
    vertices.set(geometry.vertices, firstVertex * STRIDE);
    // A mesh numbers its vertices from 0, so its indices move up by the vertices before it: after
    // a mesh of 100 vertices, 2 becomes 102.
    for (let i = 0; i < range.indexCount; i++) index[firstIndex + i] = geometry.index[i]! + firstVertex;
    firstVertex += range.vertexCount;
    firstIndex += range.indexCount;
    return { ...mesh, ...range };
  });
  return { vertices, index, meshes };
}

/*
 * Turns lists of points and triangles into an indexed three.js geometry; each position needs three
 * coordinates, and each cell three indices into `positions`.
 */
import { BufferGeometry, Float32BufferAttribute } from 'three';

/** Vertices, and triangles between them. */
export interface SimplicialComplex {
  positions: number[][];
  cells: number[][];
}

export function createMesh({ positions, cells }: SimplicialComplex): BufferGeometry {
  const geometry = new BufferGeometry();
  geometry.setAttribute('position', new Float32BufferAttribute(positions.flat(), 3));
  geometry.setIndex(cells.flat());
  geometry.computeBoundingSphere();
  return geometry;
}

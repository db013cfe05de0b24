import { writeGeometry } from '@talvino/binary-geometry';

/** Triangles with a normal for each vertex; three numbers a vertex, three vertex numbers a triangle. */
export interface Mesh {
  position: ArrayLike<number>;
  normal: ArrayLike<number>;
  index: ArrayLike<number>;
  uv?: ArrayLike<number>;
  /** How much light reaches each vertex, from 0 to 1. Without it the mesh is fully lit. */
  shade?: ArrayLike<number>;
}

/** A geometry file. All materials multiply by the vertex colour, and many read uv, so neither may lack. */
export function encodeMesh({ position, normal, index, uv, shade }: Mesh): Uint8Array {
  const count = position.length / 3;
  const color = new Float32Array(count * 3);
  for (let i = 0; i < color.length; i++) color[i] = shade?.[Math.floor(i / 3)] ?? 1;
  return writeGeometry({
    index: count > 0xffff ? Uint32Array.from(index) : Uint16Array.from(index),
    position: Float32Array.from(position),
    normal: Float32Array.from(normal),
    uv: uv ? Float32Array.from(uv) : new Float32Array(count * 2),
    color,
  });
}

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

/** Digits that nobody can see would make up most of a file. */
function round(values: ArrayLike<number>, steps: number) {
  return Float32Array.from(values, (value) => Math.round(value * steps) / steps);
}

/** A geometry file. All materials multiply by the vertex colour, and many read uv, so neither may lack. */
export function encodeMesh({ position, normal, index, uv, shade }: Mesh): Uint8Array {
  const count = position.length / 3;
  const color = Array.from({ length: count * 3 }, (_, i) => shade?.[Math.floor(i / 3)] ?? 1);
  return writeGeometry({
    index: count > 0xffff ? Uint32Array.from(index) : Uint16Array.from(index),
    position: round(position, 2 ** 15),
    normal: round(normal, 2 ** 10),
    uv: uv ? round(uv, 2 ** 14) : new Float32Array(count * 2),
    color: round(color, 2 ** 8),
  });
}

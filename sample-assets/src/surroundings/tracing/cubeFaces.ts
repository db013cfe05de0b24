/**
 * Directions of the points (a, b) of a cube's faces, both from -1 to 1; a runs to the right and b down. A look-up along
 * a direction finds the light that comes from there.
 */
const directions = {
  PX: (a: number, b: number) => [1, -b, -a],
  NX: (a: number, b: number) => [-1, -b, a],
  PY: (a: number, b: number) => [a, 1, b],
  NY: (a: number, b: number) => [a, -1, -b],
  PZ: (a: number, b: number) => [a, -b, 1],
  NZ: (a: number, b: number) => [-a, -b, -1],
} satisfies Record<string, (a: number, b: number) => [number, number, number]>;

export const faceNames = Object.keys(directions);
const faces = Object.values(directions) as ((a: number, b: number) => [number, number, number])[];

/** Six square faces one below the other, three numbers a texel. */
export interface LightCube {
  size: number;
  data: Float32Array;
}

export interface CubeDirection {
  x: number;
  y: number;
  z: number;
  /** Length before it was made 1: texels near a corner cover less of the sphere. */
  length: number;
}

/** The direction of a place in one of the cube's rows. Texels have their middle at one half. */
export function directionAt(size: number, row: number, column: number, down: number): CubeDirection {
  const face = faces[Math.floor(row / size)]!;
  const [x, y, z] = face((column / size) * 2 - 1, (((row % size) + down) / size) * 2 - 1);
  const length = Math.hypot(x, y, z);
  return { x: x / length, y: y / length, z: z / length, length };
}

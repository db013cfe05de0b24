/*
 * Builds matrices of three rows from a place, angles in degrees and a size, and multiplies them.
 * The fourth row would be 0 0 0 1 and is left out.
 */
import type { Placement } from '../design';

/** Three rows of four: turned and scaled axes, then the place. */
export type Matrix = readonly number[];

export const IDENTITY: Matrix = [1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0];
const RADIANS = Math.PI / 180;

/**
 * The product applies b first, then a. As b has no last row, a's own place is added in column 3.
 */
export function multiply(a: Matrix, b: Matrix): Matrix {
  const product: number[] = [];
  for (let row = 0; row < 12; row += 4) {
    for (let column = 0; column < 4; column++) {
      const moved = column === 3 ? a[row + 3]! : 0;
      product.push(
        a[row]! * b[column]! + a[row + 1]! * b[4 + column]! + a[row + 2]! * b[8 + column]! + moved,
      );
    }
  }
  return product;
}

export function place({ at = [0, 0, 0], turn = [0, 0, 0], size = 1 }: Placement): Matrix {
  const [cosX, cosY, cosZ] = turn.map((angle) => Math.cos(angle * RADIANS)) as [number, number, number];
  const [sinX, sinY, sinZ] = turn.map((angle) => Math.sin(angle * RADIANS)) as [number, number, number];
  const aboutX = [1, 0, 0, 0, 0, cosX, -sinX, 0, 0, sinX, cosX, 0];
  const aboutY = [cosY, 0, sinY, 0, 0, 1, 0, 0, -sinY, 0, cosY, 0];
  const aboutZ = [cosZ, -sinZ, 0, 0, sinZ, cosZ, 0, 0, 0, 0, 1, 0];
  // Turns about x first, then y, then z.
  const turned = multiply(aboutZ, multiply(aboutY, aboutX));
  const factors = typeof size === 'number' ? [size, size, size] : size;
  // Factors scale whole columns, so size acts along the axes before they are turned. Index 7 ends
  // the second row and takes at[1].
  return turned.map((value, i) => (i % 4 === 3 ? at[(i - 3) / 4]! : value * factors[i % 4]!));
}

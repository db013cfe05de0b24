/*
 * Holds the six pictures of a cube as light that can be looked up by direction. The constructor
 * unpacks them into floats and gives each face a rim, going from a face position to a direction by
 * DIRECTIONS and back to a face by FacePoint.find. sample uses the same find and then mixes four
 * texels. Both share one `point`, so its fields must be read before the next call of find.
 */
import { decode } from 'fast-png';
import { clamp } from '../../geometry/vector';
import { faceNames } from '../../surroundings/tracing/cubeFaces';
import type { Color } from './Color';

/** The face that a direction meets, and where: `across` to the right and `down`, both from -1 to 1. */
class FacePoint {
  face = 0;
  across = 0;
  down = 0;

  find(x: number, y: number, z: number): void {
    const absX = Math.abs(x);
    const absY = Math.abs(y);
    const absZ = Math.abs(z);
    // Dividing by the largest part keeps `across` and `down` within -1 to 1; on a tie x goes
    // before y, and y before z. For (2, 1, -4) the face is 5, `across` -0.5 and `down` -0.25. A
    // direction of length zero would divide 0 by 0.
    if (absX >= absY && absX >= absZ) {
      this.face = x > 0 ? 0 : 1;
      this.across = (x > 0 ? -z : z) / absX;
      this.down = -y / absX;
    } else if (absY >= absZ) {
      this.face = y > 0 ? 2 : 3;
      this.across = x / absY;
      this.down = (y > 0 ? z : -z) / absY;
    } else {
      this.face = z > 0 ? 4 : 5;
      this.across = (z > 0 ? x : -x) / absZ;
      this.down = -y / absZ;
    }
  }
}

/**
 * The reverse of find, so the order must be that of its face numbers, and of `faceNames` too.
 * Entry 0 gives (1, -b, -a), for which find returns `across` = a and `down` = b.
 */
const DIRECTIONS: ((a: number, b: number) => [number, number, number])[] = [
  (a, b) => [1, -b, -a],
  (a, b) => [-1, -b, a],
  (a, b) => [a, 1, b],
  (a, b) => [a, -1, -b],
  (a, b) => [a, -b, 1],
  (a, b) => [-a, -b, -1],
];
const point = new FacePoint();

/** The light around a car, by direction. */
export class CubeMap {
  private readonly size: number;
  private readonly width: number;
  /** Faces have a rim of one texel from their neighbours, so that blending never meets an edge. */
  private readonly data: Float32Array;

  constructor(readFace: (face: string) => Buffer) {
    const faces = faceNames.map((face) => decode(readFace(face)));
    const size = faces[0]!.width;
    const width = size + 2;
    this.size = size;
    this.width = width;
    this.data = new Float32Array(faces.length * width * width * 3);
    const toTexel = (value: number) => clamp(Math.floor((value * 0.5 + 0.5) * size), 0, size - 1);
    let to = 0;
    for (let face = 0; face < faces.length; face++)
      for (let row = -1; row <= size; row++)
        for (let column = -1; column <= size; column++) {
          // Rim texels fall outside -1 to 1: with a size of 4, column -1 gives -1.25. The
          // direction then leans over the edge, and find picks the neighbouring face.
          const toFace = (texel: number) => ((texel + 0.5) / size) * 2 - 1;
          point.find(...DIRECTIONS[face]!(toFace(column), toFace(row)));
          const { data } = faces[point.face]!;
          const from = (toTexel(point.down) * size + toTexel(point.across)) * 4;
          // Alpha tells how many times brighter the colour is than it can be written.
          const strength = (256 - data[from + 3]!) / 255;
          // White with an alpha of 255 becomes 1, with an alpha of 1 it becomes 255.
          for (let c = 0; c < 3; c++) this.data[to++] = data[from + c]! * strength;
        }
  }

  sample(x: number, y: number, z: number, color: Color): void {
    point.find(x, y, z);
    const { size, width, data } = this;
    // One texel is added for the rim and half a texel taken off for the texel's middle. With a
    // size of 4 the result runs from 0.5 to 4.5, so the next column is at most 5, the far rim.
    const right = (point.across * 0.5 + 0.5) * size + 0.5;
    const down = (point.down * 0.5 + 0.5) * size + 0.5;
    const column = Math.floor(right);
    const row = Math.floor(down);
    const shareRight = right - column;
    const shareDown = down - row;
    const a = ((point.face * width + row) * width + column) * 3;
    const b = a + width * 3;
    const shareA = (1 - shareRight) * (1 - shareDown);
    const shareNextA = shareRight * (1 - shareDown);
    const shareB = (1 - shareRight) * shareDown;
    const shareNextB = shareRight * shareDown;
    for (let c = 0; c < 3; c++)
      color[c] =
        data[a + c]! * shareA +
        data[a + 3 + c]! * shareNextA +
        data[b + c]! * shareB +
        data[b + 3 + c]! * shareNextB;
  }
}

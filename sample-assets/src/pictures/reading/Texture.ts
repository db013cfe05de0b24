/*
 * Decodes a picture into bytes and reads colours from it between texels. sample mixes four texels
 * and sampleSoftly nine; both wrap u round the sides, clamp v at top and bottom, and write into
 * the caller's colour with 1 as full brightness. createMipmaps builds a row of halved copies, each
 * from the one before, and leaves the choice among them to the caller.
 */
import { createCanvas, loadImage } from '@napi-rs/canvas';
import { clamp } from '../../geometry/vector';
import type { Color } from './Color';

/** A picture to be laid onto something: u runs to the right and repeats, v upwards. */
export class Texture {
  constructor(
    readonly width: number,
    readonly height: number,
    /** Four bytes a texel. */
    readonly data: Uint8Array | Uint8ClampedArray,
  ) {}

  static async decode(file: Buffer): Promise<Texture> {
    const image = await loadImage(file);
    const { width, height } = image;
    const context = createCanvas(width, height).getContext('2d');
    context.drawImage(image, 0, 0);
    return new Texture(width, height, context.getImageData(0, 0, width, height).data);
  }

  /** Mixes the four nearest texels. */
  sample(u: number, v: number, color: Color): void {
    const { width, height, data } = this;
    // Only the fraction of u counts, so 1.25 and -0.75 both read at 0.25. Taking off half a texel
    // can make `left` -1, which is why the last column stands in for it below.
    const x = (u - Math.floor(u)) * width - 0.5;
    // Ending just short of height - 1 keeps `top` at height - 2 or less, so that the row below
    // exists.
    const y = clamp((1 - v) * height - 0.5, 0, height - 1.001);
    const left = Math.floor(x);
    const top = Math.floor(y);
    const right = x - left;
    const down = y - top;
    const a = (top * width + (left < 0 ? width - 1 : left)) * 4;
    const b = (top * width + (left + 1 >= width ? 0 : left + 1)) * 4;
    const row = width * 4;
    const shareA = ((1 - right) * (1 - down)) / 255;
    const shareB = (right * (1 - down)) / 255;
    const shareBelowA = ((1 - right) * down) / 255;
    const shareBelowB = (right * down) / 255;
    for (let c = 0; c < 3; c++)
      color[c] =
        data[a + c]! * shareA +
        data[b + c]! * shareB +
        data[a + row + c]! * shareBelowA +
        data[b + row + c]! * shareBelowB;
  }

  /** Mixes nine texels: where a picture is enlarged, four leave stairs on slanting lines. */
  sampleSoftly(u: number, v: number, color: Color): void {
    const { width, height, data } = this;
    const x = (u - Math.floor(u)) * width;
    // Rows row - 1 to row + 1 are read, so `row` must stay between 1 and height - 3.
    const y = clamp((1 - v) * height, 1, height - 2.001);
    const column = Math.floor(x);
    const row = Math.floor(y);
    const right = x - column;
    const down = y - row;
    // Shares of the columns before and after; the middle one gets the rest. In a texel's middle
    // they are 0.125, 0.75 and 0.125, on its left edge 0.5, 0.5 and 0, so colours change without a
    // jump from texel to texel.
    const left = 0.5 * (1 - right) ** 2;
    const beyond = 0.5 * right ** 2;
    const a = (column ? column - 1 : width - 1) * 4;
    // For a tiny negative u the fraction can round up to 1, which makes `column` equal to `width`;
    // that is column 0 again.
    const b = (column < width ? column : 0) * 4;
    const c = (column + 1 < width ? column + 1 : 0) * 4;
    color[0] = color[1] = color[2] = 0;
    for (let i = -1; i <= 1; i++) {
      const share = (i < 0 ? 0.5 * (1 - down) ** 2 : i ? 0.5 * down ** 2 : 0.5 + down - down ** 2) / 255;
      const start = (row + i) * width * 4;
      const shareA = left * share;
      const shareB = (1 - left - beyond) * share;
      const shareC = beyond * share;
      for (let k = 0; k < 3; k++)
        color[k]! +=
          data[start + a + k]! * shareA + data[start + b + k]! * shareB + data[start + c + k]! * shareC;
    }
  }

  /** This one and ever smaller copies, for what is seen from afar or at a flat angle. */
  createMipmaps(count: number): Texture[] {
    // The first entry is this texture itself, not a copy. Nothing stops the halving at one texel,
    // so sides must be large enough: nine entries divide them by 256.
    const textures: Texture[] = [this];
    while (textures.length < count) textures.push(textures.at(-1)!.halve());
    return textures;
  }

  private halve(): Texture {
    const width = this.width >> 1;
    const height = this.height >> 1;
    const { data } = this;
    const row = this.width * 4;
    const half = new Uint8Array(width * height * 4);
    for (let y = 0; y < height; y++)
      for (let x = 0; x < width; x++)
        for (let c = 0; c < 3; c++) {
          const from = 2 * y * row + 8 * x + c;
          // Adding 2 before the shift rounds to the nearest value instead of down. Alpha stays 0,
          // as sampling reads three channels only, and an odd last row or column is dropped.
          half[(y * width + x) * 4 + c] =
            (data[from]! + data[from + 4]! + data[from + row]! + data[from + row + 4]! + 2) >> 2;
        }
    return new Texture(width, height, half);
  }
}

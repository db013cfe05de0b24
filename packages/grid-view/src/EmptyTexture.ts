/*
 * Builds a texture of 4 × 4 texels from two colours and repeats it without smoothing.
 */
import { colorWrap } from '@talvino/engine';
import { type Color, DataTexture, NearestFilter, RepeatWrapping } from 'three';

const SIZE = 4;

/** A small checkerboard that stands in for a picture. Equal colours make it plain. */
export class EmptyTexture extends DataTexture {
  constructor(color1: Color | number = 0xafafaf, color2: Color | number = 0x3f3f3f, columns = 4, rows = 4) {
    const colors = [colorWrap(color1), colorWrap(color2)];
    const texels = new Uint8Array(SIZE * SIZE * 4);
    for (let k = 0; k < SIZE * SIZE; k++) {
      // Texels 0 and 1 take the first colour, 2 and 3 the second, and so on; from texel 8 the two
      // trade places.
      const isSwapped = k >= (SIZE * SIZE) / 2;
      const color = colors[(Math.trunc(k / 2) + Number(isSwapped)) % 2]!;
      texels.set([255 * color.r, 255 * color.g, 255 * color.b, 255], k * 4);
    }
    super(texels, SIZE, SIZE);
    this.wrapS = RepeatWrapping;
    this.wrapT = RepeatWrapping;
    this.magFilter = NearestFilter;
    this.minFilter = NearestFilter;
    // One copy holds two squares each way, so 4 columns take 2 repeats.
    this.repeat.set(Math.max(1, columns) / 2, Math.max(1, rows) / 2);
    this.needsUpdate = true;
  }
}

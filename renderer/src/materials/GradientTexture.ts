/*
 * Packs a list of colours into RGBA bytes for a texture four texels wide.
 */
import { ClampToEdgeWrapping, type Color, DataTexture, LinearFilter, RGBAFormat } from 'three';

const WIDTH = 4;

/** One row for each colour, from the bottom up; between them it is smooth. */
export class GradientTexture extends DataTexture {
  constructor(colors: Color[]) {
    const data = new Uint8Array(WIDTH * colors.length * 4);
    colors.forEach((color, row) => {
      // Cut off, not rounded: 0.5 gives 127, and the alpha of 1 gives 255.
      const texel = [color.r, color.g, color.b, 1].map((channel) => Math.trunc(channel * 255));
      // Offsets count bytes, four per texel: row 1 starts at 16.
      for (let x = 0; x < WIDTH; x++) data.set(texel, (row * WIDTH + x) * 4);
    });
    super(data, WIDTH, colors.length, RGBAFormat);
    this.magFilter = LinearFilter;
    this.minFilter = LinearFilter;
    this.wrapS = ClampToEdgeWrapping;
    this.wrapT = ClampToEdgeWrapping;
    this.needsUpdate = true;
  }
}

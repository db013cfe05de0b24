/** What a place of the picture shows besides its colour. */
export const PLAIN = 0;
export const LAMP = 1;
/** From here on: a rolling wheel of the first car, of the second … */
export const WHEEL = 2;

/** A picture in the making, with four places for each pixel. */
export class LightGrid {
  readonly width: number;
  readonly height: number;
  readonly color: Float32Array;
  /** 1 / distance. */
  readonly depth: Float32Array;
  readonly mark: Uint8Array;

  constructor(pictureWidth: number, pictureHeight: number) {
    this.width = pictureWidth * 2;
    this.height = pictureHeight * 2;
    const count = this.width * this.height;
    this.color = new Float32Array(count * 3);
    this.depth = new Float32Array(count);
    this.mark = new Uint8Array(count);
  }
}

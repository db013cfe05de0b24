/** How opaque each texel of a letter is. Its place is measured from the pen on the baseline, down positive. */
export interface Picture {
  x: number;
  y: number;
  width: number;
  height: number;
  alpha: Uint8Array;
}

export interface Letter {
  code: number;
  advance: number;
  /** A space has none. */
  picture?: Picture;
}

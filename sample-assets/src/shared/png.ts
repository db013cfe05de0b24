import { encode } from 'fast-png';

export interface Pixels {
  width: number;
  height: number;
  /** Rows from the top, with as many bytes a pixel as there are channels. */
  data: Uint8Array | Uint8ClampedArray;
}

/** Writes every channel as it is: a colour with little alpha keeps its red, green and blue. */
export function encodePng({ width, height, data }: Pixels): Uint8Array {
  return encode(
    { width, height, data, depth: 8, channels: data.length / (width * height) },
    { zlib: { level: 9 } },
  );
}

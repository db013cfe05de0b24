/*
 * Writes a PNG by hand: signature, header, palette, the palette's transparency, pixels and end.
 * Palette entry i is white with alpha i, so the alpha bytes serve as pixel values unchanged.
 */
import { crc32, deflateSync } from 'node:zlib';

const SIGNATURE = [137, 80, 78, 71, 13, 10, 26, 10];
const WITH_PALETTE = 3;

function chunk(type: string, body: Uint8Array): Buffer {
  const named = Buffer.concat([Buffer.from(type, 'latin1'), body]);
  const framed = Buffer.alloc(named.length + 8);
  framed.writeUInt32BE(body.length);
  framed.set(named, 4);
  // The checksum covers the type and the body, but not the length before them.
  framed.writeUInt32BE(crc32(named), named.length + 4);
  return framed;
}

/** A PNG of pure white with one byte a texel, its alpha: a palette of whites is a fifth smaller than two channels. */
export function encodePage(alpha: Uint8Array, width: number, height: number): Buffer {
  const header = Buffer.alloc(13);
  header.writeUInt32BE(width);
  header.writeUInt32BE(height, 4);
  header.set([8, WITH_PALETTE], 8);
  // Each row starts with one more byte, which stays 0: the row is stored without a filter.
  const rows = Buffer.alloc((width + 1) * height);
  for (let row = 0; row < height; row++) {
    rows.set(alpha.subarray(row * width, (row + 1) * width), row * (width + 1) + 1);
  }
  return Buffer.concat([
    Buffer.from(SIGNATURE),
    chunk('IHDR', header),
    chunk('PLTE', Buffer.alloc(256 * 3, 255)),
    chunk(
      'tRNS',
      Uint8Array.from({ length: 256 }, (_, i) => i),
    ),
    chunk('IDAT', deflateSync(rows, { level: 9, memLevel: 9 })),
    chunk('IEND', Buffer.alloc(0)),
  ]);
}

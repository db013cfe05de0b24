/*
 * Splits a packed file into its fonts and hands each to the reader for single ones. The header is
 * checked first, and the fonts come back in file order. Bytes behind the last counted font are
 * ignored.
 */
import { type BitmapFont, readBitmapFont } from './BitmapFont';

const MAGIC = 'PBMF';
const VERSION = 1;
/**
 * Four bytes of signature, one of version, two for the number of fonts.
 */
const HEADER = 7;

/** Reads all fonts of a packed file: a short header, then each font behind its length. */
export function PackedFontReader(data: Uint8Array | ArrayBuffer): BitmapFont[] {
  const bytes = data instanceof Uint8Array ? data : new Uint8Array(data);
  if (bytes.length < 5) throw new Error('invalid buffer length for Packed BMFont');
  if (String.fromCharCode(...bytes.subarray(0, 4)) !== MAGIC)
    throw new Error('BMFont missing PBMF byte header');
  if (bytes[4] !== VERSION) throw new Error('Expected Packed BMF binary version 1');
  const view = new DataView(bytes.buffer, bytes.byteOffset, bytes.byteLength);
  const fonts: BitmapFont[] = [];
  let at = HEADER;
  for (let left = view.getInt16(5, true); left > 0; left--) {
    const length = view.getInt32(at, true);
    // The length does not include its own 4 bytes.
    const end = at + 4 + length;
    if (length < 0 || end > bytes.length) throw new Error('The packed font file ends too early');
    // A subarray shares the file's memory, so no font is copied here.
    fonts.push(readBitmapFont(bytes.subarray(at + 4, end)));
    at = end;
  }
  return fonts;
}

/**
 * Turns a binary font description into lookup tables for layout and drawing. After the four
 * signature bytes the file is a chain of blocks, each with a type byte and a 4-byte size, and the
 * reader walks from one to the next, filling a font that starts out with defaults. Glyphs are
 * found by character code, kernings by the first and then the second character.
 */
export interface GlyphRecord {
  id: number;
  x: number;
  y: number;
  width: number;
  height: number;
  xoffset: number;
  yoffset: number;
  xadvance: number;
  page: number;
}

/** A font as a page of pictures, one for each character, and where each of them stands. */
export interface BitmapFont {
  /** `rim`: empty texels around every letter's picture. */
  info: { face: string; size: number; rim: number };
  common: { lineHeight: number; base: number; scaleW: number; scaleH: number; pages: number };
  pages: string[];
  glyphs: ReadonlyMap<number, GlyphRecord>;
  /** By first and second character. */
  kernings: ReadonlyMap<number, ReadonlyMap<number, number>>;
  /** The page holds distances to the letters' edges instead of the letters. */
  sdf?: boolean;
}

const BLOCK = { info: 1, common: 2, pages: 3, chars: 4, kernings: 5 };
/**
 * The last of these bytes is not read.
 */
const CHAR_BYTES = 20;
const KERNING_BYTES = 10;
/**
 * The face name follows the fixed fields of the info block.
 */
const FACE_OFFSET = 14;

/**
 * Each text ends with a zero, so splitting leaves an empty piece behind the last one, which the
 * filter drops: 'a\0b\0' gives 'a' and 'b'.
 */
function readTexts(bytes: Uint8Array): string[] {
  return new TextDecoder().decode(bytes).split('\0').filter(Boolean);
}

/**
 * Numbers are little-endian. The offsets and the advance are signed, since a letter may reach left
 * of the pen or above the line.
 */
function readGlyph(view: DataView, at: number): GlyphRecord {
  return {
    id: view.getUint32(at, true),
    x: view.getUint16(at + 4, true),
    y: view.getUint16(at + 6, true),
    width: view.getUint16(at + 8, true),
    height: view.getUint16(at + 10, true),
    xoffset: view.getInt16(at + 12, true),
    yoffset: view.getInt16(at + 14, true),
    xadvance: view.getInt16(at + 16, true),
    page: view.getUint8(at + 18),
  };
}

/** Reads a binary font description, version 3. */
export function readBitmapFont(bytes: Uint8Array): BitmapFont {
  if (String.fromCharCode(...bytes.subarray(0, 3)) !== 'BMF' || bytes[3] !== 3) {
    throw new Error('This is no binary bitmap font of version 3');
  }
  // The bytes may be a slice of a larger file, as they are for packed fonts, so views must add its
  // offset.
  const whole = new DataView(bytes.buffer, bytes.byteOffset, bytes.byteLength);
  const glyphs = new Map<number, GlyphRecord>();
  const kernings = new Map<number, Map<number, number>>();
  // These values stay for blocks that the file leaves out. The scales start at 1 because texture
  // coordinates are divided by them.
  const font: BitmapFont = {
    info: { face: '', size: 0, rim: 0 },
    common: { lineHeight: 0, base: 0, scaleW: 1, scaleH: 1, pages: 0 },
    pages: [],
    glyphs,
    kernings,
  };

  for (let at = 4; at < bytes.length; ) {
    const type = whole.getUint8(at);
    const size = whole.getInt32(at + 1, true);
    const start = at + 5;
    // The cursor moves on before the block is read, so a block of an unknown type is skipped.
    at = start + size;
    // A negative size would lead the cursor backwards, perhaps for ever.
    if (size < 0 || at > bytes.length) throw new Error('The bitmap font ends too early');
    const view = new DataView(bytes.buffer, bytes.byteOffset + start, size);
    const block = bytes.subarray(start, at);
    if (type === BLOCK.info) {
      // The size may be stored as a negative number: -32 and 32 both give 32.
      font.info = {
        size: Math.abs(view.getInt16(0, true)),
        rim: view.getUint8(7),
        face: readTexts(block.subarray(FACE_OFFSET))[0] ?? '',
      };
    } else if (type === BLOCK.common) {
      const [lineHeight, base, scaleW, scaleH, pages] = [0, 2, 4, 6, 8].map((offset) =>
        view.getUint16(offset, true),
      );
      font.common = { lineHeight: lineHeight!, base: base!, scaleW: scaleW!, scaleH: scaleH!, pages: pages! };
    } else if (type === BLOCK.pages) {
      font.pages = readTexts(block);
    } else if (type === BLOCK.chars) {
      // A remainder shorter than a whole record is ignored: 50 bytes give two glyphs.
      for (let i = 0; i + CHAR_BYTES <= size; i += CHAR_BYTES) {
        const glyph = readGlyph(view, i);
        glyphs.set(glyph.id, glyph);
      }
    } else if (type === BLOCK.kernings) {
      for (let i = 0; i + KERNING_BYTES <= size; i += KERNING_BYTES) {
        const first = view.getUint32(i, true);
        // Pairs with the same first character share one map; a repeated pair takes the later
        // amount.
        const pairs = kernings.get(first) ?? new Map<number, number>();
        kernings.set(first, pairs.set(view.getUint32(i + 4, true), view.getInt16(i + 8, true)));
      }
    }
  }
  return font;
}

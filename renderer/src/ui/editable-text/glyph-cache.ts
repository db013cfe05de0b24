import type { TextLayout } from '@talvino/bmfont';

/** A letter's place on the text's plane. */
export interface GlyphRecord {
  index: number;
  /** Which character of the text it is: blanks at a line's end have no letter. */
  charIndex: number;
  line: number;
  minX: number;
  maxX: number;
  centroidX: number;
  centroidY: number;
  prev?: GlyphRecord;
  next?: GlyphRecord;
}

/** In pixels of the font. */
const SPACE_WIDTH = 16;

/** The middle of a line's letters. */
export function lineMiddle(layout: TextLayout, line: number, scale: number): number {
  const { linesTotal, lineHeight, ascender, descender } = layout;
  return (-(linesTotal - line - 0.5) * lineHeight + (descender - ascender) / 2) * scale;
}

export function buildGlyphCache(layout: TextLayout, scale: number): GlyphRecord[] {
  const records = layout.glyphs.map(({ position, data, index, line }, i): GlyphRecord => {
    const minX = (position[0] + data.xoffset) * scale;
    const maxX = minX + (data.width || SPACE_WIDTH) * scale;
    return {
      index: i,
      charIndex: index,
      line,
      minX,
      maxX,
      centroidX: (minX + maxX) / 2,
      centroidY: lineMiddle(layout, line, scale),
    };
  });
  for (const [i, record] of records.entries()) {
    const next = records[i + 1];
    if (!next) continue;
    record.next = next;
    next.prev = record;
    if (next.line !== record.line) continue;
    // The caret stands in the middle of the gap.
    const middle = (record.maxX + next.minX) / 2;
    record.maxX = middle;
    next.minX = middle;
  }
  return records;
}

/** The line counts first, then the place along it. */
const LINE_WEIGHT = 100;

export function nearestGlyph(glyphs: GlyphRecord[], x: number, y: number): GlyphRecord | undefined {
  let nearest: GlyphRecord | undefined;
  let least = Number.POSITIVE_INFINITY;
  for (const glyph of glyphs) {
    const distance = (x - glyph.centroidX) ** 2 + (LINE_WEIGHT * (y - glyph.centroidY)) ** 2;
    if (distance >= least) continue;
    least = distance;
    nearest = glyph;
  }
  return nearest;
}

import type { BitmapFont, GlyphRecord } from './BitmapFont';

export interface TextLayoutOptions {
  font: BitmapFont;
  text?: string;
  /** Lines are broken here, in pixels of the font. */
  width?: number;
  align?: 'left' | 'center' | 'right';
  letterSpacing?: number;
  lineHeight?: number;
  /** The size that the text was asked for in. */
  size?: number;
}

export interface PlacedGlyph {
  /** Where the pen stood; the baseline of the last line is at 0, and y grows downwards. */
  position: [x: number, y: number];
  data: GlyphRecord;
  /** Of its character in the text. */
  index: number;
  line: number;
}

interface Line {
  start: number;
  end: number;
  width: number;
}

const SPACE = 32;
const CAPITAL_H = 72;
/** Letters whose accent is part of their shape. */
const PLAIN: Record<string, string> = {
  Ł: 'L',
  ł: 'l',
  Đ: 'D',
  đ: 'd',
  Ħ: 'H',
  ħ: 'h',
  ı: 'i',
  '\u2010': '-',
  '\u2011': '-',
};

/** A letter that the font lacks is drawn without its accent. */
function findGlyph(font: BitmapFont, code: number): GlyphRecord | undefined {
  const glyph = font.glyphs.get(code);
  if (glyph || code < 128) return glyph;
  const letter = String.fromCodePoint(code);
  return font.glyphs.get((PLAIN[letter] ?? letter.normalize('NFD')).codePointAt(0)!);
}

const isSpace = (code: number) => code === SPACE || code === 9;

/** Where each letter of a text goes. Characters that the font lacks take no room. */
export class TextLayout {
  readonly glyphs: PlacedGlyph[] = [];
  width = 0;
  height = 0;
  linesTotal = 0;
  lineHeight = 0;
  /** From the top of a line down to where its letters stand. */
  baseline = 0;
  capHeight = 0;
  descender = 0;
  ascender = 0;

  constructor(public options: TextLayoutOptions) {
    this.update(options);
  }

  update(options: TextLayoutOptions): void {
    this.options = options;
    const { font, text = '', align = 'left' } = options;
    const lines = this.breakLines(text);
    this.lineHeight = options.lineHeight ?? font.common.lineHeight;
    this.baseline = font.common.base;
    this.descender = this.lineHeight - this.baseline;
    const capital = font.glyphs.get(CAPITAL_H);
    this.capHeight = capital ? capital.height - 2 * font.info.rim : this.baseline;
    this.ascender = this.baseline - this.capHeight;
    this.linesTotal = lines.length;
    // An even width keeps a centred block on whole pixels.
    this.width = 2 * Math.ceil(Math.max(0, ...lines.map(({ width }) => width)) / 2);
    this.height = lines.length * this.lineHeight - this.descender;

    this.glyphs.length = 0;
    const share = { left: 0, center: 0.5, right: 1 }[align];
    lines.forEach((line, i) => {
      const y = (i - lines.length + 1) * this.lineHeight;
      this.walk(text, line.start, line.end, (data, x, index) => {
        this.glyphs.push({
          position: [x + Math.floor((this.width - line.width) * share), y],
          data,
          index,
          line: i,
        });
      });
    });
  }

  /** Moves the pen along a stretch of text and returns how far it came. */
  private walk(
    text: string,
    start: number,
    end: number,
    visit?: (glyph: GlyphRecord, x: number, index: number) => void,
  ): number {
    const { font, letterSpacing = 0 } = this.options;
    let pen = 0;
    let width = 0;
    let previous: number | undefined;
    for (let i = start; i < end; i++) {
      const code = text.codePointAt(i)!;
      const glyph = findGlyph(font, code);
      if (!glyph) continue;
      if (previous !== undefined) pen += font.kernings.get(previous)?.get(glyph.id) ?? 0;
      visit?.(glyph, pen, i);
      width = pen + glyph.xadvance;
      pen += glyph.xadvance + letterSpacing;
      previous = glyph.id;
    }
    return width;
  }

  private breakLines(text: string): Line[] {
    const limit = this.options.width ?? Number.POSITIVE_INFINITY;
    const lines: Line[] = [];
    const push = (start: number, end: number) => {
      let last = end;
      while (last > start && isSpace(text.charCodeAt(last - 1))) last--;
      lines.push({ start, end: last, width: this.walk(text, start, last) });
    };
    let start = 0;
    while (start <= text.length) {
      const newline = text.indexOf('\n', start);
      const paragraphEnd = newline === -1 ? text.length : newline;
      while (start < paragraphEnd && this.walk(text, start, paragraphEnd) > limit) {
        const end = this.findBreak(text, start, paragraphEnd, limit);
        push(start, end);
        start = end;
        while (start < paragraphEnd && isSpace(text.charCodeAt(start))) start++;
      }
      push(start, paragraphEnd);
      start = paragraphEnd + 1;
    }
    return lines;
  }

  /** The last word end that fits, or the middle of a word that is longer than the line. */
  private findBreak(text: string, start: number, end: number, limit: number): number {
    let fits = start + 1;
    while (fits < end && this.walk(text, start, fits + 1) <= limit) fits++;
    if (fits >= end || isSpace(text.charCodeAt(fits))) return fits;
    for (let at = fits; at > start; at--) if (isSpace(text.charCodeAt(at - 1))) return at;
    return fits;
  }
}

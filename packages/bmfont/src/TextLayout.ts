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

const SPACE = 32;
const CAPITAL_H = 72;
/** What stands in for characters that a font may lack and that have no plain letter inside them. */
const SUBSTITUTES: Record<string, string> = {
  Ł: 'L',
  ł: 'l',
  Đ: 'D',
  đ: 'd',
  Ħ: 'H',
  ħ: 'h',
  ı: 'i',
  '\t': ' ',
  '\u00a0': ' ',
  '\u2010': '-',
  '\u2011': '-',
  '\u2013': '-',
  '\u2014': '-',
  '\u2018': "'",
  '\u2019': "'",
  '\u201c': '"',
  '\u201d': '"',
};

/** A letter that the font lacks is drawn without its accent. */
function findGlyph(font: BitmapFont, code: number): GlyphRecord | undefined {
  const glyph = font.glyphs.get(code);
  if (glyph) return glyph;
  const letter = String.fromCodePoint(code);
  return font.glyphs.get((SUBSTITUTES[letter] ?? letter.normalize('NFD')).codePointAt(0)!);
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
    this.lineHeight = options.lineHeight ?? font.common.lineHeight;
    this.baseline = font.common.base;
    this.descender = this.lineHeight - this.baseline;
    const capital = font.glyphs.get(CAPITAL_H);
    this.capHeight = capital ? capital.height - 2 * font.info.rim : this.baseline;
    this.ascender = this.baseline - this.capHeight;

    this.glyphs.length = 0;
    const widths: number[] = [];
    for (let at = 0; at <= text.length; ) at = this.fillLine(text, at, widths);
    this.linesTotal = widths.length;
    this.height = widths.length * this.lineHeight - this.descender;
    // An even width keeps a centred block on whole pixels.
    this.width = 2 * Math.ceil(widths.reduce((widest, width) => Math.max(widest, width), 0) / 2);

    const share = { left: 0, center: 0.5, right: 1 }[align];
    for (const { position, line } of this.glyphs) {
      position[0] += Math.floor((this.width - widths[line]!) * share);
      position[1] = (line - widths.length + 1) * this.lineHeight;
    }
  }

  /**
   * Places letters until the line or the paragraph is full, and returns where the next line starts. Blanks at
   * a wrap or after a line break are swallowed; those at the end of a paragraph stay, since the user may be
   * typing behind them.
   */
  private fillLine(text: string, start: number, widths: number[]): number {
    const { font, letterSpacing = 0, width: limit = Number.POSITIVE_INFINITY } = this.options;
    const { glyphs } = this;
    const first = glyphs.length;
    const line = widths.length;
    /** Where the last whole word ended. */
    let word: { end: number; count: number; width: number } | undefined;
    let isInWord = false;
    let width = 0;
    let at = start;
    if (text[start - 1] === '\n') while (isSpace(text.charCodeAt(at))) at++;
    for (; at < text.length && text[at] !== '\n'; at++) {
      const code = text.codePointAt(at)!;
      const isBlank = isSpace(code);
      if (isBlank && isInWord) word = { end: at, count: glyphs.length, width };
      isInWord = !isBlank;
      const data = findGlyph(font, code);
      if (!data) continue;
      let x = 0;
      if (glyphs.length > first) {
        const { data: previous } = glyphs.at(-1)!;
        x = width + letterSpacing + (font.kernings.get(previous.id)?.get(data.id) ?? 0);
        if (!isBlank && x + data.xadvance > limit) {
          // A word that is longer than the line is cut.
          word ??= { end: at, count: glyphs.length, width };
          glyphs.length = word.count;
          widths.push(word.width);
          let next = word.end;
          while (isSpace(text.charCodeAt(next))) next++;
          return next;
        }
      }
      glyphs.push({ position: [x, 0], data, index: at, line });
      width = x + data.xadvance;
    }
    widths.push(width);
    return at + 1;
  }
}

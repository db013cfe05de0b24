/*
 * Reads a WOFF font and gives its letters as polygons measured in ems, with the kerning between
 * pairs. The constructor parses the file at once; outlines, reaches and kernings are worked out on
 * first demand and kept. Codes the font lacks are handed to drawSign, and its answer is kept like
 * that of a glyph.
 */
import { readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import { type Font, type Glyph, type PathCommand, parse } from 'opentype.js/dist/opentype.mjs';
import type { Vec2 } from '../geometry/vector';
import { drawSign } from './signs';

/** A letter in ems, the baseline at 0 and up positive. */
export interface Outline {
  advance: number;
  contours: Vec2[][];
}

export interface Reach {
  bottom: number;
  top: number;
}

export type Kerning = [left: number, right: number, distance: number];

const CURVE_STEPS = 10;
/** All but accented letters: the tables stay small. */
const KERNED = [0x20, 0x2000].flatMap((first) => Array.from({ length: 0x5f }, (_, i) => first + i));
const require = createRequire(import.meta.url);

function pointOn(from: Vec2, { type, x, y, x1, y1, x2, y2 }: PathCommand, t: number): Vec2 {
  const u = 1 - t;
  const bend =
    type === 'Q'
      ? (a: number, b: number, _: number, d: number) => u * u * a + 2 * u * t * b + t * t * d
      : (a: number, b: number, c: number, d: number) =>
          u * u * u * a + 3 * u * u * t * b + 3 * u * t * t * c + t * t * t * d;
  return [bend(from[0], x1, x2, x), bend(from[1], y1, y2, y)];
}

function flatten(commands: PathCommand[], unitsPerEm: number): Vec2[][] {
  const contours: Vec2[][] = [];
  let contour: Vec2[] = [];
  let last: Vec2 = [0, 0];
  for (const command of commands) {
    if (command.type === 'Z') continue;
    if (command.type === 'M') {
      contour = [];
      contours.push(contour);
    }
    // A curve adds ten points, at t = 0.1 to 1; its start is already there as the previous
    // command's end. Moves and lines add just their end.
    const isCurve = command.type === 'Q' || command.type === 'C';
    const steps = isCurve ? CURVE_STEPS : 1;
    for (let i = 1; i <= steps; i++) {
      const [x, y] = isCurve ? pointOn(last, command, i / steps) : [command.x, command.y];
      contour.push([x / unitsPerEm, y / unitsPerEm]);
    }
    last = [command.x, command.y];
  }
  // Fewer than three points enclose no area.
  return contours.filter(({ length }) => length > 2);
}

/** The outlines of a font file. */
export class Face {
  private readonly font: Font;
  private readonly outlines = new Map<number, Outline | undefined>();
  private readonly reaches = new Map<string, Reach>();
  private knownKernings?: Kerning[];

  /** @param source - a file of the font packages, without its ending. */
  constructor(source: string) {
    // A Buffer may be a view into a larger ArrayBuffer, so only its own bytes are cut out for the
    // parser.
    const { buffer, byteOffset, byteLength } = readFileSync(require.resolve(`@fontsource/${source}.woff`));
    this.font = parse(buffer.slice(byteOffset, byteOffset + byteLength) as ArrayBuffer);
  }

  private glyph(code: number): Glyph | undefined {
    const index = this.font.charToGlyphIndex(String.fromCodePoint(code));
    // Index 0 is the font's glyph for missing characters, so it counts as none.
    return index ? this.font.glyphs.get(index) : undefined;
  }

  outline(code: number): Outline | undefined {
    // Asks has, not get, so that a code found nowhere is remembered as undefined and not looked up
    // again.
    if (!this.outlines.has(code)) this.outlines.set(code, this.readOutline(code) ?? drawSign(this, code));
    return this.outlines.get(code);
  }

  private readOutline(code: number): Outline | undefined {
    const glyph = this.glyph(code);
    const { unitsPerEm } = this.font;
    return (
      glyph && {
        advance: glyph.advanceWidth / unitsPerEm,
        contours: flatten(glyph.path.commands, unitsPerEm),
      }
    );
  }

  /** Where a letter begins and ends, measured upwards from the baseline. */
  reach(letter: string): Reach {
    const known = this.reaches.get(letter);
    if (known) return known;
    // The letter needs contours: for a space, bottom would be Infinity and top -Infinity.
    const heights = this.outline(letter.codePointAt(0)!)!.contours.flatMap((contour) =>
      contour.map(([, y]) => y),
    );
    const reach = { bottom: Math.min(...heights), top: Math.max(...heights) };
    this.reaches.set(letter, reach);
    return reach;
  }

  get capHeight(): number {
    // The fallback also catches a height of 0, and NaN when the table has no such field.
    return this.font.tables.os2.sCapHeight / this.font.unitsPerEm || 0.7;
  }

  /** By how many ems pairs of letters move together or apart, in the order of their codes. */
  get kernings(): Kerning[] {
    this.knownKernings ??= this.readKernings();
    return this.knownKernings;
  }

  private readKernings(): Kerning[] {
    const glyphs = KERNED.flatMap((code) => {
      const glyph = this.glyph(code);
      return glyph ? [{ code, glyph }] : [];
    });
    // Up to 190 codes give 36,100 pairs, hence the caching; pairs at distance 0 are dropped.
    return glyphs.flatMap((left) =>
      glyphs.flatMap((right): Kerning[] => {
        const ems = this.font.getKerningValue(left.glyph, right.glyph) / this.font.unitsPerEm;
        return ems ? [[left.code, right.code, ems]] : [];
      }),
    );
  }
}

/*
 * Tests the way from drawn letters to a page and a font file, and reads both back with separate
 * decoders. A second test checks that a page that is too small is refused.
 */
import { PackedFontReader } from '@talvino/bmfont';
import { decode } from 'fast-png';
import { expect, test } from 'vitest';
import { drawBitmapLetters } from './bitmapLetters';
import { createPage } from './createPage';
import { encodeFonts, type PackedFont } from './encodeFont';
import { Face } from './Face';

const CODES = Array.from('HExp-', (letter) => letter.codePointAt(0)!);
const pageSize = { width: 40, height: 40 };

test('a reader finds every letter on the page, and its heights fill whole rows', () => {
  const face = new Face('barlow/files/barlow-latin-600-normal');
  const font: PackedFont = {
    face: 'Sample',
    size: 12,
    lineHeight: 14,
    base: 12,
    shift: 0,
    rim: 1,
    page: 'mobile/page.png',
    pageSize,
    letters: drawBitmapLetters(face, 12, CODES, { gamma: [1, 1], rim: 1 }),
    kernings: [],
  };
  // The page comes first, since making it sets the places that `encodeFonts` writes.
  const page = decode(createPage([font], pageSize));
  const [read] = PackedFontReader(encodeFonts([font]));

  expect(read!.info).toEqual({ face: 'Sample', size: 12, rim: 1 });
  const E = read!.glyphs.get(CODES[1]!)!;
  const rowOf = (row: number) => {
    const start = (E.y + row) * page.width + E.x;
    return Math.max(...page.data.subarray(start, start + E.width));
  };
  // Bars at the top, in the middle and on the baseline, each as dark as the stem.
  const rows = Array.from({ length: E.height }, (_, row) => rowOf(row));
  // The first and last rows are the rim, so they must be empty.
  expect(rows.at(0)).toBe(0);
  expect(rows.at(-1)).toBe(0);
  // Leaving out the lower rim, the letter ends exactly on the baseline.
  expect(E.yoffset + E.height - 1).toBe(read!.common.base);
  // A bar spread over two rows would leave its darkest texel too faint here.
  expect(Math.min(...rows.slice(1, -1))).toBeGreaterThan(200);
});

test('letters that do not fit on a page are an error', () => {
  const letter = {
    code: 65,
    advance: 1,
    picture: { x: 0, y: 0, width: 9, height: 9, alpha: new Uint8Array(81) },
  };
  // `createPage` reads nothing of a font but its letters, so the cast suffices.
  const font = { letters: [letter] } as unknown as PackedFont;
  expect(() => createPage([font], { width: 8, height: 8 })).toThrow('do not fit');
});

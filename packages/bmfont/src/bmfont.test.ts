/*
 * Checks line breaking, alignment and kerning on a small font made by hand, and the packed reader
 * on files put together byte by byte. With every advance at 10, the expected widths can be worked
 * out in the head.
 */
import { expect, test } from 'vitest';
import type { BitmapFont, GlyphRecord } from './index';
import { PackedFontReader, TextLayout } from './index';

/** Letters 10 wide in lines of 20, standing 15 below the top; "A" and "V" move together. */
const glyph = (letter: string): [number, GlyphRecord] => {
  const id = letter.charCodeAt(0);
  return [
    id,
    {
      id,
      x: 0,
      y: 0,
      width: letter === ' ' ? 0 : 10,
      height: 10,
      xoffset: 0,
      yoffset: 5,
      xadvance: 10,
      page: 0,
    },
  ];
};
const font: BitmapFont = {
  info: { face: 'Test', size: 20, rim: 0 },
  common: { lineHeight: 20, base: 15, scaleW: 64, scaleH: 64, pages: 1 },
  pages: [],
  glyphs: new Map([...' AVHabc'].map(glyph)),
  kernings: new Map([[65, new Map([[86, -3]])]]),
};
/**
 * Joins the placed letters of each line. A line without letters leaves a gap in the list, which
 * the test for empty lines expects as undefined.
 */
const linesOf = (text: string, width?: number) => {
  const { glyphs } = new TextLayout({ font, text, width });
  const lines: string[] = [];
  for (const { line, data } of glyphs) lines[line] = (lines[line] ?? '') + String.fromCharCode(data.id);
  return lines;
};

// In the first case the second blank marks a word end at width 50. The next "c" would reach 70,
// beyond 55, so the line goes back to that mark. A line's first letter is placed without asking
// for the limit, so a width of 5 still moves on letter by letter. The flag and "é" vanish, as the
// font has neither them nor a plain "e", while "ä" falls back to "a".
test.each([
  ['breaks between words', 'aa bb cc', 55, ['aa bb', 'cc']],
  ['breaks a word that is longer than the line', 'abcabcab', 35, ['abc', 'abc', 'ab']],
  ['never loses a letter in a line that is too narrow for any', 'ab', 5, ['a', 'b']],
  ['swallows blanks at a wrap, and keeps those that somebody types behind', 'aa  bb  ', 45, ['aa', 'bb  ']],
  ['begins a new line with its first letter', 'aa\n bb', 45, ['aa', 'bb']],
  ['goes on with an empty line', 'a\n\nb', undefined, ['a', undefined, 'b']],
  ['passes over what the font lacks', 'a🏁éb', undefined, ['ab']],
  ['draws a letter without the accent that the font lacks', 'äb', undefined, ['ab']],
])('%s', (_name, text, width, lines) => {
  expect(linesOf(text, width)).toEqual(lines);
});

// "V" stands at 10 - 3 = 7, so the first line is 17 wide and the block is rounded up to 18.
// Aligned right, that line moves by 1 and the "a", 10 wide, by 8. The height is two lines of 20
// less the 5 below the last baseline.
test('the last line stands at 0, aligned within the widest one, and pairs are kerned', () => {
  const layout = new TextLayout({ font, text: 'AV\na', align: 'right' });
  expect(layout.glyphs.map(({ position }) => position)).toEqual([
    [1, -20],
    [8, -20],
    [8, 0],
  ]);
  expect([layout.width, layout.height]).toEqual([18, 35]);
});

const text = (value: string) => [...value].map((letter) => letter.charCodeAt(0));

// The last file announces a font of 99 bytes and holds only one.
test.each([
  ['too short', [1, 2, 3, 4], 'invalid buffer length for Packed BMFont'],
  ['another kind', text('PBMX\x01\0\0'), 'BMFont missing PBMF byte header'],
  ['another version', text('PBMF\x02\0\0'), 'Expected Packed BMF binary version 1'],
  ['cut off', [...text('PBMF\x01'), 1, 0, 99, 0, 0, 0, 1], 'ends too early'],
])('a packed file that is %s is refused', (_name, bytes, message) => {
  expect(() => PackedFontReader(new Uint8Array(bytes))).toThrow(message);
});

test('reads every font of a packed file, and nothing behind them', () => {
  // Low byte first, as the readers expect: -2 becomes 254, 255.
  const i16 = (...values: number[]) => values.flatMap((value) => [value & 255, (value >> 8) & 255]);
  const i32 = (value: number) => i16(value, value >> 16);
  const block = (type: number, bytes: number[]) => [type, ...i32(bytes.length), ...bytes];
  const file = (size: number) => [
    ...text('BMF\x03'),
    ...block(1, [...i16(size), ...Array(5).fill(0), 1, 1, 1, 1, 0, 0, 0, ...text('Test Bold\0')]),
    ...block(2, [...i16(24, 18, 512, 256, 1), 0, 0, 0, 0, 0]),
    ...block(4, [...i32(65), ...i16(1, 2, 3, 4, -5, 6, 7), 0, 15]),
    ...block(5, [...i32(65), ...i32(86), ...i16(-2)]),
  ];
  // Two fonts that differ in size alone show that each is read from its own place.
  const packed = [12, 20].flatMap((size) => [...i32(file(size).length), ...file(size)]);
  const [small, large, ...more] = PackedFontReader(
    new Uint8Array([...text('PBMF\x01'), ...i16(2), ...packed, 9, 9]),
  );
  expect(more).toEqual([]);
  expect(small!.info).toEqual({ face: 'Test Bold', size: 12, rim: 1 });
  expect(large!.info.size).toBe(20);
  expect(large!.common).toEqual({ lineHeight: 24, base: 18, scaleW: 512, scaleH: 256, pages: 1 });
  expect(large!.glyphs.get(65)).toEqual({
    ...{ id: 65, x: 1, y: 2, width: 3, height: 4 },
    ...{ xoffset: -5, yoffset: 6, xadvance: 7, page: 0 },
  });
  expect(large!.kernings.get(65)!.get(86)).toBe(-2);
});

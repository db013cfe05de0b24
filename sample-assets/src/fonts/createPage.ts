/*
 * Gathers the letters of the given fonts, merges equal pictures, has them packed tallest first and
 * copies their alpha into one page. It also writes each `place` into the letters themselves, so
 * the fonts must go through here before they are encoded.
 */
import type { PackedFont } from './encodeFont';
import { encodePage } from './encodePage';
import type { Picture } from './letters';
import { pack } from './pack';

/** Gives each letter its place on a page that the fonts share, and draws the page. Equal letters share a place. */
export function createPage(fonts: PackedFont[], { width, height }: PackedFont['pageSize']): Buffer {
  const boxes = new Map<string, Picture & { letters: PackedFont['letters'] }>();
  for (const letter of fonts.flatMap(({ letters }) => letters)) {
    const { picture } = letter;
    if (!picture) continue;
    // The size belongs in the key, because a 2 × 3 and a 3 × 2 picture can hold the same six
    // bytes; latin1 keeps one character for each byte.
    const key = `${picture.width},${picture.height},${Buffer.from(picture.alpha).toString('latin1')}`;
    const box = boxes.get(key) ?? { ...picture, letters: [] };
    box.letters.push(letter);
    boxes.set(key, box);
  }
  const tallestFirst = [...boxes.values()].sort((a, b) => b.height - a.height || b.width - a.width);
  const places = pack(tallestFirst, width, height);
  const page = new Uint8Array(width * height);
  tallestFirst.forEach((box, i) => {
    const [x, y] = places[i]!;
    for (const letter of box.letters) letter.place = [x, y];
    for (let row = 0; row < box.height; row++) {
      page.set(box.alpha.subarray(row * box.width, (row + 1) * box.width), (y + row) * width + x);
    }
  });
  return encodePage(page, width, height);
}

import { readFileSync } from 'node:fs';
import { dirname } from 'node:path';
import type { AssetKind } from '../AssetKind';
import { drawBitmapLetters } from './bitmapLetters';
import { createPage } from './createPage';
import { drawDistanceLetters } from './distanceLetters';
import { encodeFonts, type PackedFont } from './encodeFont';
import { Face, type Kerning } from './Face';
import data from './fonts.json';

interface FontDesign {
  /** The name that the app asks for. */
  face: string;
  source: string;
  page: string;
  /** Which characters the font holds, from which size on. */
  range: { name: string; from: number }[];
  sizes: number[];
  gamma?: number[];
  grid?: number;
  /** Makes letters of distances, up to so many texels. */
  spread?: number;
  /** The height of the baseline in ems, where it is not the usual one. */
  base?: number;
  shift?: number;
}

const ranges: Record<string, string[]> = data.ranges;
const pages: Record<string, { width: number; height: number }> = data.pages;
const files: Record<string, FontDesign[]> = data.files;

const USUAL_BASE = 0.94;
const LINE_HEIGHT = 1.2;
const even = (value: number) => 2 * Math.round(value / 2);

function readCodes(range: FontDesign['range'], size: number): number[] {
  const { name } = range.findLast(({ from }) => from <= size)!;
  return ranges[name]!.flatMap((part) => {
    const [first = 0, last = first] = part.split('-').map((code) => Number.parseInt(code, 16));
    return Array.from({ length: last - first + 1 }, (_, i) => first + i);
  }).sort((a, b) => a - b);
}

/** Only pairs that move by a whole texel. */
function scaleKernings(face: Face, size: number, codes: number[]): Kerning[] {
  const known = new Set(codes);
  return face.kernings.flatMap(([left, right, ems]): Kerning[] => {
    const texels = Math.sign(ems) * Math.round(Math.abs(ems) * size - 0.05);
    return texels && known.has(left) && known.has(right) ? [[left, right, texels]] : [];
  });
}

function createFont(face: Face, size: number, design: FontDesign): PackedFont {
  const { page, spread, base, gamma = [], grid, shift = 0 } = design;
  const codes = readCodes(design.range, size);
  const rim = spread ?? grid ?? 1;
  return {
    face: design.face,
    size,
    lineHeight: even(LINE_HEIGHT * size),
    base: base ? Math.round(base * size) : even(USUAL_BASE * size),
    shift,
    rim,
    page,
    pageSize: pages[page]!,
    letters: spread
      ? drawDistanceLetters(face, size, codes, spread)
      : drawBitmapLetters(face, size, codes, { gamma, grid, rim }),
    kernings: scaleKernings(face, size, codes),
  };
}

/** Names of the kinds, by the file that lists their fonts. */
const NAMES = { 'mobile/fonts.bin': 'fonts-interface', 'ui/fonts/sdf-fonts.bin': 'fonts-scene' };

export const fonts: AssetKind[] = Object.entries(NAMES).map(([file, name]) => {
  const designs = files[file]!;
  const licence = `${dirname(file)}/LICENCE.txt`;
  const ownPages = [...new Set(designs.map(({ page }) => page))];
  return {
    name,
    stage: 'first',
    module: import.meta.url,
    files: () => [file, licence, ...ownPages],
    make(write) {
      write(licence, readFileSync(new URL('LICENCE.txt', import.meta.url)));
      const packed = designs.flatMap((design) => {
        const face = new Face(design.source);
        return design.sizes.map((size) => createFont(face, size, design));
      });
      for (const page of ownPages) {
        const own = packed.filter((font) => font.page === page);
        write(page, createPage(own, pages[page]!));
      }
      // Only the pages know where the letters lie.
      write(file, encodeFonts(packed));
    },
  };
});

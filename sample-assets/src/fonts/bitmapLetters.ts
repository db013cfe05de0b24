import { clamp, type Vec2 } from '../geometry/vector';
import type { Face, Outline } from './Face';
import { fitHeights } from './fitHeights';
import type { Letter, Picture } from './letters';
import { type Coverage, rasterize } from './rasterize';

export interface BitmapDesign {
  /** Alpha is coverage to the power of it: for sizes up to 12, and from 36 on. Below 1 letters grow stronger. */
  gamma: number[];
  /** Keeps the letters' own shapes, and lays them on multiples of so many texels: they stay sharp at half size. */
  grid?: number;
  /** Empty texels around each letter. */
  rim: number;
}

interface Drawn {
  advance: number;
  coverage?: Coverage;
}

/** Ordinary text, whose length the rounded widths of letters must keep. */
const SAMPLE =
  'Create a profile, go to your garage, check out the gallery. Edit the shots to create your gif. CHANGE CAR BACK NEXT LOG IN CREDITS RANKING INSTRUCTIONS 1234567890';
/** Up to this size letters are widened and moved to sharpen their stems. */
const SMALL = 24;
/** Letters go as far as this from the place in their pixel that all share; further apart, words fall apart. */
const MOVES = Array.from({ length: 11 }, (_, i) => (i - 5) / 10);
/** No loss can be seen, and the file shrinks by a third. */
const GREYS = 31;

/** What to add to all widths before they are rounded, so that text stays as long as it was. */
function findRoundingOffset(face: Face, size: number): number {
  const widths = Array.from(SAMPLE, (letter) => face.outline(letter.codePointAt(0)!)!.advance * size);
  let best = { offset: 0, error: Number.POSITIVE_INFINITY };
  for (let step = -40; step <= 40; step++) {
    const offset = step / 100;
    const longer = widths.reduce((sum, width) => sum + Math.round(width + offset) - width, 0);
    const error = Math.abs(longer) + Math.abs(step) / 50;
    if (error < best.error) best = { offset, error };
  }
  return best.offset;
}

function createFittedDrawer(face: Face, size: number): (outline: Outline) => Drawn {
  const isSmall = size <= SMALL;
  const offset = findRoundingOffset(face, size);

  /** `strictness` is how dearly a letter pays for leaving the shared place. */
  function draw(outline: Outline, shared: number, strictness: number) {
    const { contours } = outline;
    const width = outline.advance * size;
    // A word space is never rounded down by much.
    const advance = Math.max(1, contours.length ? Math.round(width + offset) : Math.ceil(width - 0.3));
    if (!contours.length) return { advance, place: 0 };
    const widening = isSmall ? clamp(advance / width, 0.93, 1.07) : 1;
    const margin = (advance - width * widening) / 2;
    const toRows = fitHeights(face, outline, size);
    const pixels = contours.map((contour) =>
      contour.map(([x, y]): Vec2 => [x * size * widening + margin, -toRows(y)]),
    );
    if (!isSmall) return { advance, place: 0, coverage: rasterize(pixels) };

    let best: { score: number; place: number; coverage: Coverage } | undefined;
    for (const move of MOVES) {
      const place = shared + move;
      const coverage = rasterize(pixels, place);
      let sum = 0;
      let squares = 0;
      for (const value of coverage.values) {
        sum += value;
        squares += value * value;
      }
      // The fewer half covered pixels, the higher.
      const score = squares / sum - strictness * move ** 2;
      if (!best || score > best.score + 1e-9) best = { score, place, coverage };
    }
    return { advance, ...best! };
  }

  const { place } = draw(face.outline('n'.codePointAt(0)!)!, 0, 0.02);
  return (outline) => draw(outline, place, 1.2);
}

/** Widens a picture to multiples of the grid. */
function alignToGrid(coverage: Coverage, grid: number): Coverage {
  const x = Math.floor(coverage.x / grid) * grid;
  const y = Math.floor(coverage.y / grid) * grid;
  const width = Math.ceil((coverage.x + coverage.width - x) / grid) * grid;
  const height = Math.ceil((coverage.y + coverage.height - y) / grid) * grid;
  const values = new Float64Array(width * height);
  for (let row = 0; row < coverage.height; row++) {
    const line = coverage.values.subarray(row * coverage.width, (row + 1) * coverage.width);
    values.set(line, (row + coverage.y - y) * width + coverage.x - x);
  }
  return { x, y, width, height, values };
}

function createGridDrawer(size: number, grid: number): (outline: Outline) => Drawn {
  return ({ contours, advance: ems }) => {
    const advance = grid * Math.max(1, Math.round((ems * size) / grid));
    if (!contours.length) return { advance };
    const pixels = contours.map((contour) => contour.map(([x, y]): Vec2 => [(x * advance) / ems, -y * size]));
    return { advance, coverage: alignToGrid(rasterize(pixels), grid) };
  };
}

/** Turns coverage into alpha, with empty texels around: neighbours on the page never shine through. */
function shade({ x, y, width, height, values }: Coverage, gamma: number, rim: number): Picture {
  const picture = { x: x - rim, y: y - rim, width: width + 2 * rim, height: height + 2 * rim };
  const alpha = new Uint8Array(picture.width * picture.height);
  values.forEach((value, i) => {
    const at = (Math.floor(i / width) + rim) * picture.width + (i % width) + rim;
    alpha[at] = Math.round((Math.round(GREYS * value ** gamma) * 255) / GREYS);
  });
  return { ...picture, alpha };
}

export function drawBitmapLetters(
  face: Face,
  size: number,
  codes: number[],
  { gamma: [small = 1, large = 1], grid, rim }: BitmapDesign,
): Letter[] {
  const draw = grid ? createGridDrawer(size, grid) : createFittedDrawer(face, size);
  const gamma = small + (large - small) * clamp((size - 12) / 24);
  return codes.flatMap((code) => {
    const outline = face.outline(code);
    if (!outline) return [];
    const { advance, coverage } = draw(outline);
    return { code, advance, picture: coverage && shade(coverage, gamma, rim) };
  });
}

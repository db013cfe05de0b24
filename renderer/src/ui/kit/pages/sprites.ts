/*
 * Spreads the sprites named in sizes.json over two pages of four rows, 13 to a row, in the order
 * of the file's keys.
 */
import sizes from '../../../../assets/data/sizes.json';
import type { KitPageContent, KitRow } from '../KitPage';

const PER_ROW = 13;
const ROWS = 4;
/** Large pictures are shown smaller. */
const LARGEST = 28;

const names = Object.keys(sizes) as (keyof typeof sizes)[];

/**
 * A slice past the last name is shorter or empty, so the final rows may hold fewer sprites.
 */
const row = (first: number): KitRow => ({
  title: '',
  examples: Object.fromEntries(
    names.slice(first, first + PER_ROW).map((name) => [
      name.replace('.png', ''),
      ({ controller }) => {
        // A longest side of 112 gives 56 / 112 = 0.5; one of 20 gives 2.8, which is capped at 1,
        // so small sprites are not enlarged.
        const sizeMultiplier = Math.min(1, (2 * LARGEST) / Math.max(...sizes[name]));
        return controller.createSpriteFading(name, { sizeMultiplier });
      },
    ]),
  ),
});

const page = (first: number): KitPageContent => ({
  background: 0x808080,
  rows: Array.from({ length: ROWS }, (_, i) => row((first + i) * PER_ROW)),
});

export const sprites = page(0);
/**
 * Starts at row 4, which is name 52 counted from zero, right where the first page ends.
 */
export const moreSprites = page(ROWS);

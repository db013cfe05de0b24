import sizes from '../../../../assets/data/sizes.json';
import type { KitPageContent, KitRow } from '../KitPage';

const PER_ROW = 17;
/** Large pictures are shown smaller. */
const LARGEST = 28;

const names = Object.keys(sizes) as (keyof typeof sizes)[];

const row = (first: number): KitRow => ({
  title: '',
  examples: Object.fromEntries(
    names.slice(first, first + PER_ROW).map((name) => [
      name.replace('.png', ''),
      ({ controller }) => {
        const sizeMultiplier = Math.min(1, (2 * LARGEST) / Math.max(...sizes[name]));
        return controller.createSpriteFading(name, { sizeMultiplier });
      },
    ]),
  ),
});

export const sprites: KitPageContent = {
  background: 0x808080,
  rows: Array.from({ length: Math.ceil(names.length / PER_ROW) }, (_, i) => row(i * PER_ROW)),
};

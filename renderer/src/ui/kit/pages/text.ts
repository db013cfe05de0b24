/*
 * Shows what Text and its relatives can do: weights, sizes, animated and masked kinds, and strings
 * with accents, emoji or very long words. The first two rows are made from lists by each, the last
 * by paragraph, and the rest are written out.
 */
import {
  AnimatedTextFade,
  AnimatedTextFadeSlideRight,
  AnimatedTextFadeSlideUp,
} from '../../meshes/AnimatedTextFade';
import { MaskedLabel } from '../../meshes/MaskedLabel';
import { Text, type TextOptions } from '../../meshes/Text';
import type { KitPageContent } from '../KitPage';

const WEIGHTS = ['extralight', 'extralightitalic', 'light', 'regular', 'semibold', 'bold', 'vellisscript'];
const SIZES = [6, 7, 8, 9, 10, 11, 12, 15, 18, 24, 31];

/**
 * The value is both the key and the input of optionsOf. Whole-number keys of an object are listed
 * in ascending order whatever the order of insertion, so SIZES appears from small to large even if
 * its entries are moved, and a repeated value gives only one example.
 */
const each = <T extends string | number>(values: T[], optionsOf: (value: T) => TextOptions) =>
  Object.fromEntries(values.map((value) => [value, () => new Text(optionsOf(value))]));

/**
 * The fixed width of 190 gives long strings an edge to meet, which is the point of 'long word'.
 */
const paragraph = (text: string) => () =>
  new Text({ text, size: 9, weight: 'regular', width: 190, align: 'left' });

export const text: KitPageContent = {
  background: 0x303030,
  rows: [
    { title: 'WEIGHTS', examples: each(WEIGHTS, (weight) => ({ text: 'Talvino 458', size: 12, weight })) },
    { title: 'SIZES', examples: each(SIZES, (size) => ({ text: 'Age', size })) },
    {
      title: 'KINDS',
      examples: {
        AnimatedTextFade: () => new AnimatedTextFade({ text: 'Fades', size: 12 }),
        SlideRight: () => new AnimatedTextFadeSlideRight({ text: 'Slides', size: 12 }),
        SlideUp: () => new AnimatedTextFadeSlideUp({ text: 'Rises', size: 12 }),
        // The mask size is set by a call after construction, so the label needs a variable before
        // it is returned.
        MaskedLabel: () => {
          const label = new MaskedLabel({ text: 'STRIPES', size: 18, weight: 'bold' });
          label.setMaskSize(8);
          return label;
        },
        'distance field': () => new Text({ text: 'Any size', size: 20, sdf: true }),
        // This weight is missing from WEIGHTS and is shown here only, together with sdf.
        condensed: () => new Text({ text: 'B·TV 458', size: 24, sdf: true, weight: 'condensed' }),
        italic: () => new Text({ text: 'Leaning', size: 12, italic: true }),
        letterSpacing: () => new Text({ text: 'WIDE', size: 10, letterSpacing: 6 }),
      },
    },
    {
      title: 'WHAT PEOPLE TYPE',
      share: 1.3,
      examples: {
        accents: paragraph('Çà et là, Zoë Müller-Ångström déjà vu: señor, łódź, “quoted” … © 50 €'),
        'no glyphs': paragraph('Race me 🏎️💨 at 8! שלום مرحبا 你好 – who comes?'),
        'long word': paragraph(
          'Donaudampfschifffahrtsgesellschaftskapitänsmützenabzeichenverordnung is long',
        ),
      },
    },
  ],
};

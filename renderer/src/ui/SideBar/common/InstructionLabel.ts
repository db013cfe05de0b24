/*
 * Gives a sliding title the look of a paragraph: light letters of size 13 on lines of 14, unless
 * the options differ.
 */
import { withDefaults } from '../../controllers/visibility';
import type { MenuTitleOptions } from './Title';
import { TitleSlideUp } from './TitleSlideUp';

/** A paragraph that says what to do. */
export class InstructionLabel extends TitleSlideUp {
  constructor(options: MenuTitleOptions = {}) {
    super(withDefaults(options, { text: 'INSTRUCTIONS', weight: 'light', fontSize: 13, lineHeight: 14 }));
  }
}

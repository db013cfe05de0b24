import { withDefaults } from '../../controllers/visibility';
import { type MenuTitleOptions, Title } from './Title';

/** A few small words that say what to do. */
export class InstructionLabelSmall extends Title {
  constructor(options: MenuTitleOptions = {}) {
    super(withDefaults(options, { text: 'INSTRUCTIONS', weight: 'regular', fontSize: 9 }));
  }
}

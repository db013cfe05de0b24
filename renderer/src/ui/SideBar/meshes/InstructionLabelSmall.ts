import { withDefaults } from '../../controllers/visibility';
import type { TitleOptions } from './BaseTitle';
import { Title } from './Title';

/** A few small words inside another widget. */
export class InstructionLabelSmall extends Title {
  constructor(options: TitleOptions = {}) {
    super(withDefaults(options, { text: 'INSTRUCTIONS', weight: 'regular', fontSize: 9 }));
  }
}

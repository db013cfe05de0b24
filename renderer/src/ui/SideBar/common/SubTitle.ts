import { withDefaults } from '../../controllers/visibility';
import { type MenuTitleOptions, Title } from './Title';

/** The smaller line below a title. */
export class SubTitle extends Title {
  constructor(options: MenuTitleOptions = {}) {
    super(withDefaults(options, { text: 'SUBTITLE' }));
  }
}

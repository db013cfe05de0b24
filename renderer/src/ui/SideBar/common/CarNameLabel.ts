import { withDefaults } from '../../controllers/visibility';
import { type MenuTitleOptions, Title } from './Title';

/** A car's name, as if written by hand. */
export class CarNameLabel extends Title {
  constructor(options: MenuTitleOptions = {}) {
    super(withDefaults(options, { text: 'CAR NAME', weight: 'VellisScript', fontSize: 32 }));
  }
}

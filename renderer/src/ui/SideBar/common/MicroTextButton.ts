/*
 * Turns a small red title into a text button: the title draws the words, and the mixin adds what
 * makes them a button.
 */
import { colors } from '../../colors';
import { withDefaults } from '../../controllers/visibility';
import { sideBarTextButtonMixin, type TextButton } from '../util/sideBarTextButtonMixin';
import { type MenuTitleOptions, Title } from './Title';

export interface MicroTextButtonOptions extends MenuTitleOptions {
  onSelect?: () => void;
}

export class MicroTextButton extends Title {
  constructor({ onSelect, ...options }: MicroTextButtonOptions = {}) {
    super(withDefaults(options, { text: 'SUBTITLE', weight: 'regular', fontSize: 9, color: colors.red }));
    sideBarTextButtonMixin(this);
    // Taken out of the options above, so the title never receives it, and set once the mixin has
    // run.
    this.onSelect = onSelect;
  }
}

export interface MicroTextButton extends TextButton {}

/*
 * Makes a small Title pressable by handing the object to sideBarTextButtonMixin once the base
 * constructor has run with the defaults filled in; the merged interface gives the mixed-in members
 * their types.
 */
import { colors } from '../../colors';
import { withDefaults } from '../../controllers/visibility';
import { sideBarTextButtonMixin, type TextButton } from '../util/sideBarTextButtonMixin';
import type { TitleOptions } from './BaseTitle';
import { Title } from './Title';

/** A few words to press. */
export class MicroTextButton extends Title {
  constructor(options: TitleOptions = {}) {
    super(
      withDefaults(options, {
        text: 'BUTTON',
        weight: 'regular',
        fontSize: 9,
        color: colors.red,
        slideXScale: 0,
      }),
    );
    sideBarTextButtonMixin(this);
  }
}

export interface MicroTextButton extends TextButton {}

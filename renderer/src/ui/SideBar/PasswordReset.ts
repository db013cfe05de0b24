/*
 * Adds nothing but a heading, which the newline spreads over two lines.
 */
import { MenuBaseTitled } from './MenuBaseTitled';
import type { MenuParams } from './types';

export class PasswordReset extends MenuBaseTitled {
  constructor(params: MenuParams) {
    super({ ...params, title: 'RESET YOUR\nPASSWORD' });
  }
}

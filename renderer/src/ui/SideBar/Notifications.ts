/*
 * Adds nothing but a heading, in smaller type (12, not 14) below a lower page break (5, not 40).
 */
import { MenuBaseTitled } from './MenuBaseTitled';
import type { MenuParams } from './types';

export class Notifications extends MenuBaseTitled {
  constructor(params: MenuParams) {
    super({ ...params, title: 'NOTIFICATIONS', fontSize: 12, pageBreakHeight: 5 });
  }
}

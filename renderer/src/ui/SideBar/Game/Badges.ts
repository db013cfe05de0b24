/*
 * Builds a titled side bar panel for badges, whose content is a single statistics panel with a
 * badge icon.
 */
import { CarStatPanel } from '../common/CarStatPanel';
import { MenuBaseTitled } from '../MenuBaseTitled';
import type { MenuParams } from '../types';

export class Badges extends MenuBaseTitled {
  constructor(params: MenuParams) {
    super({ ...params, title: 'BADGES', pageBreakHeight: 5 });
    this.add(new CarStatPanel({ controller: params.controller, iconName: 'icon-badge.png', marginTop: 30 }));
  }
}

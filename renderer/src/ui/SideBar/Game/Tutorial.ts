/*
 * Fills a titled panel with one button that leads to the game. A page break of no thickness, with
 * height priority 4, stands before it in the layout.
 */
import { smoothly } from '../../../util/smoothly';
import { PageBreak } from '../common/PageBreak';
import { MenuBaseTitled } from '../MenuBaseTitled';
import type { MenuParams } from '../types';
import { sideBarSlotButtons } from '../util/sideBarSlotButtons';

export class Tutorial extends MenuBaseTitled {
  constructor(params: MenuParams) {
    super({ ...params, title: 'LOADING GAME' });
    const { controller, margin } = params;
    this.add(new PageBreak({ thickness: 0, heightPriority: 4 }));
    sideBarSlotButtons({ controller, margin, target: this }, [
      ['GET STARTED', () => controller.navigation.go('game', smoothly)],
    ]);
  }
}

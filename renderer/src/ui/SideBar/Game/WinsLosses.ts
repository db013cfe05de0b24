/*
 * Makes a titled panel for wins and losses with a single statistics panel under the heading,
 * marked by a trophy icon.
 */
import { CarStatPanel } from '../common/CarStatPanel';
import { MenuBaseTitled } from '../MenuBaseTitled';
import type { MenuParams } from '../types';

export class WinsLosses extends MenuBaseTitled {
  constructor(params: MenuParams) {
    super({ ...params, title: 'WINS/LOSSES', pageBreakHeight: 5 });
    this.add(
      new CarStatPanel({
        controller: params.controller,
        iconName: 'trophy-wins.png',
        marginTop: 20,
        marginBottom: 0,
      }),
    );
  }
}

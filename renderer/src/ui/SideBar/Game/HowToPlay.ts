/*
 * Gives a titled side bar menu its heading and nothing more.
 */
import { MenuBaseTitled } from '../MenuBaseTitled';
import type { MenuParams } from '../types';

export class HowToPlay extends MenuBaseTitled {
  constructor(params: MenuParams) {
    super({ ...params, title: 'HOW TO PLAY' });
  }
}

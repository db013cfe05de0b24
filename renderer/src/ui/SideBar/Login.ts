/*
 * Puts one small line of text below the heading that the titled base menu has already added.
 */
import { InstructionLabelSmall } from './common/InstructionLabelSmall';
import { MenuBaseTitled } from './MenuBaseTitled';
import type { MenuParams } from './types';

export class Login extends MenuBaseTitled {
  constructor(params: MenuParams) {
    super({ ...params, title: 'LOG IN' });
    this.add(new InstructionLabelSmall({ text: 'TO SAVE YOUR TALVINO' }));
  }
}

/*
 * Stacks the heading, a text, a short rule, the Facebook button and a closing gap, with a side
 * margin of its own.
 */
import { InstructionLabelSmall } from './common/InstructionLabelSmall';
import { PageBreak } from './common/PageBreak';
import { SlotButtonFacebook } from './common/SlotButtonFacebook';
import { MenuBaseTitled } from './MenuBaseTitled';
import type { MenuParams } from './types';

/** Nearly as wide as the bar, so that the long button has room. */
const MARGIN = 5;

export class SignUp extends MenuBaseTitled {
  constructor(params: MenuParams) {
    // The margin is copied and not written to, because `SideBarContent` hands one margin object to
    // its menus, and a change there would reach the others.
    super({ ...params, margin: { ...params.margin, x: MARGIN }, title: 'CREATE' });
    const { controller } = params;
    this.add(new InstructionLabelSmall({ text: 'A NEW ACCOUNT' }));
    this.add(new PageBreak({ thickness: 2, scaleWidthFactor: 0.25 }));
    this.addButton('facebook', new SlotButtonFacebook({ controller, height: 50 }), () =>
      controller.alert('Facebook login not implemented'),
    );
    this.add(new PageBreak({ thickness: 0, heightPriority: 5 }));
  }
}

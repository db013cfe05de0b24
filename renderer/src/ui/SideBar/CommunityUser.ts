/*
 * Shows a user's last name in a subtitle that starts out empty and is rewritten when the user data
 * reports a name.
 */
import { PageBreak } from './common/PageBreak';
import { SubTitle } from './common/SubTitle';
import { OwnerMenu } from './OwnerMenu';
import type { MenuParams } from './types';

/** Beside all cars of one user. */
export class CommunityUser extends OwnerMenu {
  constructor(params: MenuParams) {
    super(params, 0.15);
    const lastName = new SubTitle({ text: '', defaultText: '', marginTop: 2 });
    this.add(lastName);
    this.add(new PageBreak({ thickness: 0 }));
    params.controller.userData.listenToCommunityCarDetailsUserLastName((name) => lastName.changeText(name));
  }
}

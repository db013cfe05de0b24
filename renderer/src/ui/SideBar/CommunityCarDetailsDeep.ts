/*
 * Shows whose car it is, its name and a button to customize it, all kept up to date by listeners
 * on the user data. The parts are added before the listeners are, so a listener has something to
 * write to whenever it is called. The button opens or closes as the car's copyable flag changes.
 */
import { smoothly } from '../../util/smoothly';
import { CarNameLabel } from './common/CarNameLabel';
import { PageBreak } from './common/PageBreak';
import { SlotButton } from './common/SlotButton';
import { SubTitle } from './common/SubTitle';
import { OwnerMenu } from './OwnerMenu';
import type { MenuParams } from './types';
import { rowOptions } from './util/sideBarSlotButtons';

/** Beside a car of the community, which its owner may let others change. */
export class CommunityCarDetailsDeep extends OwnerMenu {
  readonly userLastNameLabel = new SubTitle({ text: '', defaultText: '', marginTop: 2 });
  readonly buttonChangeItUp: SlotButton;

  constructor(params: MenuParams) {
    super(params, 1);
    const { controller, margin } = params;
    const { userData } = controller;
    const carName = new CarNameLabel({ text: '' });
    this.add(this.userLastNameLabel);
    this.add(carName);
    this.add(new PageBreak({ scaleWidthFactor: 0.25 }));
    // The flag is read once here, so the button starts in the right state; the listener further
    // down animates later changes.
    this.buttonChangeItUp = this.addButton(
      'buttonChangeItUp',
      new SlotButton({
        controller,
        ...rowOptions('CHANGE IT UP', 10, margin.x),
        startClosed: !userData.data.communityCarDetailsCarCopyable,
      }),
      () => controller.community.customizeChosenCar(),
    );
    this.add(new PageBreak({ thickness: 0 }));
    userData.listenToCommunityCarDetailsUserLastName(this.updateUserLastName);
    userData.listenToCommunityCarDetailsCarName((name) => {
      carName.text = name;
    });
    userData.listenToCommunityCarDetailsCarCopyable((isCopyable) =>
      this.buttonChangeItUp.animationValue.changeState(isCopyable, smoothly),
    );
  }

  /**
   * An arrow function, because it is handed over bare as a listener and needs its this. As a field
   * it exists before the constructor's body passes it on.
   */
  readonly updateUserLastName = (name: string): void => {
    const { userLastNameLabel } = this;
    // An empty name stays empty instead of turning into a lone 's, and the label is then hidden.
    userLastNameLabel.text = name && `${name}'s`;
    if (name) userLastNameLabel.show();
    else userLastNameLabel.hide();
  };
}

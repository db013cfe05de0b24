/*
 * Builds the page on which the player types an opponent's email address and sends a challenge to
 * it. The constructor stacks the rows from top to bottom: the header, then one bar holding field
 * and button, then the close button, with spaces between. A tap on the button reads the field,
 * checks the address and passes it on to the user data and the race; the close button goes back in
 * the navigation.
 */
import { isEmailAddress } from '../../controllers/account/FormSubmission';
import { smoothly } from '../../util/smoothly';
import { colors } from '../colors';
import { PageBreak } from '../SideBar/common/PageBreak';
import { WidgetBar } from '../SideBar/common/WidgetBar';
import { createChallengeHeader } from '../SideBar/factory/widgetBar/createChallengeHeader';
import { InputFieldWithUnderText } from '../SideBar/meshes/InputFieldWithUnderText';
import { SlotButton } from '../SideBar/meshes/SlotButton';
import { challengeAspect } from './Challenge';
import { createCloseButton } from './createCloseButton';
import { PageBase, type PageOptions } from './PageBase';

const HINT = 'Enter email address';
const CORNER = 30;

/** Where a challenge by letter gets its address. */
export class ChallengeByEmail extends PageBase {
  readonly address: InputFieldWithUnderText;
  readonly sendButton: SlotButton;
  /**
   * The arrow function looks up the controller when the button is tapped, not when this field is
   * set up.
   */
  private readonly closeButton = createCloseButton(20, () => this.controller.navigation.go('back', smoothly));

  constructor(options: PageOptions) {
    super({ ...options, slideAnimation: false, initY: 0, idealAspect: challengeAspect(options.margin) });
    const { controller, renderRegion, camera, margin } = options;
    const tools = { controller, renderRegion, camera };
    // Called without a height, it passes undefined and leaves the size to PageBreak.
    const space = (height?: number) => new PageBreak({ thickness: 0, height });
    this.address = new InputFieldWithUnderText({
      ...tools,
      inputType: 'email',
      text: '',
      defaultText: HINT,
      fontSize: 8,
      color: colors.white,
      underline: true,
      lineTopPosition: 14,
      underText: { text: HINT, size: 7, topOffet: 6 },
    });
    this.address.container.position.y = -10;
    this.sendButton = new SlotButton({ controller, text: 'SEND CHALLENGE' });
    this.sendButton.onSelect = () => this.send();
    // The button sits inside the WidgetBar and not directly on the page, so its hit area is
    // registered here by hand.
    this.interactiveHitTester.add(this.sendButton.hitArea);

    this.add(space(margin.x));
    this.add(createChallengeHeader({ ...tools, childSpacing: 0, scoreDataKey: 'yourBet' }));
    this.add(space());
    this.add(
      new WidgetBar({
        height: 80,
        marginTop: 0,
        marginBottom: 0,
        childSpacing: margin.x,
        centerY: 0.5,
        widgets: [Object.assign(this.address, { sizePriority: 2 }), this.sendButton],
      }),
    );
    this.add(space());
    this.add(this.closeButton);
  }

  override onResize(x: number, y: number, width: number, height: number): void {
    super.onResize(x, y, width, height);
    // Set after the base class has laid out the page, so that these values are the ones that
    // stand. With a width of 400 the button is at x = 370.
    this.closeButton.position.x = width - CORNER;
    this.closeButton.position.y = CORNER;
  }

  private send(): void {
    const { userData, race, alert } = this.controller;
    // A field without a text of its own gives an empty string, so the check below gets a string in
    // either case.
    const address = this.address.getTextIfUnique() ?? '';
    if (!isEmailAddress(address)) {
      alert('Please enter a valid email');
      return;
    }
    // Reached with a checked address only, so a mistyped one neither replaces the stored address
    // nor starts a challenge.
    userData.changeOpponentEmailAddress(address);
    race.sendChallengeViaEmail(address);
  }
}

/*
 * Builds a page where the user types a bet and picks one of three ways to challenge someone. The
 * constructor adds the parts in the order of the column and listens to the user data for the bet
 * and the social login. A typed bet goes through placeBet to the race controller, and the box then
 * shows the stored bet again. A press on one of the ways goes through challenge to the same
 * controller.
 */
import { smoothly } from '../../util/smoothly';
import { prettyNumberString } from '../../util/text-case';
import { colors } from '../colors';
import { eases } from '../controllers/eases';
import { GsapValue } from '../controllers/GsapValue';
import { RollingSpriteIconButton } from '../meshes/RollingSpriteIconButton';
import { ButtonBar } from '../SideBar/common/ButtonBar';
import { InputFieldBox } from '../SideBar/common/InputFieldBox';
import { InstructionLabel } from '../SideBar/common/InstructionLabel';
import { PageBreak } from '../SideBar/common/PageBreak';
import type { MenuTitleOptions } from '../SideBar/common/Title';
import { createChallengeHeader } from '../SideBar/factory/widgetBar/createChallengeHeader';
import { createCloseButton } from './createCloseButton';
import { PageBase, type PageOptions } from './PageBase';

const WHITE = 0xffffff;
/**
 * Distance of the close button from the right and upper edges.
 */
const CORNER = { x: 24, y: 23 };

/**
 * The delays let the buttons come in one after another. Facebook has to stay second, since
 * createWays picks its button by position.
 */
const WAYS = [
  { type: 'email', label: 'by email', sprite: 'share-email.png', delay: 0.75 },
  { type: 'facebook', label: 'via facebook', sprite: 'share-facebook.png', delay: 0.8 },
  { type: 'leaderboards', label: 'on leaderboard', sprite: 'icon-leaderboard.png', delay: 0.85 },
] as const;

/** On every screen the column keeps the shape that it has on a phone. */
export const challengeAspect = ({ x }: PageOptions['margin']): number => (480 - 2 * x) / 320;

/** After a race: how much to bet, and whom to challenge. */
export class Challenge extends PageBase {
  readonly betBox: InputFieldBox;
  /**
   * Made after super has returned. The controller is looked up when the button is pressed, not
   * when it is made.
   */
  private readonly closeButton = createCloseButton(12, () => this.controller.navigation.go('back', smoothly));

  constructor(options: PageOptions) {
    // The settings after the spread win over those passed in. With a margin of 20, the aspect is
    // (480 - 40) / 320 = 1.375.
    super({
      ...options,
      slideAnimation: false,
      animationDurationIn: 1.2,
      initY: 0,
      idealAspect: challengeAspect(options.margin),
    });
    const { controller, renderRegion, camera, margin } = options;
    const { userData } = controller;
    const tools = { controller, renderRegion, camera };
    // The look is spread last, so it can replace the defaults, and it brings the font size that
    // they lack.
    const label = (text: string, delay: number, look: MenuTitleOptions) =>
      new InstructionLabel({
        text,
        color: WHITE,
        weight: 'regular',
        timeRemapDelay: delay,
        timeRemapDuration: 0.2,
        ...look,
      });
    // A break of thickness 0 serves as a plain gap. The first and last get a height from the
    // margin; the ones between leave it open.
    const space = (height?: number, heightPriority?: number) =>
      new PageBreak({ thickness: 0, height, heightPriority });

    this.betBox = new InputFieldBox({
      ...tools,
      text: '',
      defaultText: 'Place Your Bet',
      color: WHITE,
      weight: 'bold',
      align: 'center',
      width: 150,
      height: 50,
      timeRemapDelay: 0.6,
      timeRemapDuration: 0.2,
    });
    // Fractions are cut off, so "12.9" bets 12. Text that is no number gives NaN and an empty box
    // gives 0; placeBet turns both down.
    this.betBox.searchSignal.add((text) => this.placeBet(Math.floor(Number(text))));
    // Keeps the box up to date when the bet is changed elsewhere.
    userData.listenToYourBet(() => this.showBet());

    this.add(space(margin.x + 10));
    this.add(
      createChallengeHeader({ ...tools, childSpacing: 0, timeRemapDelay: 0.1, timeRemapDuration: 0.2 }),
    );
    this.add(space(undefined, 2.2));
    this.add(
      label(
        'You can challenge your friends to compete against you.\nPlace your bet and send them an invite by email or via Facebook.\nYou can also select a competitor on the leaderboard.',
        0.3,
        { fontSize: 8, lineHeight: 12, letterSpacing: 1 },
      ),
    );
    this.add(space());
    this.add(label('1. PLACE YOUR BET', 0.5, { fontSize: 9 }));
    this.add(this.betBox);
    this.add(space());
    this.add(label('2. CHALLENGE SOMEONE', 0.7, { fontSize: 9, marginBottom: 12 }));
    this.add(this.createWays());
    this.add(space(margin.x));
    // Added like the other parts, but onResize then gives it a place of its own in the corner.
    this.add(this.closeButton);
  }

  override onResize(x: number, y: number, width: number, height: number): void {
    // Has to run first, so that the corner position set below is the one that holds. At width 400
    // the button goes to x 376.
    super.onResize(x, y, width, height);
    this.closeButton.position.x = width - CORNER.x;
    this.closeButton.position.y = CORNER.y;
  }

  private createWays(): ButtonBar {
    const { controller, interactiveHitTester } = this;
    // Given to the Facebook button as its mask, so the login can show or hide it apart from the
    // page's own animation.
    const facebookValue = new GsapValue();
    const buttons = WAYS.map(({ type, label, sprite, delay }) => {
      const button = new RollingSpriteIconButton({
        spriteData: controller.getSpriteData(sprite),
        labelString: label,
        outerHeight: 40,
        postScale: 1.2,
        iconColor: colors.red,
        textColor: WHITE,
        textSize: 8,
        labelWeight: 'semibold',
        timeRemapDelay: delay,
        timeRemapDuration: 0.1,
        timeRemapEase: eases.EXPO_OUT,
        maskValue: type === 'facebook' ? facebookValue : undefined,
      });
      button.onSelect = () => this.challenge(type);
      interactiveHitTester.add(button.hitArea);
      return button;
    });
    // The second entry, which is Facebook in WAYS.
    const [, { hitArea }] = buttons as [RollingSpriteIconButton, RollingSpriteIconButton];
    controller.userData.listenToSocialLogin(() => {
      // Without a Facebook controller the answer is no.
      const isPossible = controller.facebookCtl?.isLoggedIn() ?? false;
      // Mask and hit area change together, so that a button that is hidden cannot be pressed
      // either.
      facebookValue.setValue(isPossible ? 1 : 0);
      if (isPossible) interactiveHitTester.add(hitArea);
      else interactiveHitTester.remove(hitArea);
    });
    return new ButtonBar({ buttons, separators: true, seperatorHeight: 40, height: 50, offsetY: -7 });
  }

  private challenge(type: (typeof WAYS)[number]['type']): void {
    const { race } = this.controller;
    // On a leaderboard, a tap on a player is then a challenge.
    race.userChallengeLDB = type !== 'email';
    // Comes after the flag above, which is set anew for every press: email turns it off, the other
    // two turn it on.
    race.tryToCreateChallenge(type);
  }

  private placeBet(credits: number): void {
    const { race, alert } = this.controller;
    // NaN fails this comparison as well, so text such as "abc" ends in the alert together with 0
    // and negative numbers.
    if (credits >= 1) race.checkBetNumber(credits);
    else alert('Please enter a valid number');
    // What was typed may not be what holds.
    this.showBet();
  }

  /**
   * Reads the stored bet and not the box, so a refused entry gives way to the bet that was there
   * before.
   */
  private showBet(): void {
    this.betBox.changeText(prettyNumberString(this.controller.userData.data.yourBet));
  }
}

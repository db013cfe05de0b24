/*
 * Shows who has challenged the user, with picture, name, statistics and bet, above two buttons
 * that reject or accept through the race controller. The constructor first builds the widgets with
 * blank texts, then stacks them, and at the end subscribes to the opponent's data, so later
 * changes in userData rewrite the same widgets. After the normal stacking, updateLayout moves the
 * two statistics to either side of the middle.
 */
import { prettyNumberString } from '../../util/text-case';
import { colors } from '../colors';
import { CarStatsWidgets } from '../SideBar/common/CarStatsWidgets';
import { CircularImage } from '../SideBar/common/CircularImage';
import { HorizontalSlotButtonBar2 } from '../SideBar/common/HorizontalSlotButtonBar2';
import { InstructionLabel } from '../SideBar/common/InstructionLabel';
import { PageBreak } from '../SideBar/common/PageBreak';
import { PageBase, type PageOptions } from './PageBase';

/**
 * Marks where the amount ends in the bet text; what follows it is the purpose.
 */
const CURRENCY = 'CR';
const BUTTON_SIZE = { sizeMin: 120, sizeMax: 300 };

/** Another player has challenged the user. */
export class NotificationVsChallenge extends PageBase {
  /**
   * Kept as a field because updateLayout needs it. It is still undefined while the base
   * constructor runs.
   */
  private readonly stats: CarStatsWidgets;

  constructor(options: PageOptions) {
    super({ ...options, initY: 0, idealAspect: 0.84 });
    this.bgOpacity = 1;
    const { controller, renderRegion, camera } = options;
    const { userData } = controller;
    // The labels start with a space and get their text from the listeners below. Without margins
    // nothing is spread into the options, so InstructionLabel uses its own defaults.
    const label = (
      fontSize: number,
      weight: string,
      margins?: { marginTop?: number; marginBottom: number },
    ) => new InstructionLabel({ text: ' ', defaultText: ' ', fontSize, weight, ...margins });

    const picture = new CircularImage({
      renderRegion,
      fallbackImage: controller.paths.defaultUserImage,
      heightMin: 0,
      heightMax: 250,
      heightPriority: 2.3,
    });
    const firstName = label(8, 'light', { marginTop: 0, marginBottom: 0 });
    const lastName = label(11, 'semibold', { marginBottom: 2 });
    this.stats = new CarStatsWidgets({
      controller,
      renderRegion,
      camera,
      opponentWidget: true,
      marginBottom: 8,
    });
    const amount = label(20, 'semibold');
    const purpose = label(8, 'extralight');
    const buttons = new HorizontalSlotButtonBar2({
      controller,
      childSpacing: 10,
      height: 40,
      marginBottom: 38,
      buttonData: [
        {
          text: 'REJECT CHALLENGE',
          colorText: colors.darkGray,
          colorOutline: colors.darkGray,
          paddingX: 2,
          ...BUTTON_SIZE,
          // Looks up controller.race when the button is pressed, not while the page is being
          // built.
          onSelect: () => controller.race.rejectChallenge(),
        },
        { text: 'ACCEPT CHALLENGE', ...BUTTON_SIZE, onSelect: () => controller.race.acceptChallenge() },
      ],
    });
    this.hitAreas.push(...buttons.hitAreas);

    this.add(new PageBreak({ thickness: 0, heightMin: 7, heightPriority: 0.2 }));
    this.add(picture);
    this.add(new PageBreak({ thickness: 0, height: 9 }));
    this.add(firstName);
    this.add(lastName);
    this.add(this.stats);
    this.add(new PageBreak({ thickness: 1, scaleWidthFactor: 0.2, heightPriority: 1 }));
    this.add(amount);
    this.add(purpose);
    this.add(new PageBreak({ thickness: 0 }));
    this.add(buttons);

    userData.listenToOpponentProfileImageUrl((url) => picture.replaceImage(url));
    userData.listenToOpponentNameFirst((name) => firstName.changeText(name.toUpperCase()));
    userData.listenToOpponentNameLast((name) => lastName.changeText(name.toUpperCase()));
    // Splits one text into two labels, and expects the currency in it. For '5000 CR for the win',
    // indexOf gives 5 and end is 7: amount gets '5000 CR' with its first run of digits passed
    // through prettyNumberString, and purpose gets ' for the win'.
    userData.listenToOpponentBet((bet) => {
      const end = bet.indexOf(CURRENCY) + CURRENCY.length;
      amount.changeText(bet.slice(0, end).replace(/\d+/, prettyNumberString));
      purpose.changeText(bet.slice(end));
    });
  }

  /** Both numbers keep to the middle, however wide the page is. */
  override updateLayout(): void {
    // Must come first: stacking sets the positions that are adjusted below.
    super.updateLayout();
    // The base class lays out before there is anything.
    if (!this.stats || !this.fullWidth) return;
    const { carStatWidget1: badges, carStatWidget2: results, subHeight, marginTop } = this.stats;
    // On a page 400 wide the middle is 200; if both buttons are 60 wide, results stands at 140 and
    // badges at 260.
    const middle = this.fullWidth / 2;
    const y = marginTop + subHeight / 3;
    results.position.set(middle - badges.button.width, y, 0);
    badges.position.set(middle + results.button.width, y, 0);
  }
}

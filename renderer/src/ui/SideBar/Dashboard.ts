/*
 * Lays out the side bar's account panel and keeps it in step with the user data. The constructor
 * builds the widgets from the values held at that moment, adds them from top to bottom, and then
 * subscribes so that later changes reach single widgets. Login state has the widest effect: it
 * swaps the last name for an invitation, fades its colour, and opens or closes the statistics.
 * Rows that come and go do so through their animationValue and stay in the layout.
 */
import { smoothly } from '../../util/smoothly';
import { colors } from '../colors';
import { GsapValue } from '../controllers/GsapValue';
import { CarStatsWidgets } from './common/CarStatsWidgets';
import { CircularImage } from './common/CircularImage';
import { InstructionLabelSmall } from './common/InstructionLabelSmall';
import { LogInOut } from './common/LogInOut';
import { MicroTextButton } from './common/MicroTextButton';
import { PageBreak } from './common/PageBreak';
import { SlotButtonNotifications } from './common/SlotButtonNotifications';
import { MenuBase } from './MenuBase';
import type { MenuParams } from './types';

const nothing = () => {};
const spacer = (heightPriority: number) => new PageBreak({ thickness: 0, heightPriority });
/**
 * One takes the singular: 1 gives '1 Notification', while 0 and 2 give '0 Notifications' and '2
 * Notifications'.
 */
const notificationText = (total: number) => `${total} Notification${total === 1 ? '' : 's'}`;

/** Who is logged in, and what is new for them. */
export class Dashboard extends MenuBase {
  readonly profileImage: CircularImage;
  /** An invitation, until a user is logged in. */
  readonly userNameLast: MicroTextButton;
  private readonly nameColor = new GsapValue({ onUpdate: (share) => this.tintName(share) });

  constructor(params: MenuParams) {
    super(params);
    const { controller, renderRegion, camera } = params;
    const { userData, navigation } = controller;
    const { data } = userData;
    const tools = { controller, renderRegion, camera };

    this.profileImage = new CircularImage({
      renderRegion,
      width: 106,
      heightMin: 85,
      heightMax: 120,
      heightPriority: 0.5,
    });
    const firstName = new InstructionLabelSmall({
      text: data.userNameFirst.toUpperCase(),
      defaultText: "DON'T HAVE AN ACCOUNT?",
      marginTop: 15,
      marginBottom: 8,
    });
    this.userNameLast = new MicroTextButton({
      text: 'CREATE ONE NOW',
      defaultText: '',
      fontSize: 15,
      weight: 'semibold',
      // Login is checked at the moment of the click, so the same button stops leading to sign-up
      // once a user is logged in.
      onSelect: () => {
        if (!data.userLoggedIn) navigation.go('signUpEmail', smoothly);
      },
    });
    const reason = new InstructionLabelSmall({
      text: data.reasonToLogin,
      defaultText: '',
      strictHeight: 10,
      startClosed: true,
    });
    const logInOut = new LogInOut(tools);
    logInOut.absolute = true;
    const news = new SlotButtonNotifications({
      controller,
      text: notificationText(data.notificationsTotal),
      height: 50,
      startClosed: !data.notificationsTotal,
    });
    const stats = new CarStatsWidgets({ ...tools, startClosed: true });

    this.add(spacer(0.5));
    this.add(this.profileImage);
    this.add(firstName);
    this.add(this.userNameLast);
    this.add(spacer(0.4));
    this.add(reason);
    this.add(logInOut);
    this.addButton('buttonNotifications', news, () => navigation.go('notifications', smoothly));
    this.add(spacer(1.3));
    this.add(stats);

    // Reads both values from data instead of taking an argument, because the name and the login
    // state arrive separately and either may come last.
    const showLastName = () =>
      this.userNameLast.changeText(data.userLoggedIn ? data.userNameLast.toUpperCase() : 'CREATE ONE NOW');
    userData.listenToUserProfileImageUrl((url) => this.profileImage.prepareAndShowImage(url, nothing));
    userData.listenToUserNameFirst((name) => firstName.changeText(name.toUpperCase()));
    userData.listenToUserNameLast(showLastName);
    userData.listenToUserLoggedIn((isLoggedIn) => {
      showLastName();
      this.nameColor.changeState(isLoggedIn, smoothly);
      stats.animationValue.changeState(isLoggedIn, smoothly);
    });
    userData.listenToReasonToLogin((text) => {
      // An empty reason closes the row but leaves the old words in it, so they do not vanish while
      // it closes.
      if (text) reason.changeText(text);
      reason.animationValue.changeState(Boolean(text), smoothly);
    });
    userData.listenToNotificationsTotal((total) => {
      // Going from 1 to 0 closes the row still reading '1 Notification', not '0 Notifications'.
      if (total) news.setTextInstant(notificationText(total));
      news.animationValue.changeState(total > 0, smoothly);
    });
  }

  private tintName(share: number): void {
    const { title } = this.userNameLast;
    // Each update starts again from red, so the mix does not build up: 0 is red, 0.25 a quarter of
    // the way to black, 1 black. Copying into the title's own colour leaves the palette's red
    // unaltered.
    title.color = title.color.copy(colors.red).lerp(colors.black, share);
    title._changed = true;
  }
}

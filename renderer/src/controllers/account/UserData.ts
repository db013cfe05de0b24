import { storage } from '@talvino/host/storage';
import { time } from '@talvino/time';
import type { ChallengeRecord } from '../../game/types';
import { createSignalApiFromObject, type SignalApi } from '../../util/createSignalApiFromObject';
import type { ObservableList } from '../../util/ObservableList';
import { capitalizeFirstLetter } from '../../util/text-case';
import type { ViewsAndUI } from '../ViewsAndUI';
import { type UserState, userDefaults } from './userDefaults';

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    userData: UserData;
  }
}

/** The keys of scores, amounts and the like. */
export type NumberKey = {
  [K in keyof UserState]: UserState[K] extends number ? K : never;
}[keyof UserState];

/** One entry of the list of notifications; the model brings the class that makes them. */
export interface AppNotification {
  id: number | string;
  type: string;
  title: string;
  message: string;
  messageShort: string;
  image: string;
  onSelect?: () => void;
  markAsRead: () => void;
  justSeeToMarkAsRead?: boolean;
  /** What it was made of; those of the server tell which cars they are about. */
  data: {
    id: number | string;
    serverMessageData?: { originalCar?: { pk?: number }; newCar?: { pk?: number } };
  };
}

/** The number of notifications follows a burst of changes once, after this many milliseconds. */
const COUNT_DELAY = 50;
const FACEBOOK_ID = 'user_fb_id';

/**
 * What the user is, does and looks at. Screens listen to the keys they show; a module that learns a new value writes
 * it through the key's change member.
 */
export class UserData {
  /** The live record. A value written straight into it is not told to the listeners. */
  readonly data: UserState;

  /** Not observed; written by one section for the next. */
  rememberGifSection = 0;
  massiveText = '';

  private notificationClass?: new (
    ...args: never[]
  ) => object;
  private pendingCount?: number;

  constructor(private readonly controller: ViewsAndUI) {
    const { defaultUserImage } = controller.paths;
    this.data = userDefaults(controller.paths, controller.dataProvider.getDefaultMassiveTextSettings());
    createSignalApiFromObject(this.data, this);
    const changeAnyView = this.changeView;
    this.changeView = (view) => changeAnyView(this.conformView(view));

    this.listenToUserLoggedIn((loggedIn) => this.changeReasonToLogin(loggedIn ? '' : 'To save your Talvino'));
    this.listenToNotificationsAdd(() => {
      const { notificationClass } = this;
      if (notificationClass && !this.notifications.every((entry) => entry instanceof notificationClass)) {
        throw new Error('Must be an instance of Notification.');
      }
      this.countNotificationsSoon();
    });
    this.listenToNotificationsRemove(() => this.countNotificationsSoon());
    this.listenToUserProfileImageUrl((url) => {
      if (!url) this.changeUserProfileImageUrl(defaultUserImage);
    });
    this.listenToOpponentProfileImageUrl((url) => {
      if (!url) this.changeOpponentProfileImageUrl(defaultUserImage);
    });
  }

  /** For widgets that are told which number to follow. */
  listenTo(key: NumberKey, listener: (value: number) => void): void {
    this[`listenTo${capitalizeFirstLetter(key) as Capitalize<NumberKey>}`](listener);
  }

  get notifications(): ObservableList<AppNotification> {
    return this.data.notifications;
  }

  setNotificationClass(notificationClass: new (...args: never[]) => object): void {
    this.notificationClass = notificationClass;
  }

  clearNotifications(): void {
    if (this.notifications.length) this.notifications.splice(0);
  }

  /** Shows a challenge as the user sees it, who may be on either side of it. */
  setupChallengeData({ user, opponent }: ChallengeRecord): void {
    const [own, other] = this.data.userId === opponent.userId ? [opponent, user] : [user, opponent];
    this.changePerfectLaunchUser(own.racePoints?.perfectLaunch ?? 0);
    this.changeShiftingUser(own.racePoints?.shifting ?? 0);
    this.changeTopSpeedUser(own.racePoints?.topSpeed ?? 0);
    this.changeStoppingDistanceUser(own.racePoints?.stoppingDistance ?? 0);
    this.changeOpponentNameFirst(other.nameFirst);
    this.changeOpponentNameLast(other.nameLast);
    this.changePerfectLaunchOpponent(other.racePoints?.perfectLaunch ?? 0);
    this.changeShiftingOpponent(other.racePoints?.shifting ?? 0);
    this.changeTopSpeedOpponent(other.racePoints?.topSpeed ?? 0);
    this.changeStoppingDistanceOpponent(other.racePoints?.stoppingDistance ?? 0);
  }

  setFacebookId(id: string | null): void {
    this.data.facebookId = id;
    storage.setItem(FACEBOOK_ID, String(id));
  }

  getFacebookId(): string | null {
    this.data.facebookId = storage.getItem(FACEBOOK_ID);
    return this.data.facebookId;
  }

  /** Forgets who the user was; what the screens show stays. */
  reset(): void {
    this.changeUserId('');
    this.changeUserNameFirst('');
    this.changeUserNameLast('');
    this.changeUserEmailAddress('');
    this.changeUserProfileImageUrl(this.controller.paths.defaultUserImage);
    this.changeTotalPoints(0);
    this.changeUserCredits(10000);
    this.changeUserWins(0);
    this.changeUserLosses(0);
    this.changeTopSpeedUser(0);
  }

  /** Phones look at some parts from their own angle. */
  private conformView(view: string): string {
    const { mobile, cameraData } = this.controller;
    const hasMobileView = this.data.focus && cameraData?.[this.data.focus]?.orbitMobile;
    return mobile && view === 'orbit' && hasMobileView ? 'orbitMobile' : view;
  }

  private countNotificationsSoon(): void {
    if (this.pendingCount !== undefined) time.clearTimeout(this.pendingCount);
    const total = this.notifications.length;
    this.pendingCount = time.setTimeout(() => this.changeNotificationsTotal(total), COUNT_DELAY);
  }
}

export interface UserData extends SignalApi<UserState> {}

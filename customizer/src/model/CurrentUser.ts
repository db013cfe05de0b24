import { host } from '@talvino/host/host';
import { Signal } from '@talvino/signal';
import { rendererLink, report } from '../rendererLink';
import { settings } from '../settings';
import type { AjaxOptions } from '../util/Ajax';
import { readText } from '../util/readText';
import { callServer, failureOf, parseError, staysSame, strangerSignal } from './appServer';
import { greet, isLogoutToSend, rememberLogout } from './greeting';
import { NotificationData } from './NotificationData';
import { NotificationPoll } from './NotificationPoll';
import type { UserRecord } from './records';
import { session } from './session';
import { type AccountAnswer, UserAccount } from './UserAccount';

type Done = (error?: Error) => void;

/** A user whom a social network vouches for. */
export interface SocialLogin {
  platform: string;
  id: string;
  /** Proves to the server that this user stands behind the login. */
  accessToken: string;
  firstName?: string;
  lastName?: string;
  picture?: string;
}

const SOCIAL_PLATFORM = 'socialPlatform';
const LOGIN_FAILED = 'Failed to login.';

/** The user of the app, without a name until the login. Every way in and out is here. */
class CurrentUserModel extends UserAccount {
  /** In this run of the app. */
  hasRegistered = false;
  errorMsg = '';
  /** Runs with every look for notifications. */
  extraNotificationCallback?: () => void;

  readonly loginSuccessSignal = new Signal<[loginText: string, hasRegistered: boolean]>();
  readonly loginFailSignal = new Signal<[reason: string]>();
  readonly socialLoginFailSignal = new Signal<[reason: string]>();
  readonly logoutSignal = new Signal();
  /** The server has ended the login, as it does when the password is changed on another device. */
  readonly loginLostSignal = new Signal();

  /** Of the social login that the server has not answered yet: start-up and the user may both want the same one. */
  private tokenAtServer?: string;

  private readonly poll = new NotificationPoll(() => {
    if (this.loggedIn && session.token) {
      console.log(`Loading notifications every ${settings.notificationIntervalDuration / 1000} seconds`);
      NotificationData.load();
    }
    this.extraNotificationCallback?.();
  });

  constructor() {
    super();
    strangerSignal.add(() => {
      if (!this.loggedIn) return;
      this.leave();
      this.loginLostSignal.dispatch();
    });
  }

  get token(): string {
    return session.token;
  }

  get session(): string {
    return session.id;
  }

  isLoggedIn(): boolean {
    return this.loggedIn;
  }

  /** Becomes the user of the record, and tells the screens. */
  init(record: UserRecord): void {
    this.read(record);
    session.userId = this.id;
    const controller = rendererLink.renderer?.controller;
    if (controller) {
      const { userData, dataProvider } = controller;
      userData.changeUserId(this.id);
      userData.changeUserNameFirst(this.fname);
      userData.changeUserNameLast(this.lname);
      userData.changeUserEmailAddress(this.email);
      userData.changeUserProfileImageUrl(this.image);
      userData.changeUserWins(this.wins);
      userData.changeUserLosses(this.losses);
      const game = readText(record.game_custom_data);
      if (game) dataProvider.setCustomGameData(game);
    }
    this.setCars(this.cars);
    this.locate();
  }

  /** Asks the server who this is. It still knows a login of an earlier run. */
  getToken(callback?: (result?: Error | string) => void, options?: Partial<AjaxOptions>): void {
    session.restoreCookies();
    void greet(options).then((greeting) => {
      const fail = () => callback?.(new Error('error loading token'));
      if (!greeting) {
        console.error('Failed to load user token.');
        fail();
      } else if (greeting.status === 'authenticated') {
        this.finishLogin(greeting.user, () => callback?.(), fail);
      } else {
        report('logout');
        callback?.(greeting.status);
      }
    });
  }

  /** Fetches the token again, and nothing else. */
  updateAndroidMobileToken(): void {
    void greet();
  }

  login(email: string, password: string, callback: (failure?: string) => void): void {
    const fail = (reason: string) => {
      this.errorMsg = reason;
      callback(reason);
      this.loginFailSignal.dispatch(reason);
    };
    if (!session.token) {
      // So that the next try can work.
      this.updateAndroidMobileToken();
      fail('Missing user token.');
      return;
    }
    if (!email || !password) {
      fail('Invalid email or password.');
      return;
    }
    const json = { email, password, lon: this.lon, lat: this.lat };
    callServer<AccountAnswer>('/api/v1/my_user/login/', { method: 'POST', json }, (error, answer) => {
      const failure = failureOf(error, error ? undefined : answer, LOGIN_FAILED);
      if (failure) {
        fail(failure);
        return;
      }
      host.storage.removeItem(SOCIAL_PLATFORM);
      // Else the next start would find its user, and log them in in place of this one.
      rendererLink.social?.leave();
      this.loginSuccess(answer?.user, callback, () => fail(LOGIN_FAILED));
    });
  }

  register(
    firstName: string,
    lastName: string,
    email: string,
    password: string,
    onSuccess: (loginFailure?: string) => void,
    onFailure: (error: Error) => void,
  ): void {
    if (!firstName || !email || !password) {
      onFailure(new Error('Missing required fields.'));
      return;
    }
    const json = { first_name: firstName, last_name: lastName, email, password };
    callServer<AccountAnswer>(
      '/api/v1/my_user/register/',
      { method: 'POST', json },
      (error, answer, response) => {
        if (error || answer?.error) {
          const text = response?.text ?? '';
          const message = parseError(text);
          const reason = message === text ? answer?.reason || answer?.error : message;
          onFailure(new Error(reason || message || 'Failed to register.'));
          return;
        }
        session.renewToken();
        const failure = failureOf(undefined, answer, 'Failed to register.');
        if (failure) {
          onFailure(new Error(failure));
          return;
        }
        this.hasRegistered = true;
        this.login(email, password, onSuccess);
      },
    );
  }

  socialLogin(login: SocialLogin, onFailure: () => void = () => {}): void {
    // A login ends the session that a second one would carry.
    if (this.tokenAtServer === login.accessToken) return;
    this.tokenAtServer = login.accessToken;
    const json = {
      lon: this.lon,
      lat: this.lat,
      platform: login.platform,
      id: login.id,
      access_token: login.accessToken,
      first_name: login.firstName,
      last_name: login.lastName,
      profile_image: login.picture,
    };
    callServer<AccountAnswer>('/api/v1/my_user/social_login/', { method: 'POST', json }, (error, answer) => {
      this.tokenAtServer = undefined;
      const fail = () => {
        this.errorMsg = 'Failed to social login.';
        this.loginFailSignal.dispatch(this.errorMsg);
        this.socialLoginFailSignal.dispatch(this.errorMsg);
        onFailure();
      };
      if (error || !answer?.user) fail();
      else this.loginSuccess({ ...answer.user, socialPlatform: login.platform }, () => {}, fail);
    });
  }

  logout(callback: Done): void {
    rememberLogout();
    // Asked first: the server ends the session that the request still carries.
    const greeting = greet();
    this.leave();
    session.clear();
    void greeting.then(() => {
      const failure = isLogoutToSend() ? new Error('failed to logout') : undefined;
      if (failure) console.error('Failed to logout.');
      callback(failure);
    });
  }

  /** Ends everything here that was the user's. */
  private leave(): void {
    this.init({});
    const analytics = rendererLink.renderer?.analytics;
    if (analytics)
      Object.assign(analytics.data.userLogin, { loginType: 'logged out', logInPlatform: 'logged out' });
    report('logout');
    NotificationData.clear();
    host.storage.removeItem(SOCIAL_PLATFORM);
    this.poll.stop();
    this.logoutSignal.dispatch();
  }

  private loginSuccess(user: UserRecord | undefined, callback: () => void, fail: () => void): void {
    session.renewToken();
    if (user?.socialPlatform) host.storage.setItem(SOCIAL_PLATFORM, user.socialPlatform);
    this.finishLogin(user, callback, fail);
  }

  /** Another user has logged in while the last one still was: nothing of that one's is for the new one. */
  private replaceLastUser(isFromFacebook: boolean): void {
    const userData = rendererLink.renderer?.controller?.userData;
    const facebookId = userData?.getFacebookId();
    NotificationData.clear();
    this.logoutSignal.dispatch();
    // It was stored when the network answered, so it is the new user's.
    if (isFromFacebook && facebookId) userData?.setFacebookId(facebookId);
  }

  /** Where every login ends. */
  private finishLogin(user: UserRecord | undefined, callback: () => void, fail: () => void): void {
    const platform = host.storage.getItem(SOCIAL_PLATFORM) || user?.socialPlatform;
    const isSameUser = this.loggedIn && user?.id === this.id;
    try {
      if (!user?.id) throw new Error('The server does not say whose login this is.');
      if (!isSameUser) {
        if (this.loggedIn) this.replaceLastUser(platform === 'facebook');
        this.init(user);
      } else if (user.cars) {
        this.receiveCars(user.cars);
      }
    } catch (error) {
      console.error(error);
      this.leave();
      fail();
      return;
    }
    const loginText = platform ? `login:talvino customizer:${platform}` : 'login:customizer:current pc';
    const { renderer, social } = rendererLink;
    if (renderer) {
      if (platform === 'facebook') {
        renderer.controller?.userData.changeSocialLogin(true);
        if (social && !social.isLoggedIn()) social.login((error) => error && console.error(error));
      } else {
        // Left by a user whose session ran out: the race would take this one for them.
        renderer.controller?.userData.setFacebookId(null);
      }
      Object.assign(renderer.analytics.data.userLogin, {
        loginType: platform || 'email',
        logInPlatform: loginText,
      });
      report('login');
    }
    const isStillIn = staysSame(() => this.id);
    const finish = () => {
      // The notifications may come after the user has left.
      if (!isStillIn()) {
        fail();
        return;
      }
      this.loginSuccessSignal.dispatch(loginText, this.hasRegistered);
      callback();
    };
    if (isSameUser) {
      finish();
      return;
    }
    NotificationData.load(finish);
    this.poll.start();
  }
}

export const CurrentUser = new CurrentUserModel();

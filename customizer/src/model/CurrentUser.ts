import { host } from '@talvino/host/host';
import { Signal } from '@talvino/signal';
import { time } from '@talvino/time';
import { rendererLink, report } from '../rendererLink';
import { settings } from '../settings';
import type { AjaxOptions } from '../util/Ajax';
import { readText } from '../util/readText';
import { callServer, failureOf, type ServerAnswer, tokenHeader } from './appServer';
import { Car } from './Car';
import { NotificationData } from './NotificationData';
import { NotificationPoll } from './NotificationPoll';
import { findPosition, NOWHERE } from './position';
import { type ListOptions, QueryGenerator } from './QueryGenerator';
import type { SavedCar, UserRecord } from './records';
import { session } from './session';
import { readCars, User } from './User';

type Done = (error?: Error) => void;
type Failed = (reason: string) => void;
type AccountAnswer = ServerAnswer & { user?: UserRecord };
type TokenAnswer = AccountAnswer & { csrftoken?: string; sessionid?: string };

/** Somebody whom a social network vouches for. */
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
const LOGIN_WAIT = 1000;

/** What a message stands between in a printed list, plain or inside another text. */
const LIST_MARKS = [
  ["[u'", "'"],
  ['[u\\"', '\\"'],
] as const;

/** The message inside a server's error text, which may come as the printed form of a list. */
export function parseError(text: string): string {
  if (/[\r\n]/.test(text)) return text;
  for (const [opening, closing] of LIST_MARKS) {
    const [start, end] = [text.lastIndexOf(opening), text.lastIndexOf(closing)];
    if (start > 0 && end >= start + opening.length) return text.slice(start + opening.length, end);
  }
  return text;
}

/** Whoever uses the app: nobody in particular until they log in. */
class CurrentUserModel extends User {
  loggedIn = false;
  /** In this run of the app. */
  hasRegistered = false;
  errorMsg = '';
  lat = NOWHERE.latitude;
  lon = NOWHERE.longitude;
  /** Runs with every look for notifications. */
  extraNotificationCallback?: () => void;

  readonly loginSuccessSignal = new Signal<[loginText: string, hasRegistered: boolean]>();
  readonly loginFailSignal = new Signal<[reason: string]>();
  readonly socialLoginFailSignal = new Signal<[reason: string]>();
  readonly logoutSignal = new Signal();
  readonly carsLoadedSignal = new Signal<[cars: Car[]]>();

  /** Of the social login that the server has not answered yet: start-up and the user may both want the same one. */
  private tokenAtServer?: string;

  private readonly poll = new NotificationPoll(() => {
    if (this.loggedIn && session.token) {
      console.log(`Loading notifications every ${settings.notificationIntervalDuration / 1000} seconds`);
      NotificationData.load(session.token);
    }
    this.extraNotificationCallback?.();
  });

  get token(): string {
    return session.token;
  }

  get session(): string {
    return session.id;
  }

  isLoggedIn(): boolean {
    return this.id !== '';
  }

  /** Becomes the user of the record, and tells the screens. */
  init(record: UserRecord): void {
    this.read(record);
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
      userData.changeUserBadges(dataProvider.getUserGameData().game.badges.length);
    }
    this.locateOnceLoggedIn();
  }

  /** Asks the server who this is. It still knows a login of an earlier run. */
  getToken(callback?: (result?: Error | string) => void, options: Partial<AjaxOptions> = {}): void {
    session.restoreCookies();
    callServer<TokenAnswer>('/api/v1/my_user/startup/', options, (error, _response, answer) => {
      if (error || !answer) {
        console.error('Failed to load user token.');
        callback?.(new Error('error loading token'));
        return;
      }
      session.set(answer.csrftoken ?? '', answer.sessionid ?? '');
      if (answer.status === 'authenticated' && answer.user) {
        this.finishLogin(answer.user, () => callback?.());
      } else {
        report('logout');
        callback?.(answer.status);
      }
    });
  }

  /** Fetches the token again, and nothing else. */
  updateAndroidMobileToken(): void {
    callServer<TokenAnswer>('/api/v1/my_user/startup/', {}, (error, _response, answer) => {
      if (error || !answer) return;
      session.set(answer.csrftoken || session.token, answer.sessionid || session.id);
    });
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
    callServer<AccountAnswer>(
      '/api/v1/my_user/login/',
      { method: 'POST', json },
      (error, _response, answer) => {
        const failure = failureOf(error, error ? undefined : answer, 'Failed to login.');
        if (failure) {
          fail(failure);
          return;
        }
        host.storage.removeItem(SOCIAL_PLATFORM);
        this.loginSuccess(answer?.user ?? {}, callback);
      },
    );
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
      (error, response, answer) => {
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
    callServer<AccountAnswer>(
      '/api/v1/my_user/social_login/',
      { method: 'POST', json },
      (error, _response, answer) => {
        this.tokenAtServer = undefined;
        if (error || !answer?.user) {
          this.errorMsg = 'Failed to social login.';
          this.loginFailSignal.dispatch(this.errorMsg);
          this.socialLoginFailSignal.dispatch(this.errorMsg);
          onFailure();
          return;
        }
        this.loginSuccess({ ...answer.user, socialPlatform: login.platform }, () => {});
      },
    );
  }

  logout(callback: Done): void {
    // Asked first: the server ends the session that the request still carries.
    callServer<ServerAnswer>('/api/v1/my_user/logout/', {}, (error, _response, answer) => {
      if (error || answer?.status !== 'success') {
        console.error('Failed to logout.');
        callback(new Error('failed to logout'));
      } else {
        this.getToken((result) => callback(result instanceof Error ? result : undefined));
      }
      this.logoutSignal.dispatch();
    });
    this.loggedIn = false;
    this.init({});
    const analytics = rendererLink.renderer?.analytics;
    if (analytics)
      Object.assign(analytics.data.userLogin, { loginType: 'logged out', logInPlatform: 'logged out' });
    report('logout');
    NotificationData.clear();
    host.storage.removeItem(SOCIAL_PLATFORM);
    session.clear();
    this.poll.stop();
  }

  /** Takes over the user's cars, as the server lists them. */
  receiveCars(records: SavedCar[]): Car[] {
    this.setCars(readCars(records));
    return this.cars;
  }

  setCars(cars: Car[]): void {
    this.cars = cars;
    this.totalCars = cars.length;
    this.carsLoadedSignal.dispatch(cars);
  }

  /** Open to whoever is not logged in, too. */
  resetPassword(
    email: string,
    callback: (succeeded: boolean, reason?: string) => void,
    isPhone = false,
  ): void {
    const json = { email, isdesktop: !isPhone };
    callServer<ServerAnswer>(
      '/api/v1/my_user/password_reset/',
      { method: 'POST', json },
      (error, _response, answer) => {
        const failure = failureOf(error, answer, 'Failed to reset the password.');
        if (!failure) report('passwordResetEmailSent');
        callback(!failure, failure);
      },
    );
  }

  update(
    firstName: string,
    lastName: string,
    email: string,
    password: string,
    onSuccess: () => void,
    onFailure: Failed,
  ): void {
    if (!this.loggedIn) {
      console.log('Not logged in!');
      onFailure('Not logged in!');
      return;
    }
    const json = {
      first_name: firstName,
      last_name: lastName,
      lat: this.lat,
      lon: this.lon,
      email,
      password,
      ignore_password: !password,
    };
    callServer<AccountAnswer>(
      '/api/v1/my_user/update/',
      { method: 'PUT', json },
      (error, _response, answer) => {
        const failure = failureOf(error, answer, 'Failed to update your profile.');
        if (failure) {
          onFailure(failure);
          return;
        }
        this.fname = answer?.user?.first_name ?? firstName;
        this.lname = answer?.user?.last_name ?? lastName;
        this.email = answer?.user?.email ?? email;
        onSuccess();
      },
    );
  }

  uploadPhoto(file: File, callback: (succeeded: boolean) => void): void {
    const body = new FormData();
    body.append('photo', file, file.name);
    callServer<string>(
      '/api/v1/my_user/photo/?format=json',
      { method: 'POST', json: undefined, body },
      (error, _response, text) => {
        const answer = (readText(text) ?? {}) as ServerAnswer & { profile_image?: string };
        const succeeded = !error && answer.status === 'success';
        if (succeeded) this.image = answer.profile_image ?? '';
        callback(succeeded);
      },
    );
  }

  loadCars({ callback = () => {}, ...options }: ListOptions & { callback?: Done }): void {
    if (!this.loggedIn) {
      console.log('Not logged in!');
      return;
    }
    callServer<{ objects: SavedCar[] }>(
      `/api/v1/my_car/${QueryGenerator(options)}`,
      { headers: tokenHeader() },
      (error, _response, answer) => {
        if (error || !Array.isArray(answer?.objects)) {
          callback(new Error('failed to load cars'));
          return;
        }
        this.receiveCars(answer.objects);
        callback();
      },
    );
  }

  loadCar(id: number, callback: (car: Car) => void): void {
    const options = { headers: tokenHeader() };
    callServer<SavedCar>(`/api/v1/my_car/${id}/`, options, (error, _response, record) => {
      if (error || !record) console.error('Failed to load car.', error);
      else callback(new Car(record));
    });
  }

  /** Keeps the player's game record on the server. */
  updateCustomData(gameData: object, callback: Done): void {
    const json = { user_id: this.id, game_custom_data: gameData };
    callServer('/api/v1/my_user/update_game_custom_data/', { method: 'POST', json }, (error) =>
      callback(error),
    );
  }

  private loginSuccess(user: UserRecord, callback: () => void): void {
    session.renewToken();
    if (user.socialPlatform) host.storage.setItem(SOCIAL_PLATFORM, user.socialPlatform);
    this.finishLogin(user, callback);
  }

  /** Where every login ends. */
  private finishLogin(user: UserRecord, callback: () => void): void {
    const platform = host.storage.getItem(SOCIAL_PLATFORM) || user.socialPlatform;
    const loginText = platform ? `login:talvino customizer:${platform}` : 'login:customizer:current pc';
    const { renderer, social } = rendererLink;
    if (renderer) {
      if (platform === 'facebook') {
        renderer.controller?.userData.changeSocialLogin(true);
        if (social && !social.isLoggedIn()) social.login((error) => error && console.error(error));
      }
      Object.assign(renderer.analytics.data.userLogin, {
        loginType: platform || 'email',
        logInPlatform: loginText,
      });
      report('login');
    }
    const finish = () => {
      this.loginSuccessSignal.dispatch(loginText, this.hasRegistered);
      callback();
    };
    if (this.loggedIn && user.id === this.id) {
      if (user.cars) this.receiveCars(user.cars);
      finish();
      return;
    }
    // What the last user was told is not for this one.
    if (this.loggedIn) NotificationData.clear();
    this.loggedIn = true;
    this.init(user);
    if (user.cars) this.setCars(this.cars);
    NotificationData.load(session.token, finish);
    this.poll.start();
  }

  /** The server looks for dealers near the user, who must be known to it for that. */
  private locateOnceLoggedIn(): void {
    if (this.loggedIn) {
      this.locate();
      return;
    }
    console.warn('delaying location update until logged in');
    const look = () => {
      if (this.loggedIn) this.locate();
      else time.setTimeout(look, LOGIN_WAIT);
    };
    time.setTimeout(look, LOGIN_WAIT);
  }

  private locate(): void {
    findPosition(({ latitude, longitude }) => {
      this.lat = latitude;
      this.lon = longitude;
      this.uploadLocation();
    });
  }

  private uploadLocation(): void {
    if (!this.loggedIn) return;
    const json = {
      first_name: this.fname,
      last_name: this.lname,
      lat: this.lat,
      lon: this.lon,
      ignore_email: true,
      ignore_password: true,
    };
    callServer('/api/v1/my_user/update/', { method: 'PUT', json }, (error) => {
      if (error) console.error(error);
      else console.log('Location search for dealerships started.');
    });
  }
}

export const CurrentUser = new CurrentUserModel();

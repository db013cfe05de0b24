import { callServer } from '@talvino/customizer/model/appServer';
import { CurrentUser } from '@talvino/customizer/model/CurrentUser';
import type { UserState } from '@talvino/renderer/controllers/account/userDefaults';
import {
  completeGameRecord,
  extendGameRecord,
  type GameRecord,
} from '@talvino/renderer/controllers/data-provider/game-record';
import { isRefusedForGood, type LedgerEntry, sumUp } from '@talvino/renderer/controllers/race/Ledger';
import type {
  GamedoniaClient,
  ProfileForm,
  RankingRequest,
  RequestCallbacks,
} from '@talvino/renderer/game/types';
import { codes } from './codes';
import { GameChallenges } from './GameChallenges';
import { GamedoniaQueryGenerator } from './GamedoniaQueryGenerator';
import { GamedoniaUsers } from './GamedoniaUsers';
import { createProfile, type GamedoniaProfile, type Player } from './profile';
import { sessionToken } from './sessionToken';
import { socialEmail } from './socialEmail';

function readCode(response: string): number | undefined {
  try {
    return JSON.parse(response).code;
  } catch {
    return undefined;
  }
}

/** More than a user has. */
const PHONES = 10;
const OK = 200;

const logFailure = (what: string) => (status: number, response: string) =>
  console.log(`${what} failed:`, status, response);

const ask = <T>(call: (callbacks: RequestCallbacks<T>) => void) =>
  new Promise<{ status: number; answer?: T }>((resolve) =>
    call({
      success: (answer) => resolve({ status: OK, answer }),
      error(status, response) {
        logFailure('Telling the backend what was booked')(status, response);
        resolve({ status });
      },
    }),
  );

/** The race's backend: the user's account there, the ranking, and (inherited) challenges. */
export class GamedoniaController extends GameChallenges implements GamedoniaClient {
  readonly loginWithEmail = GamedoniaUsers.loginUserWithEmail;
  readonly searchInUsers = GamedoniaUsers.search;
  readonly getMe = GamedoniaUsers.getMe;
  private writing = Promise.resolve();

  // Entering the account.

  tryLoginGamedonia(user: UserState): void {
    CurrentUser.extraNotificationCallback = () => this.lookForNews();
    this.manageFacebookUserData();
    GamedoniaUsers.loginUserWithSessionToken({
      success: this.forThisUser(() =>
        this.getMyUserData(() => {
          // The token was left by another user.
          sessionToken.clear();
          this.tryLoginWithEmail(user, false);
        }),
      ),
      error: this.forThisUser((status, response) => {
        if (readCode(response) === codes.SESSION_REFUSED) this.tryLoginWithEmail(user, false);
        else logFailure('The login by session')(status, response);
      }),
    });
  }

  /** A login that has failed, or a session that has ended, does not last longer than until the next look. */
  private lookForNews(): void {
    const { race, userData } = this.controller;
    if (race.isLogged()) this.checkNotifications();
    else if (userData.data.userLoggedIn) this.tryLoginGamedonia(userData.data);
  }

  /** With `isMoving` the profile goes into the account, else it comes out of it. */
  tryLoginWithEmail(user: Player, isMoving: boolean): void {
    if (!user.userEmailAddress) {
      CurrentUser.logout((error) => error && console.log(error));
      return;
    }
    const { dataProvider, race } = this.controller;
    const takeOver = () =>
      GamedoniaUsers.update(
        this.describe(user, dataProvider.getUserGameData(), race.ledger.of(user.userId)),
        {
          success: this.forThisUser(() => this.getMyUserData()),
          error: logFailure('Taking over the account'),
        },
      );
    this.askPassword((password) =>
      this.loginWithEmail(user.userEmailAddress, password, {
        success: this.forThisUser(() => {
          // An address can change hands, and the profile of its former owner is still there.
          if (isMoving) takeOver();
          else this.getMyUserData(takeOver);
        }),
        error: this.forThisUser((status, response) => {
          if (readCode(response) === codes.NO_SUCH_ACCOUNT) this.tryCreateUser(user, false);
          else logFailure('The login by e-mail')(status, response);
        }),
      }),
    );
  }

  tryCreateUser(user: Player, isMoving: boolean): void {
    sessionToken.clear();
    const { dataProvider } = this.controller;
    // Who only moves to another address keeps what was earned and bought.
    const gameData = isMoving ? dataProvider.getUserGameData() : dataProvider.getDefaultGameData();
    const callbacks: RequestCallbacks = {
      success: this.forThisUser(() => this.tryLoginWithEmail(user, false)),
      error: this.forThisUser((status, response) => {
        if (isMoving && readCode(response) === codes.ACCOUNT_EXISTS) this.tryLoginWithEmail(user, true);
        else logFailure('Making an account')(status, response);
      }),
    };
    this.askPassword((password) => this.createUser(user, password, callbacks, gameData));
  }

  createUser(user: Player, password: string, callbacks: RequestCallbacks, gameData: GameRecord): void {
    GamedoniaUsers.createUser(
      {
        credentials: { type: ['mail'], email: user.userEmailAddress, password },
        profile: this.describe(user, gameData, this.controller.race.ledger.of(user.userId)),
      },
      callbacks,
    );
  }

  /** The app server gives each user their own. */
  private askPassword(callback: (password: string) => void): void {
    const receive = this.forThisUser(callback);
    callServer<{ password?: string }>('/api/v1/my_user/game_password/', {}, (error, answer) => {
      if (answer?.password) receive(answer.password);
      else console.log('There is no password for the game:', error);
    });
  }

  /** The profile as it is here, without what must not be in there yet: that comes on top of it later. */
  private describe(user: Player, gameData: GameRecord, waiting: LedgerEntry[]): GamedoniaProfile {
    const profile = createProfile(user, this.isUsingFacebook(), gameData);
    return {
      ...profile,
      points: profile.points - sumUp(waiting, 'points'),
      userCredits: profile.userCredits - sumUp(waiting, 'userCredits'),
    };
  }

  /** Friends find each other by an address that the social network's id gives. */
  manageFacebookUserData(): void {
    const { userData } = this.controller;
    const id = userData.getFacebookId();
    if (this.isUsingFacebook()) userData.changeUserEmailAddress(socialEmail(String(id)));
  }

  isUsingFacebook(): boolean {
    const id = this.controller.userData.getFacebookId();
    return id !== null && id !== 'null';
  }

  logout(done: () => void = () => {}): void {
    const { dataProvider, userData } = this.controller;
    this.endSession(done);
    userData.setFacebookId(null);
    dataProvider.setCustomGameData(dataProvider.getDefaultGameData());
    dataProvider.setDataGameWinsLossesFriends([]);
    userData.reset();
  }

  private endSession(done: () => void): void {
    const token = sessionToken.read();
    // The next user may come before the answer.
    sessionToken.clear();
    this.controller.race.isLoggedToGamedonia = false;
    GamedoniaUsers.logoutUser({ success: done, error: logFailure('The logout') }, token);
  }

  // The profile.

  /** Only the profile tells whose account the session has opened. */
  getMyUserData(onStranger: () => void = () => {}): void {
    const { race, userData } = this.controller;
    this.getMe({
      success: this.forThisUser(({ profile }) => {
        if (String(profile.userId) !== String(userData.data.userId)) {
          onStranger();
          return;
        }
        this.getMyChallengesHistory({
          onSuccess: this.forThisUser((challenges) => {
            this.addResults(challenges);
            race.isLoggedToGamedonia = true;
            if (profile.nameFirst) userData.changeUserNameFirst(profile.nameFirst);
            if (profile.nameLast) userData.changeUserNameLast(profile.nameLast);
            this.receiveProfile(profile);
            this.checkNotifications();
          }),
          onError: () => console.log('The results of earlier challenges are missing.'),
        });
      }),
      error: logFailure('Reading the profile'),
    });
  }

  /** Shows the profile with what the ledger holds on top, and answers with what of that can be written. */
  private receiveProfile(profile: GamedoniaProfile): { next: GamedoniaProfile; keys: string[] } {
    const { dataProvider, race, userData } = this.controller;
    const { ledger } = race;
    const { userId } = userData.data;
    const { [ledger.phone]: written = [], ...others } = profile.booked ?? {};
    const gameData = completeGameRecord(profile.gameData ?? dataProvider.getUserGameData());
    // The answer to a write was lost, or another phone has earned the same badge.
    ledger.remove(userId, [...written, ...gameData.game.badges.map(({ name }) => name)]);
    const entries = ledger.of(userId);
    for (const { gains } of entries) extendGameRecord(gameData, gains.game);
    userData.changeTotalPoints(profile.points + sumUp(entries, 'points'));
    userData.changeUserCredits(Math.max(0, profile.userCredits + sumUp(entries, 'userCredits')));
    dataProvider.setCustomGameData(gameData);

    const waiting = entries.filter(({ update }) => update);
    const keys = entries.filter(({ update }) => !update).map(({ key }) => key);
    const next = {
      ...this.describe(userData.data, gameData, waiting),
      booked: Object.fromEntries([...Object.entries(others).slice(1 - PHONES), [ledger.phone, keys]]),
    };
    return { next, keys };
  }

  /** One after the other: what is booked meanwhile goes along or follows. */
  updateUserProfile(): void {
    this.writing = this.writing.then(() => this.writeBooked()).catch(console.error);
  }

  /** What fails stays in the ledger for the next time. */
  private async writeBooked(): Promise<void> {
    const { race, userData } = this.controller;
    const { ledger } = race;
    const { userId } = userData.data;
    const isHere = () => race.isLogged() && userData.data.userId === userId;

    for (const entry of ledger.of(userId)) if (isHere()) await this.tellChallenge(entry);
    if (!isHere() || !ledger.of(userId).length) return;
    // Another phone of the same user may have written it since.
    const { answer } = await ask(this.getMe);
    if (!answer || !isHere()) return;
    const { next, keys } = this.receiveProfile(answer.profile);
    if (!keys.length) return;
    const { status } = await ask((callbacks) => GamedoniaUsers.update(next, callbacks));
    if (status === OK || isRefusedForGood(status)) ledger.remove(userId, keys);
  }

  private async tellChallenge(entry: LedgerEntry): Promise<void> {
    const { update } = entry;
    if (!update) return;
    const { ledger } = this.controller.race;
    const { challenge, winner } = update;
    const { status } = await ask(({ success: onSuccess, error: onError }) =>
      this.updateStateChallenge({ ...update, key: entry.key, onSuccess, onError }),
    );
    if (status === OK) {
      ledger.change(entry, { update: undefined });
      // The history that came with the login did not have it yet.
      if (winner !== undefined) this.addResults([challenge]);
    } else if (isRefusedForGood(status)) {
      ledger.change(entry, { update: undefined, gains: {} });
    }
  }

  /** Another address means another account. */
  updateUser({ firstName = '', lastName = '', emailAddress = '' }: ProfileForm): void {
    const { race, userData } = this.controller;
    // The social network's users play under an address of their own, whatever they enter.
    if (emailAddress === userData.data.userEmailAddress || this.isUsingFacebook()) {
      // Nothing is gained, but the profile has the names, too.
      race.book({});
      return;
    }
    userData.changeUserNameFirst(firstName);
    userData.changeUserNameLast(lastName);
    userData.changeUserEmailAddress(emailAddress);
    // The user stays, only the account changes.
    this.endSession(this.forThisUser(() => this.tryCreateUser(userData.data, true)));
  }

  // Other players.

  getRanking({ limit, excludeMe, searchTerm, sortOrder, callback, onError }: RankingRequest): void {
    const sort = { 'profile.points': sortOrder === 'ascending' ? 1 : -1 };
    this.searchInUsers(GamedoniaQueryGenerator({ searchTerm }), limit, JSON.stringify(sort), 0, {
      success: (players) => {
        const { userEmailAddress } = this.controller.userData.data;
        const own = excludeMe
          ? players.findLastIndex(({ profile }) => profile.email === userEmailAddress)
          : -1;
        callback(players.filter((_, i) => i !== own));
      },
      error: (status, response) => {
        console.warn('There is no ranking:', status, response);
        onError?.();
      },
    });
  }
}

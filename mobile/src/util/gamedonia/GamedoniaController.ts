import { callServer } from '@talvino/customizer/model/appServer';
import { CurrentUser } from '@talvino/customizer/model/CurrentUser';
import type { UserState } from '@talvino/renderer/controllers/account/userDefaults';
import type {
  GamedoniaClient,
  ProfileForm,
  RankingRequest,
  RequestCallbacks,
} from '@talvino/renderer/game/types';
import { codes } from './codes';
import { logFailure } from './GameChallenges';
import { GamedoniaQueryGenerator } from './GamedoniaQueryGenerator';
import { GamedoniaUsers, type NewAccount } from './GamedoniaUsers';
import { GameProfile } from './GameProfile';
import type { Player } from './profile';
import { sessionToken } from './sessionToken';
import { socialEmail } from './socialEmail';

function readCode(response: string): number | undefined {
  try {
    return JSON.parse(response).code;
  } catch {
    return undefined;
  }
}

/** The race's backend: the user's account there, the ranking, and (inherited) the profile and challenges. */
export class GamedoniaController extends GameProfile implements GamedoniaClient {
  readonly loginWithEmail = GamedoniaUsers.loginUserWithEmail;
  readonly searchInUsers = GamedoniaUsers.search;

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
    if (race.isLogged()) {
      this.updateUserProfile(true);
      this.checkNotifications();
    } else if (userData.data.userLoggedIn) {
      this.tryLoginGamedonia(userData.data);
    }
  }

  /** With `isMoving` the user has just taken this address, and has their profile here. */
  tryLoginWithEmail(user: Player, isMoving: boolean): void {
    if (!user.userEmailAddress) {
      CurrentUser.logout((error) => error && console.log(error));
      return;
    }
    const takeOver = () =>
      GamedoniaUsers.update(this.describe(user), {
        success: this.forThisUser(() => this.getMyUserData()),
        error: logFailure('Taking over the account'),
      });
    this.askPassword((password) =>
      this.loginWithEmail(user.userEmailAddress, password, {
        // The address may have an account from before, of its former owner or of this user. One that has come along to
        // the new address still names the last one.
        success: this.forThisUser(() =>
          this.getMyUserData(takeOver, ({ email }) => isMoving && email === user.userEmailAddress),
        ),
        error: this.forThisUser((status, response) => {
          if (readCode(response) === codes.NO_SUCH_ACCOUNT) this.tryCreateUser(user, false);
          else logFailure('The login by e-mail')(status, response);
        }),
      }),
    );
  }

  tryCreateUser(user: Player, isMoving: boolean): void {
    sessionToken.clear();
    const callbacks: RequestCallbacks = {
      success: this.forThisUser(() => this.tryLoginWithEmail(user, false)),
      error: this.forThisUser((status, response) => {
        if (isMoving && readCode(response) === codes.ACCOUNT_EXISTS) this.tryLoginWithEmail(user, true);
        else logFailure('Making an account')(status, response);
      }),
    };
    this.askPassword((password) => this.createUser(user, password, callbacks));
  }

  /** The account begins with what the player has earned and bought: before signing up, or under another address. */
  createUser(user: Player, password: string, callbacks: RequestCallbacks): void {
    const credentials: NewAccount['credentials'] = { type: ['mail'], email: user.userEmailAddress, password };
    GamedoniaUsers.createUser({ credentials, profile: this.describe(user) }, callbacks);
  }

  /** The app server gives each user their own. */
  private askPassword(callback: (password: string) => void): void {
    const receive = this.forThisUser(callback);
    callServer<{ password?: string }>('/api/v1/my_user/game_password/', {}, (error, answer) => {
      if (answer?.password) receive(answer.password);
      else console.log('There is no password for the game:', error);
    });
  }

  /** Friends find each other by an address that the social network's id gives. */
  manageFacebookUserData(): void {
    const { userData } = this.controller;
    const id = userData.getFacebookId();
    if (this.isUsingFacebook()) userData.changeUserEmailAddress(socialEmail(String(id)));
  }

  logout(done?: () => void): void {
    const { dataProvider, userData } = this.controller;
    this.endSession(done);
    userData.setFacebookId(null);
    dataProvider.setDataGameWinsLossesFriends([]);
    userData.reset();
  }

  private endSession(done = () => {}): void {
    const token = sessionToken.read();
    // The next user may come before the answer.
    sessionToken.clear();
    this.controller.race.isLoggedToGamedonia = false;
    GamedoniaUsers.logoutUser({ success: done, error: logFailure('The logout') }, token);
  }

  /** Another address means another account. */
  updateUser({ firstName = '', lastName = '', emailAddress = '' }: ProfileForm): void {
    const { race, userData } = this.controller;
    // Nothing is gained, but the profile has the names, too.
    race.book({});
    // The social network's users play under an address of their own, whatever they enter.
    if (emailAddress === userData.data.userEmailAddress || this.isUsingFacebook()) return;
    userData.changeUserNameFirst(firstName);
    userData.changeUserNameLast(lastName);
    // The user stays, only the account changes.
    const move = this.forThisUser(() => {
      userData.changeUserEmailAddress(emailAddress);
      // Without a profile to take along, the next look for news logs in under the new address.
      if (!race.isLogged()) return;
      this.endSession();
      this.tryCreateUser(userData.data, true);
      // The profile has the address, too.
      race.book({});
    });
    // First comes what other phones of the user have written since the profile was read here.
    void this.writing.then(move);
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

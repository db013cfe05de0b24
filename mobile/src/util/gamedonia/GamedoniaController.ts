import { callServer } from '@talvino/customizer/model/appServer';
import { CurrentUser } from '@talvino/customizer/model/CurrentUser';
import type { UserState } from '@talvino/renderer/controllers/account/userDefaults';
import type {
  GamedoniaClient,
  ProfileForm,
  ProfileWritten,
  RankingRequest,
  RequestCallbacks,
} from '@talvino/renderer/game/types';
import { codes } from './codes';
import { GameChallenges } from './GameChallenges';
import { GamedoniaQueryGenerator } from './GamedoniaQueryGenerator';
import { GamedoniaUsers } from './GamedoniaUsers';
import { ProfileWrites } from './ProfileWrites';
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

const logFailure = (what: string) => (status: number, response: string) =>
  console.log(`${what} failed:`, status, response);

/** The race's backend: the user's account there, the ranking, and (inherited) challenges. */
export class GamedoniaController extends GameChallenges implements GamedoniaClient {
  readonly loginWithEmail = GamedoniaUsers.loginUserWithEmail;
  readonly searchInUsers = GamedoniaUsers.search;
  readonly getMe = GamedoniaUsers.getMe;
  private readonly writes = new ProfileWrites();
  /** Whose account the session belongs to, once that is certain. */
  private owner?: Player['userId'];
  private isLeaving = false;

  // Entering the account.

  tryLoginGamedonia(user: UserState): void {
    this.manageFacebookUserData();
    // The last session is about to end.
    if (this.isLeaving) {
      this.tryLoginWithEmail(user, false);
      return;
    }
    GamedoniaUsers.loginUserWithSessionToken({
      success: this.forThisUser(() =>
        this.enterAccount(user, () => {
          // The token was left by somebody else.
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

  /** With `isMoving` the profile goes into the account, else it comes out of it. */
  tryLoginWithEmail(user: Player, isMoving: boolean): void {
    if (!user.userEmailAddress) {
      CurrentUser.logout((error) => error && console.log(error));
      return;
    }
    const takeOver = () => {
      this.startSession(user);
      this.updateUserProfile(user, ({ status }) => status === 'success' && this.getMyUserData());
    };
    this.askPassword((password) =>
      this.loginWithEmail(user.userEmailAddress, password, {
        success: this.forThisUser(() => {
          // An address can change hands, and the profile of whoever had it before is still there.
          if (isMoving) takeOver();
          else this.enterAccount(user, takeOver);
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

  createUser(
    user: Player,
    password: string,
    callbacks: RequestCallbacks,
    gameData = this.controller.dataProvider.getDefaultGameData(),
  ): void {
    GamedoniaUsers.createUser(
      {
        credentials: { type: ['mail'], email: user.userEmailAddress, password },
        profile: createProfile(user, this.isUsingFacebook(), gameData),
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

  /** Only the profile tells whose account it is. */
  private enterAccount(user: Player, onStranger: () => void): void {
    this.getMe({
      success: this.forThisUser(({ profile }) => {
        if (String(profile.userId) === String(user.userId)) {
          this.startSession(user);
          this.receiveProfile(profile);
        } else {
          onStranger();
        }
      }),
      error: logFailure('Reading the profile'),
    });
  }

  private startSession({ userId }: Player): void {
    this.owner = userId;
    this.controller.race.isLoggedToGamedonia = true;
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
    const { userData } = this.controller;
    this.endSession(done);
    userData.setFacebookId(null);
    userData.reset();
  }

  /** What is still to be written goes out first. */
  private endSession(done: () => void): void {
    const token = sessionToken.read();
    this.owner = undefined;
    this.controller.race.isLoggedToGamedonia = false;
    this.isLeaving = true;
    this.writes.whenDone(() =>
      GamedoniaUsers.logoutUser(
        {
          success: () => {
            this.isLeaving = false;
            done();
          },
          error: (status, response) => {
            this.isLeaving = false;
            logFailure('The logout')(status, response);
          },
        },
        token,
      ),
    );
  }

  // The profile.

  getMyUserData(): void {
    this.getMe({
      success: this.forThisUser(({ profile }) => this.receiveProfile(profile)),
      error: logFailure('Reading the profile'),
    });
  }

  private receiveProfile({ nameFirst, nameLast, userCredits, points, gameData }: GamedoniaProfile): void {
    const { userData, dataProvider } = this.controller;
    if (nameFirst) userData.changeUserNameFirst(nameFirst);
    if (nameLast) userData.changeUserNameLast(nameLast);
    userData.changeUserCredits(userCredits);
    userData.changeTotalPoints(points);
    this.getMyChallengesHistory({
      onSuccess: this.forThisUser((challenges) => {
        dataProvider.setDataGameWinsLossesFriends(challenges);
        const results = dataProvider.getDataGameWinsLossesFriends().map(({ labels }) => labels[0]);
        userData.changeUserWins(results.filter((result) => result === 'W').length);
        userData.changeUserLosses(results.filter((result) => result === 'L').length);
      }),
      onError: () => console.log('The results of earlier challenges are missing.'),
    });
    if (gameData) {
      dataProvider.setCustomGameData(gameData);
      userData.changeUserBadges(dataProvider.getUserGameData().game.badges.length);
    }
    this.checkNotifications();
    CurrentUser.extraNotificationCallback = () => this.checkNotifications();
  }

  updateUserProfile(user: Player, done: (answer: ProfileWritten) => void = () => {}): void {
    // Without its owner's session the profile would end up in somebody else's account.
    if (this.owner === undefined || String(this.owner) !== String(user.userId)) {
      done({ status: 0, response: 'The user is not logged in to the game.' });
      return;
    }
    const gameData = this.controller.dataProvider.getUserGameData();
    this.writes.add(sessionToken.read(), createProfile(user, this.isUsingFacebook(), gameData), {
      success: (data) => done({ status: 'success', data }),
      error: (status, response) => done({ status, response }),
    });
  }

  /** Another address means another account. */
  updateUser({ firstName = '', lastName = '', emailAddress = '' }: ProfileForm): void {
    const { race, userData } = this.controller;
    // The social network's users play under an address of their own, whatever they enter.
    if (emailAddress === userData.data.userEmailAddress || this.isUsingFacebook()) {
      race.updateUserProfile();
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

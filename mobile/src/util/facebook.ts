/*
 * Keeps the app's one login at the social network and does what depends on it. A login, found by
 * `checkLogin` or made by `login`, leaves its user id and token in `takeLogin`; `loginSuccess`
 * then reads the profile and enters the app with it. `loggedIn` has three states: it is undefined
 * until a login, a logout or the network's answer settles it. A logout counts here at once and
 * stays noted in the storage until the network confirms it.
 */
import { staysSame } from '@talvino/customizer/model/appServer';
import { CurrentUser } from '@talvino/customizer/model/CurrentUser';
import { rendererLink } from '@talvino/customizer/rendererLink';
import { deployment } from '@talvino/deployment/services';
import { host } from '@talvino/host/host';
import type { LoginStatus } from '@talvino/host/socialPlugin';
import type { GamedoniaUser } from '@talvino/renderer/controllers/data-provider/game';
import type { RankingRequest } from '@talvino/renderer/game/types';
import { smoothly } from '@talvino/renderer/util/smoothly';
import { Signal } from '@talvino/signal';
import { GamedoniaUsers } from './gamedonia/GamedoniaUsers';
import { socialEmail } from './gamedonia/socialEmail';
import { createWebSocialPlugin } from './webSocialPlugin';

const PERMISSIONS = ['public_profile', 'email', 'user_friends'] as const;
/**
 * Begins with the question mark because it is appended to a path: user 7 is read from
 * `7?fields=id,email,first_name,last_name`.
 */
const PROFILE_FIELDS = '?fields=id,email,first_name,last_name';
/** Stands in the storage from a logout until the network has heard of it. */
const LOGOUT_TO_SEND = 'socialLogoutToSend';
const LOGIN_FAILED = 'Failed to login to Facebook:';

interface Profile {
  id?: string;
  first_name?: string;
  last_name?: string;
  error?: unknown;
}
type Friend = Profile & { id: string };

/** The error, and what the network said. */
type Done = (error?: string, detail?: unknown) => void;

/** Logs in through the social network, finds friends there, and posts for the user. */
class Facebook {
  /** A login has ended without a profile that can be read. */
  readonly onLoginFailed = new Signal();
  /** Unknown until the network was asked. */
  private loggedIn?: boolean;
  private userID?: string;
  private accessToken?: string;

  /**
   * Chosen once, when the object is created: a plugin put into `host` later is not picked up.
   */
  private readonly plugin = host.facebookConnectPlugin ?? createWebSocialPlugin();

  init(): boolean {
    return true;
  }

  /** Finds a login of an earlier run. */
  checkLogin(): void {
    // An unconfirmed logout goes first, as the network might still name the user who has left.
    if (host.storage.getItem(LOGOUT_TO_SEND)) {
      this.logout();
      return;
    }
    this.plugin.getLoginStatus(
      ({ status, authResponse }) => {
        // Only an answer makes the state false. A failed question leaves it as it was, so while it
        // is undefined the next `isLoggedIn` asks again.
        if (status === 'unknown' || status === 'not_authorized' || !authResponse) {
          this.loggedIn = false;
          return;
        }
        // Set before the profile is read, so that a found login counts at once; `loginSuccess`
        // takes it back if the profile cannot be had.
        this.loggedIn = true;
        this.takeLogin(authResponse);
      },
      (error) => console.error('The social network does not say who is logged in.', error),
    );
  }

  /** Calls back before the profile is read: what needs the app's own login waits for `userLoggedIn`. */
  login(done: Done = () => {}): void {
    const fail = (detail?: string) => {
      this.loggedIn = false;
      done(LOGIN_FAILED, detail);
    };
    this.plugin.login(
      PERMISSIONS,
      (response) => {
        // Web pages hear of a cancelled login like this.
        if (!response.authResponse) {
          fail();
          return;
        }
        // A new login overrides a logout that still waits. With the note left in place, the next
        // `checkLogin` would log this user out.
        host.storage.removeItem(LOGOUT_TO_SEND);
        this.takeLogin(response.authResponse);
        done(undefined, response);
      },
      (error) => fail(error.message),
    );
  }

  /**
   * While the state is unknown, a call starts the check and returns false, even if the plugin
   * answers at once. A later call sees the outcome.
   */
  isLoggedIn(): boolean {
    if (this.loggedIn !== undefined) return this.loggedIn;
    this.checkLogin();
    return false;
  }

  /** Asking first who it is would log them in again. */
  leave(): void {
    if (this.loggedIn !== false) this.logout();
  }

  logout(): void {
    this.loggedIn = false;
    this.userID = undefined;
    this.accessToken = undefined;
    rendererLink.renderer?.controller?.userData.setFacebookId(null);
    // The note must stand before the plugin is called: if the answer came at once, it would find
    // nothing to remove, and a note written afterwards would stay.
    host.storage.setItem(LOGOUT_TO_SEND, 'true');
    this.plugin.logout(() => host.storage.removeItem(LOGOUT_TO_SEND));
  }

  private takeLogin({ userID, accessToken }: NonNullable<LoginStatus['authResponse']>): void {
    this.userID = userID;
    this.accessToken = accessToken;
    this.loginSuccess();
  }

  /** Reads who it is, and logs them in to the app. */
  loginSuccess(): void {
    const { userID, accessToken } = this;
    const fail = () => {
      this.loggedIn = false;
      this.onLoginFailed.dispatch();
    };
    if (!userID || !accessToken) {
      console.log('No user ID!');
      fail();
      return;
    }
    // Tied to the present token. When a logout or another login changes it while the profile is on
    // its way, the answer is dropped and `loggedIn` is left to the newer state.
    const isSameUser = staysSame(() => this.accessToken);
    const finish = (profile?: Profile) => {
      if (!isSameUser()) return;
      if (!profile || profile.error) {
        fail();
        return;
      }
      this.loggedIn = true;
      this.enterApp(userID, accessToken, profile);
    };
    // A failed request calls `finish` without a profile, so a late failure is dropped just like a
    // late answer, and a current one ends in `fail`.
    this.plugin.api<Profile>(userID + PROFILE_FIELDS, PERMISSIONS, finish, () => finish());
  }

  private enterApp(userID: string, accessToken: string, profile: Profile): void {
    const picture = `${deployment.socialNetwork.graph}/${userID}/picture?type=large`;
    const { id, first_name: firstName, last_name: lastName } = profile;
    // Without an id and both names there is no login at the app server, but the id and the picture
    // are still shown below.
    if (id && firstName && lastName) {
      CurrentUser.socialLogin({ platform: 'facebook', id, accessToken, firstName, lastName, picture }, () =>
        console.error('The app server refuses the login through the social network.'),
      );
    }
    const controller = rendererLink.renderer?.controller;
    if (!controller) return;
    const { userData, navigation } = controller;
    userData.setFacebookId(userID);
    userData.changeUserProfileImageUrl(picture);
    if (navigation.getCurrentSectionName() === 'loginOptions') navigation.go('close', smoothly);
  }

  // Friends.

  /** Finds those friends who play, too. */
  requestFriends(request: RankingRequest): void {
    this.plugin.api<{ data?: Friend[] }>(
      `me/friends${PROFILE_FIELDS}`,
      PERMISSIONS,
      (answer) => this.matchFBUsersWithGMD(answer?.data, request),
      (error) => {
        console.error('The friends cannot be had.', error);
        request.onError?.();
      },
    );
  }

  /**
   * Friends are matched by e-mail: `socialEmail` makes an address from each friend's id, and the
   * search asks for players who have one of them. Without friends the callback gets an empty list
   * and no search is made.
   */
  matchFBUsersWithGMD(friends: Friend[] | undefined, request: RankingRequest): void {
    const { sortOrder, callback, onError } = request;
    if (!friends?.length) {
      callback([]);
      return;
    }
    const query = JSON.stringify({ 'profile.email': { $in: friends.map(({ id }) => socialEmail(id)) } });
    // Any order but "ascending", also a missing one, puts the most points first.
    const sort = JSON.stringify({ 'profile.points': sortOrder === 'ascending' ? 1 : -1 });
    GamedoniaUsers.search(query, 0, sort, 0, {
      success: (players) => callback(this.filterUsers(players, request)),
      error(status, response) {
        console.warn('The accounts of friends cannot be had:', status, response);
        onError?.();
      },
    });
  }

  filterUsers(players: GamedoniaUser[], { searchTerm }: Pick<RankingRequest, 'searchTerm'>): GamedoniaUser[] {
    // Without a term the text is empty, which every name includes, so all players stay. Otherwise
    // case does not matter, and the term must lie within the first or the last name.
    const term = (searchTerm ?? '').toLowerCase();
    return players.filter(({ profile: { nameFirst, nameLast } }) =>
      [nameFirst, nameLast].some((name) => (name ?? '').toLowerCase().includes(term)),
    );
  }

  /** Lets the user post to their own page, after a login there. */
  facebookFeedDialog(picture: string, link: string, caption: string, done: Done): void {
    const { showDialog } = this.plugin;
    if (!showDialog) {
      done('FacebookConnectPlugin not detected.');
      return;
    }
    const show = () =>
      showDialog(
        { method: 'feed', picture, link, caption },
        () => {
          rendererLink.renderer?.controller?.alert('successfully shared via facebook');
          done();
        },
        () => done('failed to share via facebook'),
      );
    // `login` calls `show` after a failure too, and the error is not looked at: the dialog opens
    // either way and reports its own outcome.
    const logInFirst = () => this.login(show);
    this.plugin.getLoginStatus(({ status }) => {
      // A failed question is treated like "unknown". Every other status, "not_authorized"
      // included, goes straight to the dialog.
      if (status === 'unknown') logInFirst();
      else show();
    }, logInFirst);
  }
}

/** There is one login for the whole app. */
export const facebook = new Facebook();

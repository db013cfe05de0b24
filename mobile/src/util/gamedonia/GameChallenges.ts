/*
 * Sends, finds and answers challenges between players, and turns their changes into notifications
 * and booked results. `checkNotifications` starts a look for a logged-in user: received challenges
 * become news or are put away, and sent ones are settled by their status through `race.book`.
 * `seen` keeps a challenge from being dealt with twice in the same state, and `forThisUser` drops
 * answers that come after the user has changed. A challenge from an e-mail link goes its own way,
 * from the id in the link to the section where it is played.
 */
import { callServer, type ServerAnswer, staysSame } from '@talvino/customizer/model/appServer';
import { CurrentUser } from '@talvino/customizer/model/CurrentUser';
import { Notification } from '@talvino/customizer/model/Notification';
import type { OnSelectBuilder } from '@talvino/customizer/model/NotificationData';
import { settings } from '@talvino/customizer/settings';
import type { ViewsAndUI } from '@talvino/renderer/controllers/ViewsAndUI';
import {
  type ChallengeDraft,
  type ChallengeRecord,
  type ChallengeUpdate,
  challengeNewsId,
  challengeStatus,
  type EmailChallengeAnswer,
  type HistoryRequest,
  type RequestCallbacks,
} from '@talvino/renderer/game/types';
import { smoothly } from '@talvino/renderer/util/smoothly';
import { hasUrlParameter } from '@talvino/renderer/util/url-parameters';
import { emailChallenge } from '../../emailChallenge';
import type { ChallengeNotification } from '../../NotificationOnSelectBuilder';
import { GamedoniaData } from './GamedoniaData';
import { sampleChallenges } from './sampleChallenges';

/**
 * The field names are the server's; `sendChallengeViaEmail` translates them, and turns the
 * challenge's id into a text.
 */
type EmailAnswer = ServerAnswer & {
  status: string;
  opponent_id: number | string;
  first_name: string;
  last_name: string;
  challengeId: number | string;
};

type NotificationType =
  | 'challengeReceived'
  | 'sentChallengeRejected'
  | 'sentChallengeExpired'
  | 'sentChallengeVictory'
  | 'sentChallengeDefeat';

const { PENDING, PLAYED, REJECTED, EXPIRED, RETURNED_CREDITS, DONE, EXPIRED_AND_ACKNOWLEDGED } =
  challengeStatus;
const COLLECTION = 'challenge';
const USER_PATH = '/api/v1/my_user/';
const nothing = () => {};

/**
 * Fixes the task's name first and gives back the error handler: `logFailure('Reading the
 * profile')` called with 401 warns "Reading the profile failed:", 401 and the response.
 */
export const logFailure = (what: string) => (status: number, response: string) =>
  console.warn(`${what} failed:`, status, response);

/** An empty parameter gives an empty text, a missing one the text "null": neither names a challenge. */
function readChallengeId(link: string): string {
  // `?challengeId=a+b#x` gives "a b", and `?challengeId&x=1` gives an empty text. The sign in
  // front and the end after the name keep longer parameter names from matching.
  const match = /[?&]challengeId(?:=([^&#]*)|&|#|$)/.exec(link);
  return match ? (match[1] ?? '').replaceAll('+', ' ') : 'null';
}

/** While testing alone, one can challenge oneself from the other side. */
function reverse(challenge: ChallengeDraft): ChallengeDraft {
  // Just these four fields change sides; whatever else stands with a player stays where it was.
  const identify = ({ userId, nameFirst, nameLast, email }: ChallengeDraft['opponent']) => ({
    userId,
    nameFirst,
    nameLast,
    email,
  });
  const { user, opponent } = challenge;
  return {
    ...challenge,
    user: { ...user, ...identify(opponent) },
    opponent: { ...opponent, ...identify(user) },
  };
}

/** Challenges between players, and what the user hears of them. */
export class GameChallenges {
  readonly search = GamedoniaData.search;
  /** Challenges with their states that were dealt with in this run of the app. */
  private readonly seen = new Set<string>();
  private onSelectBuilder?: OnSelectBuilder;

  constructor(protected readonly controller: ViewsAndUI) {}

  setNotificationOnSelectBuilder(builder: OnSelectBuilder): void {
    this.onSelectBuilder = builder;
  }

  /** The next login hears of every open challenge again. */
  clearNotifications(): void {
    this.seen.clear();
  }

  sendChallenge(challenge: ChallengeDraft, callbacks: RequestCallbacks<ChallengeRecord>): void {
    const record = hasUrlParameter('debugReverseChallenge') ? reverse(challenge) : challenge;
    GamedoniaData.create(COLLECTION, record, callbacks);
  }

  updateStateChallenge({
    challenge,
    status,
    winner,
    opponentRacePoints,
    key,
    onSuccess,
    onError,
  }: ChallengeUpdate): void {
    // The rights on a record are the backend's own.
    delete challenge._acl;
    // The caller's own record is changed before it is sent, so it shows the new status even when
    // the backend refuses the update.
    challenge.status = status;
    challenge.key = key;
    challenge.winner = winner ?? challenge.winner;
    // An empty value, zero included, leaves the points in the record as they are.
    if (opponentRacePoints) challenge.opponent.racePoints = opponentRacePoints;
    GamedoniaData.update(COLLECTION, challenge, {
      success: (result) => onSuccess?.(result),
      error: (code, response) => onError?.(code, response),
    });
  }

  getMyChallengesHistory({ onSuccess, onError }: HistoryRequest): void {
    const { userId } = this.controller.userData.data;
    // Takes challenges from either side that have a result: `PLAYED` still waits for the sender to
    // book it, `DONE` has been booked. The sort below puts the newest first.
    const query = {
      $or: [{ 'user.userId': userId }, { 'opponent.userId': userId }],
      status: { $in: [PLAYED, DONE] },
    };
    this.search<ChallengeRecord>(COLLECTION, JSON.stringify(query), 0, JSON.stringify({ date: -1 }), 0, {
      success: onSuccess,
      error: () => onError(),
    });
  }

  // Looking for news.

  checkNotifications(): void {
    const { race, userData } = this.controller;
    if (!userData.data.userLoggedIn) return;
    // This is not waited for, so the searches below may still find a challenge open that the user
    // has answered. `manageReceivedChallenge` therefore looks into the ledger itself.
    race.updateUserProfile();
    this.checkReceivedChallenges();
    this.checkEmailChallenge();
    this.checkSentChallenges();
  }

  checkReceivedChallenges(): void {
    this.checkChallenges('opponent', (challenge) => this.manageReceivedChallenge(challenge));
  }

  checkSentChallenges(): void {
    // Called before the search is sent. The function it returns runs after the found challenges
    // are dealt with, and not at all when the search fails or the user has changed.
    const forgetLostOnes = this.controller.race.checkSendings();
    this.checkChallenges('user', (challenge) => this.manageSentChallenge(challenge), forgetLostOnes);
  }

  private checkChallenges(
    side: 'user' | 'opponent',
    manage: (challenge: ChallengeRecord) => void,
    done?: () => void,
  ): void {
    const { userId } = this.controller.userData.data;
    // The side becomes part of the key: "opponent" and user 5 give `{"opponent.userId":5}`.
    const query = JSON.stringify({ [`${side}.userId`]: userId });
    this.search<ChallengeRecord>(COLLECTION, query, 0, '', 0, {
      success: this.forThisUser((found) => {
        const samples = hasUrlParameter('debugGameNotifications') ? sampleChallenges(side, userId) : [];
        for (const challenge of [...found, ...samples]) {
          try {
            manage(challenge);
          } catch (error) {
            // One that cannot be read must not cost the others.
            console.error('A challenge is left out.', error);
          }
        }
        done?.();
      }),
      error: this.forThisUser((status, response) => {
        logFailure('Looking for challenges')(status, response);
        // The session is over: the next look begins with a login.
        if (status === 401) this.controller.race.isLoggedToGamedonia = false;
      }),
    });
  }

  /** Wraps what waits for an answer: one that comes when the user has left is dropped. */
  protected forThisUser<Answer extends unknown[]>(callback: (...answer: Answer) => void) {
    // The user is noted at the moment of wrapping, so a callback has to be wrapped when the
    // request is sent. Wrapped on arrival, it would compare the new user with itself.
    const isSameUser = staysSame(() => this.controller.userData.data.userId);
    return (...answer: Answer): void => {
      if (isSameUser()) callback(...answer);
    };
  }

  /** False when the challenge was dealt with in this state already, even if that has not reached the backend. */
  uniqueCheckPassed({ _id, status }: ChallengeRecord): boolean {
    // The status belongs to the key, so challenge 7 passes once while pending and once more when
    // played. Asking also marks it: a second call with the same record returns false.
    const state = `${_id} ${status}`;
    if (this.seen.has(state)) return false;
    this.seen.add(state);
    return true;
  }

  manageReceivedChallenge(challenge: ChallengeRecord): void {
    const { race, userData } = this.controller;
    // It was answered, only the backend has not heard of it.
    if (race.ledger.of(userData.data.userId).some(({ update }) => update?.challenge._id === challenge._id))
      return;
    // Comes after the look into the ledger, so a challenge that was skipped there is not marked as
    // seen and a later look can still deal with it.
    if (!this.uniqueCheckPassed(challenge)) return;
    const { status } = challenge;
    if (status === PENDING) {
      this.notify(challenge, 'challengeReceived');
      return;
    }
    // The user may have answered it on another phone.
    race.forgetNotification(challenge);
    // A challenge without a status counts as expired. Once the new status is stored, later looks
    // no longer come in here.
    if ((status ?? EXPIRED) === EXPIRED) {
      this.updateStateChallenge({
        challenge,
        status: EXPIRED_AND_ACKNOWLEDGED,
        onError: logFailure('Putting an expired challenge away'),
      });
    }
  }

  manageSentChallenge(challenge: ChallengeRecord): void {
    const { race, userData } = this.controller;
    // Stands before the check for repeats, so it is called on every look, also for a challenge
    // already seen in this state.
    race.payBet(challenge.date);
    if (!this.uniqueCheckPassed(challenge)) return;
    const { status, winner } = challenge;
    const { enemy, tie } = race.raceConfig.race;
    // A bet that is missing, negative or not a number counts as 0, so settling a challenge cannot
    // take credits away.
    const bet = Math.max(0, Number(challenge.bet) || 0);
    if (status === REJECTED || status === EXPIRED) {
      const type = status === REJECTED ? 'sentChallengeRejected' : 'sentChallengeExpired';
      // An unanswered bet of 50 brings 50 credits back. The user hears of it only if `race.book`
      // accepts the entry.
      if (race.book({ userCredits: bet }, { challenge, status: RETURNED_CREDITS }))
        this.notify(challenge, type);
    } else if (status === PLAYED) {
      // The winner is written from the side of the challenged player, whose enemy is the sender.
      // For the sender, who is the user here, `enemy` therefore means a victory.
      const hasWon = winner === enemy;
      // A won bet of 50 brings 100 credits and the bonus points. A defeat or a tie brings nothing,
      // but is booked all the same, so that the challenge moves on to `DONE`.
      const gains = hasWon ? { points: race.challengeWinBonus, userCredits: 2 * bet } : {};
      if (!race.book(gains, { challenge, status: DONE })) return;
      // Has to come before the tie is counted: it sets the losses anew from the history and would
      // overwrite the one added below.
      this.addResults([challenge]);
      // A defeat for the sender, though the history does not count it.
      if (winner === tie) userData.changeUserLosses(userData.data.userLosses + 1);
      this.notify(challenge, hasWon ? 'sentChallengeVictory' : 'sentChallengeDefeat');
    }
  }

  /** Takes in how challenges have ended. Each counts once, however often it comes. */
  protected addResults(challenges: ChallengeRecord[]): void {
    const { dataProvider, userData } = this.controller;
    const ids = new Set(challenges.map(({ _id }) => _id));
    const known = dataProvider
      .getDataGameWinsLossesFriends()
      .flatMap(({ challengeData }) => challengeData ?? []);
    // New records go first and replace known ones with the same id: 3 coming in on top of 3 and 4
    // gives 3 and 4, with the newer 3.
    dataProvider.setDataGameWinsLossesFriends([...challenges, ...known.filter(({ _id }) => !ids.has(_id))]);
    // Wins and losses are counted afresh from the whole list instead of being added up, which is
    // why a repeated record changes nothing. An entry whose first label is neither W nor L counts
    // for neither.
    const results = dataProvider.getDataGameWinsLossesFriends().map(({ labels }) => labels[0]);
    userData.changeUserWins(results.filter((result) => result === 'W').length);
    userData.changeUserLosses(results.filter((result) => result === 'L').length);
  }

  private notify(challenge: ChallengeRecord, type: NotificationType): void {
    const { user, opponent } = challenge;
    const isReceived = type === 'challengeReceived';
    // The news names the other player: the sender of a received challenge, or the opponent of
    // one's own.
    const other = isReceived ? user : opponent;
    this.addChallengeNotification({
      id: challengeNewsId(challenge),
      type,
      // Who was only invited has no last name yet.
      userName: `${other.nameFirst} ${other.nameLast}`.trim(),
      // The record has no picture of who was challenged.
      image: user.imageURL,
      challengeData: challenge,
      ...(!isReceived && { justSeeToMarkAsRead: true }),
    });
  }

  addChallengeNotification(news: Omit<ChallengeNotification, 'markAsRead'>): void {
    const notification = { ...news, markAsRead: nothing };
    // The builder gets the very object from which the `Notification` is made next, so it has to
    // run first for its changes to be there. Without a builder the news is added as it is.
    this.onSelectBuilder?.build(notification);
    this.controller.userData.notifications.push(new Notification(notification));
  }

  // Challenges by e-mail.

  sendChallengeViaEmail({
    email,
    callback,
  }: {
    email: string;
    callback: (answer: Error | EmailChallengeAnswer) => void;
  }): void {
    const json = {
      subject: 'Talvino Challenge Email',
      message: 'You have a new Talvino Challenge!',
      url: `${settings.DB_URL}${USER_PATH}redirect_challenge_email/`,
      email,
      current_user_id: CurrentUser.id,
    };
    callServer<EmailAnswer>(
      `${USER_PATH}send_challenge_email/`,
      { method: 'POST', json },
      (error, answer) => {
        if (error || !answer) {
          callback(error ?? new Error('The challenge could not be sent.'));
          return;
        }
        // A refusal is handed on as the server gave it, with its status; a failed call or a
        // missing answer reaches the callback as an `Error`.
        if (answer.status !== 'success') {
          callback(answer);
          return;
        }
        const { opponent_id: userId, first_name: nameFirst, last_name: nameLast, challengeId } = answer;
        // The id becomes a text because `playEmailChallenge` searches for `emailId` with the text
        // it was given from the link.
        const data = { email, userId, nameFirst, nameLast, emailId: String(challengeId) };
        callback({ status: 'success', data });
      },
    );
  }

  /** Opens the challenge of a link. What is made behind the curtain ends first, in the section where it began. */
  checkEmailChallenge(): void {
    if (emailChallenge?.newChallenge) this.controller.whenPreloaderHidden(() => this.openEmailChallenge());
  }

  /** Once the user is logged in. */
  private openEmailChallenge(): void {
    const { race, navigation } = this.controller;
    // Several looks may have queued this call while the preloader was up. The first that gets
    // through clears the flag, and the others stop here.
    if (!emailChallenge?.newChallenge) return;
    if (!race.isLogged()) {
      // The link stays marked as new, so the look that follows the login can open it.
      navigation.go('loginOptions', smoothly);
      return;
    }
    this.playEmailChallenge(readChallengeId(emailChallenge.receivedURL));
    // Cleared without waiting for the search, so a later look does not open the same link again,
    // even if the search fails.
    Object.assign(emailChallenge, { newChallenge: false, receivedURL: '' });
  }

  playEmailChallenge(id: string): void {
    const { alert, navigation, race, userData } = this.controller;
    // Finds the challenge only if it is addressed to this user and still pending. For a link that
    // was answered already or is meant for somebody else the list is empty, and the user stays
    // where they are.
    const query = { emailId: id, 'opponent.userId': userData.data.userId, status: PENDING };
    this.search<ChallengeRecord>(COLLECTION, JSON.stringify(query), 1, '', 0, {
      success: this.forThisUser(([challenge]) => {
        if (!challenge) return;
        race.updateEnemyData(challenge);
        navigation.go('vsChallenge', smoothly);
      }),
      error: () => alert('error loading challenge'),
    });
  }
}

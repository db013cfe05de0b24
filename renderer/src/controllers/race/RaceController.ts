import { config, type WinnerCode } from '../../game/config';
import {
  type ChallengeDraft,
  type ChallengedPlayer,
  type ChallengeRecord,
  challengeNewsId,
  challengeStatus,
  type RacePoints,
} from '../../game/types';
import { newKey } from '../../util/hashes';
import { smoothly } from '../../util/smoothly';
import { prettyNumberString } from '../../util/text-case';
import { extendGameRecord } from '../data-provider/game-record';
import type { ViewsAndUI } from '../ViewsAndUI';
import { type Gains, isRefusedForGood, Ledger, type LedgerEntry } from './Ledger';
import { UnconfirmedChallenges } from './UnconfirmedChallenges';

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    race: RaceController;
  }
}

type ChallengeKind = 'leaderboards' | 'facebook' | 'email';

const WIN_BONUS = 2000;
const ACCOMPLISHED = 60;
const FIRST_BET = 100;
const RANKINGS = ['Beginner', 'Intermediate', 'Expert'];

const createChallenge = (): ChallengeDraft => ({
  user: {
    userId: null,
    email: null,
    carId: null,
    nameFirst: null,
    nameLast: null,
    imageURL: null,
    wins: null,
    losses: null,
    badges: null,
    racePoints: null,
  },
  opponent: { userId: null, email: null, nameFirst: null, nameLast: null, racePoints: null },
  bet: FIRST_BET,
  race: null,
  status: challengeStatus.PENDING,
  date: null,
  winner: null,
  viaEmail: false,
  emailId: null,
});

/** The player's side of challenges: bets, rewards, and what a race is worth. */
export class RaceController {
  readonly leaderboardsTypes = { GLOBAL: 0, FRIENDS: 1 } as const;
  readonly raceConfig = config;
  readonly challengeWinBonus = WIN_BONUS;
  currentLeaderboard: 0 | 1 = this.leaderboardsTypes.GLOBAL;
  /** The one that is sent; each race and each sending fills it anew. */
  readonly challenge = createChallenge();
  receivedChallenge: ChallengeRecord | null = null;
  challengeAccepted = false;
  /** The player has raced since the challenge was taken up. */
  challengeComplete = false;
  isLoggedToGame = false;
  isLoggedToGamedonia = false;
  /** A tap on the leaderboard challenges that player. */
  userChallengeLDB = false;
  readonly ledger = new Ledger();
  private readonly unconfirmed: UnconfirmedChallenges;
  private isSending = false;

  constructor(private readonly controller: ViewsAndUI) {
    this.unconfirmed = new UnconfirmedChallenges(this.ledger, controller.userData);
  }

  init(): void {
    const { dataProvider, mobile, userData } = this.controller;
    userData.listenToTotalPoints(() =>
      userData.changeUserRanking(RANKINGS[dataProvider.getUserRank()] ?? RANKINGS[0]!),
    );
    userData.listenToUserId((userId) => {
      for (const { gains } of this.ledger.of(userId)) this.gain(gains);
    });
    if (!mobile) return;
    userData.listenToUserLoggedIn((isLoggedIn) => {
      this.isLoggedToGame = isLoggedIn;
      const { gamedoniaCtl } = this.controller;
      if (isLoggedIn) {
        gamedoniaCtl?.tryLoginGamedonia(userData.data);
        return;
      }
      gamedoniaCtl?.logout();
      // The next user has neither accepted it nor anything to win or lose by it.
      this.resetChallenge();
    });
    userData.listenToYourBet((bet) => {
      this.challenge.bet = Math.floor(bet);
    });
  }

  isLogged(): boolean {
    return this.isLoggedToGame && this.isLoggedToGamedonia;
  }

  // Bets.

  checkBetNumber(value: number): true {
    const { userData, alert } = this.controller;
    const { userCredits } = userData.data;
    let bet = Math.max(0, Math.floor(value));
    if (bet > userCredits) {
      alert(`You cannot bet more than ${prettyNumberString(userCredits)}`);
      bet = userCredits;
    }
    userData.changeYourBet(bet);
    return true;
  }

  enoughCredits(amount: number): boolean {
    if (amount <= this.controller.userData.data.userCredits) return true;
    this.controller.alert('you need more credits');
    return false;
  }

  // Bets count also while no answer says whether their challenge has arrived.

  private mayBet(bet: number): boolean {
    return this.enoughCredits(bet + this.unconfirmed.getBets());
  }

  canPay(price: number): boolean {
    return price + this.unconfirmed.getBets() <= this.controller.userData.data.userCredits;
  }

  /** What was spent between a bet and its loss is forgiven: players have no debts. */
  applyChallengeBet(delta: number): void {
    const { userData } = this.controller;
    userData.changeUserCredits(Math.max(0, userData.data.userCredits + delta));
  }

  // What the player has.

  private gain({ points = 0, userCredits = 0, game }: Gains): void {
    const { dataProvider, userData } = this.controller;
    userData.changeTotalPoints(userData.data.totalPoints + points);
    this.applyChallengeBet(userCredits);
    dataProvider.setCustomGameData(extendGameRecord(dataProvider.getUserGameData(), game));
  }

  /**
   * All that the player earns, buys or changes in the race goes through here: the backend gets it sooner or later. A
   * challenge's next state is booked once: false when it was.
   */
  book({ userCredits: credits = 0, ...others }: Gains, update?: LedgerEntry['update']): boolean {
    const { userId: owner, userCredits } = this.controller.userData.data;
    // The ledger takes no more than the player has, either.
    const gains = { ...others, userCredits: Math.max(credits, -userCredits) };
    const isSame = ({ update: known }: LedgerEntry) =>
      known?.challenge._id === update?.challenge._id && known?.status === update?.status;
    if (update && this.ledger.of(owner).some(isSame)) return false;
    this.gain(gains);
    if (owner === '') return true;
    // A badge is earned once, on whichever phone.
    const key = gains.game?.badges?.[0]?.name ?? newKey();
    this.ledger.add({ owner, key, gains, update });
    this.updateUserProfile();
    return true;
  }

  updateUserProfile(): void {
    this.controller.gamedoniaCtl?.updateUserProfile();
  }

  // Sending a challenge.

  tryToCreateChallenge(kind: ChallengeKind): void {
    const { alert, analytics, facebookCtl, navigation } = this.controller;
    const { GLOBAL, FRIENDS } = this.leaderboardsTypes;
    if (!this.enoughCredits(this.challenge.bet)) return;
    analytics.data.game.challenge.type = kind;
    const go = (section: string) =>
      navigation.go(section, () => analytics.report('challenge:post challenge:start'));
    if (kind === 'email') {
      go('gamePostChallengeEmail');
    } else if (kind === 'leaderboards') {
      this.currentLeaderboard = GLOBAL;
      go('gameLeaderboards');
    } else if (facebookCtl?.isLoggedIn()) {
      this.currentLeaderboard = FRIENDS;
      go('gameLeaderboardsFacebook');
    } else {
      alert('You are not logged in to Facebook.');
    }
  }

  sendChallengeViaEmail(address: string): void {
    const { alert, gamedoniaCtl, pleaseWait } = this.controller;
    if (!address || address === 'Email') {
      alert('Please enter a valid email');
      return;
    }
    // Before the letter goes out: its link must lead to a challenge.
    if (!this.isLogged() || !gamedoniaCtl) {
      this.refuseToSend();
      return;
    }
    if (this.isSending) return;
    const { emailId, opponent } = this.challenge;
    // The letter has gone out, only the answer to the challenge itself was lost.
    if (emailId && opponent.email === address && this.unconfirmed.isRepeated(this.challenge)) {
      this.sendChallenge(true);
      return;
    }
    if (!this.mayBet(this.challenge.bet)) return;
    this.isSending = true;
    pleaseWait.show(smoothly);
    gamedoniaCtl.sendChallengeViaEmail({
      email: address,
      callback: (answer) => {
        this.isSending = false;
        pleaseWait.hide(smoothly);
        if (answer instanceof Error) alert(answer.message);
        else if (answer.data) this.setUpChallenge(answer.data, true);
        else alert(answer.status);
      },
    });
  }

  setUpChallenge(opponent: ChallengedPlayer, viaEmail: boolean): void {
    const { challenge } = this;
    const { data } = this.controller.userData;
    // A second tap comes before the first one is answered.
    if (this.isSending) return;
    const { userId, email, nameFirst, nameLast, emailId } = opponent;
    Object.assign(challenge.opponent, { userId, email, nameFirst, nameLast });
    Object.assign(challenge.user, {
      userId: data.userId,
      email: data.userEmailAddress,
      nameFirst: data.userNameFirst,
      nameLast: data.userNameLast,
      imageURL: data.userProfileImageUrl,
      wins: data.userWins,
      losses: data.userLosses,
      badges: data.userBadges,
    });
    challenge.emailId = emailId ?? null;
    challenge.viaEmail = viaEmail;
    if (this.unconfirmed.isRepeated(challenge) || this.mayBet(challenge.bet)) this.sendChallenge(viaEmail);
  }

  sendChallenge(_viaEmail: boolean): void {
    const { controller, challenge, unconfirmed } = this;
    const { gamedoniaCtl, navigation, pleaseWait } = controller;
    if (!this.isLogged() || !gamedoniaCtl) {
      this.refuseToSend();
      return;
    }
    this.isSending = true;
    unconfirmed.add(challenge);
    const { date } = challenge;
    gamedoniaCtl.sendChallenge(challenge, {
      success: () => {
        this.isSending = false;
        this.userChallengeLDB = false;
        unconfirmed.forgetLast();
        navigation.go('gameSplashMessagePostRaceChallengeSent', smoothly);
        pleaseWait.hide(smoothly);
        this.payBet(date);
      },
      error: (status) => {
        this.isSending = false;
        if (isRefusedForGood(status)) unconfirmed.refuse(date);
        pleaseWait.hide(smoothly);
        controller.alert('Error sending challenge');
      },
    });
  }

  /** Takes the bet of a challenge that exists: an answer or the backend's list says so. */
  payBet(date: ChallengeRecord['date']): void {
    const gains = this.unconfirmed.confirm(date);
    if (!gains) return;
    this.gain(gains);
    this.updateUserProfile();
  }

  /** Call it before the backend is asked for its list, and the result when all that is there was paid for. */
  checkSendings(): () => void {
    return this.isSending ? () => {} : this.unconfirmed.check();
  }

  private refuseToSend(): void {
    console.log('user not logged in!');
    this.controller.alert('You are not logged in.');
  }

  saveRace(recording: string): void {
    this.challenge.race = recording;
    this.challengeComplete = true;
  }

  setCarId(id: number | string): void {
    this.challenge.user.carId = id;
  }

  // Answering one.

  updateEnemyData(challenge: ChallengeRecord): void {
    const { userData } = this.controller;
    const { user, bet } = challenge;
    this.challengeComplete = false;
    // Accepted was another one, if any.
    this.challengeAccepted = false;
    this.receivedChallenge = challenge;
    this.nameOpponent(user);
    userData.changeVsChallengeCredits(bet);
    userData.changeOpponentBet(`${bet} CR CHALLENGE`);
    userData.changeOpponentWins(user.wins);
    userData.changeOpponentLosses(user.losses);
    userData.changeOpponentBadges(user.badges);
    userData.changeOpponentProfileImageUrl(user.imageURL);
  }

  /** Also after the race: looking at a former one has put another opponent's name there. */
  private nameOpponent({ nameFirst, nameLast }: ChallengeRecord['user']): void {
    const { userData } = this.controller;
    userData.changeOpponentNameFirst(nameFirst);
    userData.changeOpponentNameLast(nameLast);
  }

  // Two fingers can reach both buttons: what the first one has answered stands.

  acceptChallenge(): void {
    const { badgesController, navigation } = this.controller;
    if (!this.receivedChallenge) return;
    const bet = Number(this.receivedChallenge.bet ?? 0);
    if (!(bet >= 0) || !this.mayBet(bet)) return;
    badgesController.unlockBadge('up-to-the-challenge');
    this.challengeAccepted = true;
    navigation.go('animateToGameCarSummary', smoothly);
  }

  rejectChallenge(): void {
    const { controller, receivedChallenge: challenge } = this;
    if (!challenge || this.challengeAccepted) return;
    this.book({}, { challenge, status: challengeStatus.REJECTED });
    controller.alert('Challenge rejected');
    this.resetChallenge();
    this.forgetNotification(challenge);
    controller.navigation.go('back', smoothly);
  }

  /** After its race. The player's points come first. */
  finishChallenge(winner: WinnerCode, [points]: RacePoints[]): void {
    const { receivedChallenge: challenge } = this;
    if (challenge) {
      this.nameOpponent(challenge.user);
      this.forgetNotification(challenge);
    }
    this.computeChallengeResult(winner, points);
    // The next race is another one, whatever becomes of the message.
    this.resetChallenge();
  }

  computeChallengeResult(winner: WinnerCode, opponentRacePoints?: RacePoints): void {
    const { userData, dataProvider, badgesController, Renderer } = this.controller;
    const { player, enemy, tie } = this.raceConfig.race;
    const { receivedChallenge: challenge } = this;
    const { data } = userData;
    const bet = Math.max(0, Number(challenge?.bet) || 0);
    const gains: Record<WinnerCode, Gains> = {
      [player]: { points: WIN_BONUS, userCredits: bet },
      [enemy]: { userCredits: -bet },
      [tie]: {},
    };
    const { PLAYED: status } = challengeStatus;
    // A race against a recording without a challenge counts, too, without a bet.
    const isNew = this.book(
      gains[winner],
      challenge ? { challenge, status, winner, opponentRacePoints } : undefined,
    );
    if (!isNew) return;
    if (winner === player) {
      userData.changeUserWins(data.userWins + 1);
      const { cars } = dataProvider.getUserGameData().game;
      if (cars.some(({ id }) => id === Renderer.currentCar?.id)) badgesController.unlockBadge('modified');
    } else if (winner === enemy) {
      userData.changeUserLosses(data.userLosses + 1);
    }
    if (data.userWins + data.userLosses >= ACCOMPLISHED) badgesController.unlockBadge('accomplished');
  }

  resetChallenge(): void {
    this.receivedChallenge = null;
    this.challengeAccepted = false;
    this.challengeComplete = false;
  }

  /** The challenge waits for no answer any more. */
  forgetNotification(challenge: ChallengeRecord): void {
    const { notifications } = this.controller.userData;
    const at = notifications.findIndex(({ id }) => id === challengeNewsId(challenge));
    if (at !== -1) notifications.splice(at, 1);
  }

  /** Books a race, alone or not. The player's points come first. */
  updateRacePointsInfo([points]: RacePoints[]): void {
    if (!points) return;
    const { userData, dataProvider, badgesController } = this.controller;
    const { pointsEarned } = points;
    this.challenge.user.racePoints = points;
    userData.changePointsEarnedUser(pointsEarned);
    userData.changeCreditsEarned(pointsEarned);
    this.book({ points: pointsEarned, userCredits: pointsEarned });
    const rank = [undefined, 'intermediate', 'expert'][dataProvider.getUserRank()];
    if (rank) badgesController.unlockBadge(rank);
  }
}

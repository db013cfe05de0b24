import {
  completeGameRecord,
  extendGameRecord,
} from '@talvino/renderer/controllers/data-provider/game-record';
import { isRefusedForGood, type LedgerEntry, sumUp } from '@talvino/renderer/controllers/race/Ledger';
import { challengeStatus, type RequestCallbacks } from '@talvino/renderer/game/types';
import { GameChallenges, logFailure } from './GameChallenges';
import { GamedoniaUsers } from './GamedoniaUsers';
import { createProfile, type GamedoniaProfile, type Player } from './profile';

/** More than a user has. */
const PHONES = 10;
const OK = 200;

/** The status is 0 without an answer that can be read: what was asked may have been done or not. */
const ask = <T>(call: (callbacks: RequestCallbacks<T>) => void) =>
  new Promise<{ status: number; answer?: T }>((resolve) =>
    call({
      success: (answer) => resolve({ status: OK, answer }),
      error(status, response) {
        logFailure('Telling the backend what was booked')(status, response);
        resolve({ status: status === OK ? 0 : status });
      },
    }),
  );

/**
 * The player's profile at the race's backend. What the race brings or costs waits in the ledger until it is in there:
 * `updateUserProfile` takes it over, and a profile that is read meanwhile shows with the ledger's entries on top.
 */
export class GameProfile extends GameChallenges {
  readonly getMe = GamedoniaUsers.getMe;
  /** Ends when the backend has answered to all that was booked so far. */
  protected writing = Promise.resolve();

  isUsingFacebook(): boolean {
    const id = this.controller.userData.getFacebookId();
    return id !== null && id !== 'null';
  }

  /** After a login. Only the profile tells whose account the session has opened; `onOther` deals with another one. */
  getMyUserData(onOther: () => void = () => {}, isOther = (_profile: GamedoniaProfile) => false): void {
    const { race, userData } = this.controller;
    this.getMe({
      success: this.forThisUser(({ profile }) => {
        if (String(profile.userId) !== String(userData.data.userId) || isOther(profile)) {
          onOther();
          return;
        }
        this.getMyChallengesHistory({
          onSuccess: this.forThisUser((challenges) => {
            this.addResults(challenges);
            race.isLoggedToGamedonia = true;
            this.showProfile(profile);
            // What waits in the ledger may be a new name.
            if (!race.ledger.of(userData.data.userId).length) {
              if (profile.nameFirst) userData.changeUserNameFirst(profile.nameFirst);
              if (profile.nameLast) userData.changeUserNameLast(profile.nameLast);
            }
            this.checkNotifications();
          }),
          onError: () => console.log('The results of earlier challenges are missing.'),
        });
      }),
      error: logFailure('Reading the profile'),
    });
  }

  /**
   * Takes over what the ledger holds. One call after the other: what is booked meanwhile goes along or follows. With
   * `isLook` the profile is read in any case: the user may have played on another phone.
   */
  updateUserProfile(isLook = false): void {
    this.writing = this.writing.then(() => this.emptyLedger(isLook)).catch(console.error);
  }

  /** What fails stays in the ledger for the next time. */
  private async emptyLedger(isLook: boolean): Promise<void> {
    const { race, userData } = this.controller;
    const { ledger } = race;
    const { userId } = userData.data;
    const isHere = () => race.isLogged() && userData.data.userId === userId;

    for (const entry of ledger.of(userId)) if (isHere()) await this.tellChallenge(entry);
    if (!isHere() || !(isLook || ledger.of(userId).length)) return;

    // Another phone of the same user may have written it since.
    const { answer } = await ask(this.getMe);
    if (!answer || !isHere()) return;
    this.showProfile(answer.profile);

    const keys = ledger.of(userId).flatMap(({ key, update }) => (update ? [] : [key]));
    if (!keys.length) return;
    const { booked = {}, revision = 0 } = answer.profile;
    const { [ledger.phone]: _last, ...others } = booked;
    const next = {
      ...this.describe(userData.data, keys),
      booked: Object.fromEntries([...Object.entries(others).slice(1 - PHONES), [ledger.phone, keys]]),
      revision: revision + 1,
    };
    const { status } = await ask((callbacks) => GamedoniaUsers.update(next, callbacks));
    if (status === OK || isRefusedForGood(status)) ledger.remove(userId, keys);
  }

  /** What a challenge brings is only sure, and written, once the backend has taken its new state. */
  private async tellChallenge(entry: LedgerEntry): Promise<void> {
    const { update } = entry;
    if (!update) return;
    const { ledger } = this.controller.race;
    const { challenge, winner } = update;
    const showResult = this.forThisUser(() => this.addResults([challenge]));
    const { status } = await ask(({ success: onSuccess, error: onError }) =>
      this.updateStateChallenge({ ...update, key: entry.key, onSuccess, onError }),
    );
    if (status === OK) {
      ledger.change(entry, { update: undefined });
      // A list that was asked for before still has it open: that is no news.
      this.uniqueCheckPassed({ ...challenge, status: challengeStatus.PENDING });
      // The history that came with the login did not have it yet.
      if (winner !== undefined) showResult();
    } else if (isRefusedForGood(status)) {
      ledger.change(entry, { update: undefined, gains: {} });
    }
  }

  /** With what the ledger holds on top, but for what the profile has already. */
  private showProfile({ points, userCredits, gameData, booked }: GamedoniaProfile): void {
    const { dataProvider, race, userData } = this.controller;
    const { ledger } = race;
    const { userId } = userData.data;
    const record = completeGameRecord(gameData ?? dataProvider.getUserGameData());
    // The answer to a write was lost, or another phone has earned the same badge.
    ledger.remove(userId, [...(booked?.[ledger.phone] ?? []), ...record.game.badges.map(({ name }) => name)]);

    const entries = ledger.of(userId);
    for (const { gains } of entries) extendGameRecord(record, gains.game);
    userData.changeTotalPoints(points + sumUp(entries, 'points'));
    userData.changeUserCredits(Math.max(0, userCredits + sumUp(entries, 'userCredits')));
    dataProvider.setCustomGameData(record);
  }

  /** The profile as it shows, but of the ledger's entries only these: the others come on top of it later. */
  protected describe(user: Player, keys: string[] = []): GamedoniaProfile {
    const { dataProvider, race } = this.controller;
    const others = race.ledger.of(user.userId).filter(({ key }) => !keys.includes(key));
    const gameData = dataProvider.getUserGameData();
    const { game } = gameData;
    // A badge in the profile has brought its credits.
    const badges = game.badges.filter(({ name }) => !others.some(({ key }) => key === name));
    const profile = createProfile(user, this.isUsingFacebook(), { ...gameData, game: { ...game, badges } });
    return {
      ...profile,
      points: profile.points - sumUp(others, 'points'),
      userCredits: profile.userCredits - sumUp(others, 'userCredits'),
    };
  }
}

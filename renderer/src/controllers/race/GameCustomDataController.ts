import { time } from '@talvino/time';
import type { GameRecord } from '../data-provider/game-record';
import type { ViewsAndUI } from '../ViewsAndUI';

type Progress = GameRecord['game']['achievementProgress'];

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    gameCustomDataController: GameCustomDataController;
  }
}

const IN_A_ROW = 5;
const CARS = 5;
const EDITIONS = 3;
/** Wins in so many days break the record; the first ones are remembered. */
const WINS = 5;
const DAYS = 5;

const dayOf = (date: Date) => new Date(date.getFullYear(), date.getMonth(), date.getDate()).getTime();

/** Keeps count of what the player has achieved in races, and awards what that earns. */
export class GameCustomDataController {
  constructor(private readonly controller: ViewsAndUI) {}

  getGameData(): Progress {
    return this.controller.dataProvider.getUserGameData().game.achievementProgress;
  }

  updateData(): void {
    const { gamedoniaCtl, userData } = this.controller;
    gamedoniaCtl?.updateUserProfile(userData.data, ({ status }) => {
      if (status !== 'success') console.warn('The progress could not be stored yet:', status);
    });
  }

  checkConsecutiveChallengeWins(hasWon: boolean): void {
    this.countInARow('challengeWins', hasWon, 'collecting-the-checks');
  }

  /** Who leads at the half mile. */
  checkConsecutiveChallengeRaceWins(hasLed: boolean): void {
    this.countInARow('challengeRaceWins', hasLed, 'setting-pace');
  }

  private countInARow(key: 'challengeWins' | 'challengeRaceWins', hasWon: boolean, badge: string): void {
    const progress = this.getGameData();
    progress[key] = hasWon ? progress[key] + 1 : 0;
    if (progress[key] >= IN_A_ROW) this.award(badge);
    this.updateData();
  }

  /** Only cars that were saved have a number. */
  addCarCulture(id: number | string): void {
    const { carCulture } = this.getGameData();
    if (Number(id) > 0 && !carCulture.includes(id)) carCulture.push(id);
    if (carCulture.length >= CARS) this.award('car-culture');
    this.updateData();
  }

  checkModelCompletion(edition: string): void {
    const { modelCompletion } = this.getGameData();
    if (edition && !modelCompletion.includes(edition)) modelCompletion.push(edition);
    if (modelCompletion.length === EDITIONS) this.award('talvino-triple-crown');
    this.updateData();
  }

  /** After a challenge was won. */
  checkChallengeWinFrequency(): void {
    const progress = this.getGameData();
    const { challengeWinFrequency: dates } = progress;
    const now = new Date(time.now());
    if (dates.length < WINS - 1) {
      dates.push(now.toISOString());
      return;
    }
    const end = new Date(dates[0]!);
    end.setDate(end.getDate() + DAYS);
    if (dayOf(now) <= dayOf(end)) this.award('record-breaker');
    progress.challengeWinFrequency = [];
    this.updateData();
  }

  private award(badge: string): void {
    this.controller.badgesController.unlockBadge(badge);
  }
}

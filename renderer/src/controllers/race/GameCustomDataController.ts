/*
 * Keeps the counts behind five badges in the user's achievement progress. Each check changes the
 * record from `getGameData` in place, asks for the badge if the goal is reached, and then books
 * only the key that changed. The controller must already have `race` and `badgesController` when a
 * check is called.
 */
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

/**
 * Midnight in local time, so that two dates compare by day, whatever their hour.
 */
const dayOf = (date: Date) => new Date(date.getFullYear(), date.getMonth(), date.getDate()).getTime();

/** Keeps count of what the player has achieved in races, and awards what that earns. */
export class GameCustomDataController {
  constructor(private readonly controller: ViewsAndUI) {}

  getGameData(): Progress {
    return this.controller.dataProvider.getUserGameData().game.achievementProgress;
  }

  private updateData(key: keyof Progress): void {
    // Reads the progress again instead of taking a value, so the change must be made in the record
    // before this is called.
    this.controller.race.book({ game: { achievementProgress: { [key]: this.getGameData()[key] } } });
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
    // One loss starts the count again: after four wins and a loss, the next win counts as 1.
    progress[key] = hasWon ? progress[key] + 1 : 0;
    // From the fifth win on the badge is asked for each time; `BadgesController` turns it down
    // once the user has it.
    if (progress[key] >= IN_A_ROW) this.award(badge);
    this.updateData(key);
  }

  /** Only cars that were saved have a number. */
  addCarCulture(id: number | string): void {
    const { carCulture } = this.getGameData();
    // Text that is no number becomes NaN, which is not above 0, so it is left out.
    if (Number(id) > 0 && !carCulture.includes(id)) carCulture.push(id);
    if (carCulture.length >= CARS) this.award('car-culture');
    this.updateData('carCulture');
  }

  checkModelCompletion(edition: string): void {
    const { modelCompletion } = this.getGameData();
    if (edition && !modelCompletion.includes(edition)) modelCompletion.push(edition);
    if (modelCompletion.length === EDITIONS) this.award('talvino-triple-crown');
    this.updateData('modelCompletion');
  }

  /** After a challenge was won. */
  checkChallengeWinFrequency(): void {
    const progress = this.getGameData();
    const { challengeWinFrequency: dates } = progress;
    const now = new Date(time.now());
    // The first four wins are only remembered; the fifth is judged against the oldest and is not
    // stored itself.
    if (dates.length < WINS - 1) {
      dates.push(now.toISOString());
    } else {
      const end = new Date(dates[0]!);
      end.setDate(end.getDate() + DAYS);
      // If the first win was on a Monday, `end` is Saturday: a fifth win at any hour of that day
      // still earns the badge, one on Sunday does not.
      if (dayOf(now) <= dayOf(end)) this.award('record-breaker');
      // Cleared whether or not the badge was earned, so the next win opens a new series.
      progress.challengeWinFrequency = [];
    }
    this.updateData('challengeWinFrequency');
  }

  private award(badge: string): void {
    this.controller.badgesController.unlockBadge(badge);
  }
}

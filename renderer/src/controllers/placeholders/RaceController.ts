/*
 * Holds the state of races: the game's config, the chosen leaderboard and two challenge flags that
 * start as false. `init` must run before `pauseController` is read, because it puts that object on
 * the controller.
 */
import { config } from '../../game/config';
import type { ViewsAndUI } from '../ViewsAndUI';

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    race: RaceController;
    pauseController: { active: boolean };
  }
}

/** The player's races against others: challenges, bets and rewards. */
export class RaceController {
  readonly leaderboardsTypes = { GLOBAL: 0, FRIENDS: 1 } as const;
  readonly raceConfig = config;
  /**
   * Must stay below `leaderboardsTypes`: fields are set in the order in which they are written.
   */
  currentLeaderboard: 0 | 1 = this.leaderboardsTypes.GLOBAL;
  challengeAccepted = false;
  challengeComplete = false;

  constructor(private readonly controller: ViewsAndUI) {}

  init(): void {
    this.controller.pauseController = { active: false };
  }

  updateEnemyData(_challenge: object): void {}

  saveInappNotification(_notification: object): void {}
}

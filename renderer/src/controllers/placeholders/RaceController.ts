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
  readonly raceConfig = { race: { player: 0, enemy: 1, tie: 2 } } as const;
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

interface ChallengeSide {
  userId: number | string;
  nameFirst: string;
  nameLast: string;
  racePoints: { perfectLaunch: number; shifting: number; topSpeed: number };
}

/** A race against somebody's recorded one. */
export interface ChallengeRecord {
  user: ChallengeSide;
  opponent: ChallengeSide;
  winner?: number;
  bet?: number;
}

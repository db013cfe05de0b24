import type { OnSelectBuilder } from '@talvino/customizer/model/NotificationData';
import type { GamedoniaUser } from '@talvino/renderer/controllers/data-provider/game';
import type { ChallengeRecord } from '@talvino/renderer/controllers/placeholders/RaceController';
import type { ViewsAndUI } from '@talvino/renderer/controllers/ViewsAndUI';

export interface RankingRequest {
  limit: number;
  sort: string;
  excludeMe: boolean;
  searchTerm: string;
  sortOrder: string;
  callback: (players: GamedoniaUser[]) => void;
  onError: () => void;
}

export interface HistoryRequest {
  onSuccess: (challenges: ChallengeRecord[]) => void;
  onError: () => void;
}

declare module '@talvino/renderer/controllers/ViewsAndUI' {
  interface ViewsAndUI {
    /** Not before the start-up curtain has covered the screen. */
    gamedoniaCtl?: GamedoniaController;
  }
}

/** The race's backend: players, their ranks and challenges. */
export class GamedoniaController {
  constructor(_controller: ViewsAndUI) {}

  setNotificationOnSelectBuilder(_builder: OnSelectBuilder): void {}
  clearNotifications(): void {}
  /** Opens the challenge of a link, once the user is logged in. */
  checkEmailChallenge(): void {}
  updateUser(_fields: object): void {}

  getRanking({ callback }: RankingRequest): void {
    callback([]);
  }

  getMyChallengesHistory({ onSuccess }: HistoryRequest): void {
    onSuccess([]);
  }
}

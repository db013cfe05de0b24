/*
 * Answers the race's requests on the spot, without any network: lists come back empty, challenges
 * fail with NOT_CONNECTED, and the remaining calls either just finish or do nothing. Answers are
 * given before the method returns, so a caller must have its state ready before it asks.
 */
import type { OnSelectBuilder } from '@talvino/customizer/model/NotificationData';
import type { ViewsAndUI } from '@talvino/renderer/controllers/ViewsAndUI';
import type {
  ChallengeDraft,
  ChallengeRecord,
  ChallengeUpdate,
  EmailChallengeAnswer,
  GamedoniaClient,
  HistoryRequest,
  RankingRequest,
  RequestCallbacks,
} from '@talvino/renderer/game/types';

const NOT_CONNECTED = 'The game backend is not connected.';

/** The race's backend: players, their ranks and challenges. */
export class GamedoniaController implements GamedoniaClient {
  constructor(_controller: ViewsAndUI) {}

  setNotificationOnSelectBuilder(_builder: OnSelectBuilder): void {}
  clearNotifications(): void {}
  checkEmailChallenge(): void {}
  updateUser(_fields: object): void {}
  tryLoginGamedonia(): void {}

  logout(done?: () => void): void {
    done?.();
  }

  /**
   * Answers 0 and not 'success', so a caller can tell that the profile was not stored.
   */
  updateUserProfile(_user: object, done?: (answer: { status: 'success' | number }) => void): void {
    done?.({ status: 0 });
  }

  sendChallenge(_challenge: ChallengeDraft, { error }: RequestCallbacks<ChallengeRecord>): void {
    error(0, NOT_CONNECTED);
  }

  /**
   * Has no error callback, so the failure text travels as the status.
   */
  sendChallengeViaEmail({ callback }: { callback: (answer: EmailChallengeAnswer) => void }): void {
    callback({ status: NOT_CONNECTED });
  }

  updateStateChallenge({ onError }: ChallengeUpdate): void {
    onError?.(0, NOT_CONNECTED);
  }

  getRanking({ callback }: RankingRequest): void {
    callback([]);
  }

  getMyChallengesHistory({ onSuccess }: HistoryRequest): void {
    onSuccess([]);
  }
}

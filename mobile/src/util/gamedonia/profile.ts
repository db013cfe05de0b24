import type { UserState } from '@talvino/renderer/controllers/account/userDefaults';
import type { GameRecord, PartialGameRecord } from '@talvino/renderer/controllers/data-provider/game-record';

/** What the race's backend keeps of a player. */
export interface GamedoniaProfile {
  userId: number | string;
  nameFirst: string;
  nameLast: string;
  email: string;
  imageURL: string;
  points: number;
  userCredits: number;
  wins: number;
  losses: number;
  usesFacebook: boolean;
  gameData?: PartialGameRecord;
  /** By phone, the keys of those entries of its ledger that it wrote last. */
  booked?: Record<string, string[]>;
  /** Counts on with each write: the backend refuses that of a phone which has not read the last one. */
  revision?: number;
}

/** As much of the user's state as their profile is made of. */
export type Player = Pick<
  UserState,
  | 'userId'
  | 'userNameFirst'
  | 'userNameLast'
  | 'userEmailAddress'
  | 'userProfileImageUrl'
  | 'totalPoints'
  | 'userCredits'
  | 'userWins'
  | 'userLosses'
>;

export const createProfile = (
  player: Player,
  usesFacebook: boolean,
  gameData: GameRecord,
): GamedoniaProfile => ({
  userId: player.userId,
  nameFirst: player.userNameFirst,
  nameLast: player.userNameLast,
  email: player.userEmailAddress,
  imageURL: player.userProfileImageUrl,
  points: player.totalPoints,
  userCredits: player.userCredits,
  wins: player.userWins,
  losses: player.userLosses,
  usesFacebook,
  gameData,
});

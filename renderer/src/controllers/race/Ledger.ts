import { storage } from '@talvino/host/storage';
import type { ChallengeUpdate } from '../../game/types';
import { newKey } from '../../util/hashes';
import type { PartialGameRecord } from '../data-provider/game-record';

/** What was earned, or spent when the number is negative. */
export interface Gains {
  points?: number;
  userCredits?: number;
  game?: PartialGameRecord['game'];
}

export interface LedgerEntry {
  owner: number | string;
  /** The backend keeps it, too: so nothing counts twice, also when an answer was lost. */
  key: string;
  gains: Gains;
  /** What the backend must write down of a challenge before. If it refuses, nothing is gained. */
  update?: Pick<ChallengeUpdate, 'challenge' | 'status' | 'winner' | 'opponentRacePoints'>;
  /** It may not have happened: until the backend says so it counts for nothing. */
  isUncertain?: boolean;
}

const KEY = 'raceLedger';

/** The backend has understood, and its answer will stay the same. */
export const isRefusedForGood = (status: number) => [400, 403, 404, 409, 410, 413].includes(status);

export const sumUp = (entries: LedgerEntry[], key: 'points' | 'userCredits') =>
  entries.reduce((sum, { gains }) => sum + (gains[key] ?? 0), 0);

/**
 * What the users of this phone have booked, and the race's backend has not taken yet. `RaceController.book` enters it;
 * `updateUserProfile` of the backend's client brings it there, and takes it out.
 */
export class Ledger {
  /** Tells this phone's entries from those of others that the same user has. */
  readonly phone: string;
  private entries: LedgerEntry[];

  constructor() {
    const { phone, entries } = read();
    this.phone = phone ?? newKey();
    this.entries = Array.isArray(entries) ? entries : [];
  }

  of(owner: LedgerEntry['owner'], isUncertain = false): LedgerEntry[] {
    return this.entries.filter(
      (entry) => entry.owner === owner && Boolean(entry.isUncertain) === isUncertain,
    );
  }

  add(entry: LedgerEntry): void {
    // As it is now: the game's record goes on changing.
    this.entries.push(structuredClone(entry));
    this.store();
  }

  change(entry: LedgerEntry, changes: Partial<LedgerEntry>): void {
    Object.assign(entry, changes);
    this.store();
  }

  remove(owner: LedgerEntry['owner'], keys: string[]): void {
    this.entries = this.entries.filter((entry) => entry.owner !== owner || !keys.includes(entry.key));
    this.store();
  }

  private store(): void {
    const { phone, entries } = this;
    storage.setItem(KEY, JSON.stringify({ phone, entries }));
  }
}

function read(): { phone?: string; entries?: LedgerEntry[] } {
  try {
    return JSON.parse(storage.getItem(KEY) ?? '{}') ?? {};
  } catch {
    return {};
  }
}

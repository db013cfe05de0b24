import { storage } from '@talvino/host/storage';
import type { ChallengeUpdate } from '../../game/types';
import type { PartialGameRecord } from '../data-provider/game-record';

/** What was earned, or spent when the number is negative. */
export interface Gains {
  points?: number;
  userCredits?: number;
  game?: PartialGameRecord['game'];
}

export interface LedgerEntry {
  owner: number | string;
  /** The profile keeps it, too: so nothing counts twice, also when the answer to a write was lost. */
  key: string;
  gains: Gains;
  /** What the backend must write down of a challenge before. If it refuses, nothing is gained. */
  update?: Pick<ChallengeUpdate, 'challenge' | 'status' | 'winner' | 'opponentRacePoints'>;
  /** Nobody knows yet whether it has happened: until then it counts for nothing. */
  isUncertain?: boolean;
}

const KEY = 'raceLedger';

/** The backend has understood, and its answer will stay the same. */
export const isRefusedForGood = (status: number) => [400, 403, 404, 409, 410, 413].includes(status);

export const sumUp = (entries: LedgerEntry[], key: 'points' | 'userCredits') =>
  entries.reduce((sum, { gains }) => sum + (gains[key] ?? 0), 0);

/** What was booked on this phone, by whichever user, and the race's backend has not taken yet. */
export class Ledger {
  private entries = read();

  /** All that counts. */
  of(owner: LedgerEntry['owner']): LedgerEntry[] {
    return this.entries.filter((entry) => entry.owner === owner && !entry.isUncertain);
  }

  find(owner: LedgerEntry['owner'], key: string): LedgerEntry | undefined {
    return this.entries.find((entry) => entry.owner === owner && entry.key === key);
  }

  /** False when it is there already. */
  add(entry: LedgerEntry): boolean {
    if (this.find(entry.owner, entry.key)) return false;
    // As it is now: the game's record goes on changing.
    this.entries.push(structuredClone(entry));
    this.store();
    return true;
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
    storage.setItem(KEY, JSON.stringify(this.entries));
  }
}

function read(): LedgerEntry[] {
  try {
    const entries: unknown = JSON.parse(storage.getItem(KEY) ?? '[]');
    return Array.isArray(entries) ? entries : [];
  } catch {
    return [];
  }
}

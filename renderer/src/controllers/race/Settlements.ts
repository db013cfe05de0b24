import { storage } from '@talvino/host/storage';
import type { WinnerCode } from '../../game/config';
import {
  type ChallengeRecord,
  challengeStatus,
  type GamedoniaClient,
  type RacePoints,
} from '../../game/types';

interface Settlement {
  challenge: ChallengeRecord;
  winner: WinnerCode;
  opponentRacePoints: RacePoints;
}

interface Ledger {
  /** Ids of challenges whose credits and points were counted. */
  booked: string[];
  /** What the backend has not taken yet. */
  unsent: Settlement[];
}

const KEY = 'challengeSettlements';
/** Old ones can be forgotten: the backend no longer offers them. */
const REMEMBERED = 200;
/** The backend has understood, and its answer will stay the same. */
const isRefusedForGood = (status: number) => [400, 404, 409, 410].includes(status);

/**
 * Counts each challenge once, however often its race ends, and tells the backend until it has heard: neither a lost
 * connection nor a closed app may leave a bet open.
 */
export class Settlements {
  private readonly ledger: Ledger = readLedger();

  /** False when the challenge was counted before. */
  book(settlement: Settlement): boolean {
    const { booked, unsent } = this.ledger;
    const id = settlement.challenge._id ?? '';
    if (booked.includes(id)) return false;
    booked.push(id);
    booked.splice(0, booked.length - REMEMBERED);
    unsent.push(settlement);
    this.store();
    return true;
  }

  /** Only the user who raced can close a challenge. */
  send(client: GamedoniaClient | undefined, userId: number | string): void {
    for (const settlement of this.ledger.unsent) {
      const { challenge, winner, opponentRacePoints } = settlement;
      if (String(challenge.opponent.userId) !== String(userId)) continue;
      client?.updateStateChallenge({
        challenge,
        status: challengeStatus.PLAYED,
        winner,
        opponentRacePoints,
        onSuccess: () => this.forget(settlement),
        onError: (status, response) => {
          console.warn('The result of a challenge was not taken:', status, response);
          if (isRefusedForGood(status)) this.forget(settlement);
        },
      });
    }
  }

  private forget(settlement: Settlement): void {
    const { ledger } = this;
    ledger.unsent = ledger.unsent.filter((other) => other !== settlement);
    this.store();
  }

  private store(): void {
    storage.setItem(KEY, JSON.stringify(this.ledger));
  }
}

function readLedger(): Ledger {
  try {
    const { booked, unsent } = JSON.parse(storage.getItem(KEY) ?? '') as Ledger;
    if (Array.isArray(booked) && Array.isArray(unsent)) return { booked, unsent };
  } catch {
    // Nothing was counted yet, or somebody else has written there.
  }
  return { booked: [], unsent: [] };
}

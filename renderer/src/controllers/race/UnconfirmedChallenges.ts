import { time } from '@talvino/time';
import type { ChallengeDraft, ChallengeRecord } from '../../game/types';
import type { UserData } from '../account/UserData';
import { type Gains, type Ledger, type LedgerEntry, sumUp } from './Ledger';

const keyOf = (date: ChallengeRecord['date']) => `sent ${date}`;

/**
 * Challenges that the user has sent, and of which no answer says whether they have arrived. The ledger keeps their bets,
 * which are due only when the backend turns out to have the challenge.
 */
export class UnconfirmedChallenges {
  /** What the user may try to send again. */
  private last?: { look: string; key: string };

  constructor(
    private readonly ledger: Ledger,
    private readonly userData: UserData,
  ) {}

  /** Credits that must not be spent meanwhile, nor bet on another challenge. */
  getBets(): number {
    return -sumUp(this.getEntries(), 'userCredits');
  }

  /** Whether this was sent before, and its answer was lost. */
  isRepeated(challenge: ChallengeDraft): boolean {
    return this.describe(challenge) === this.last?.look;
  }

  /** Before each sending. The backend knows a challenge by its date: one that is repeated keeps it, and is the same. */
  add(challenge: ChallengeDraft): void {
    if (this.isRepeated(challenge)) return;
    challenge.date = new Date(time.now()).toISOString();
    const key = keyOf(challenge.date);
    this.last = { look: this.describe(challenge), key };
    const { userId: owner } = this.userData.data;
    this.ledger.add({ owner, key, gains: { userCredits: -challenge.bet }, isUncertain: true });
  }

  /** The user knows that it has arrived: what they send now is another one. */
  forgetLast(): void {
    this.last = undefined;
  }

  /** The backend has the challenge. Returns what it costs, once. */
  confirm(date: ChallengeRecord['date']): Gains | undefined {
    const entry = this.getEntries().find(({ key }) => key === keyOf(date));
    if (entry) this.ledger.change(entry, { isUncertain: undefined });
    return entry?.gains;
  }

  /** The backend has refused the challenge. */
  refuse(date: ChallengeRecord['date']): void {
    this.remove([keyOf(date)]);
  }

  /** Before the backend is asked for its list. Call the result when all that is there was confirmed. */
  check(): () => void {
    const keys = this.getEntries().map(({ key }) => key);
    return () => this.remove(keys);
  }

  private remove(keys: string[]): void {
    const lost = this.getEntries().flatMap(({ key }) => (keys.includes(key) ? [key] : []));
    this.ledger.remove(this.userData.data.userId, lost);
    if (this.last && lost.includes(this.last.key)) this.forgetLast();
  }

  private getEntries(): LedgerEntry[] {
    return this.ledger.of(this.userData.data.userId, true);
  }

  private describe({ opponent, bet, race }: ChallengeDraft): string {
    return [this.userData.data.userId, opponent.userId, bet, race].join();
  }
}

import { createHmac } from 'node:crypto';
import { keepKey, type Store } from './database';
import { newSecret } from './secrets';
import type { UserRow } from './users';

const LENGTH = 16;

/** What opens the users' accounts at the race's backend. Each has their own, and only the servers can tell it. */
export class GamePasswords {
  private readonly key: string;

  constructor(store: Store) {
    this.key = keepKey(store, 'game-passwords', newSecret);
  }

  /** An address can change hands: its next owner has another one. */
  of({ id, email }: UserRow): string {
    const account = `${id} ${email.toLowerCase()}`;
    return createHmac('sha256', this.key).update(account).digest('base64url').slice(0, LENGTH);
  }
}

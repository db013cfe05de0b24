/*
 * Keeps the network's logins in the database. logIn hands the visitor a secret token in a cookie
 * and stores only its fingerprint, so each later lookup must take the fingerprint of the token
 * first. findVisitor goes the way back, from cookie to token to member.
 */
import type { IncomingMessage, ServerResponse } from 'node:http';
import type { Store } from '../app-server/database';
import { fingerprint, newSecret } from '../app-server/secrets';
import { readCookie, setHiddenCookie } from '../http/cookies';
import { type Person, people } from '../people/people';

export type Member = Person & { socialId: string };

const COOKIE = 'vennar_session';
/**
 * 60 days, or 5,184,000 seconds. The cookie takes seconds, the table milliseconds.
 */
const LIFETIME_SECONDS = 60 * 24 * 60 * 60;

export const members = people.filter((person): person is Member => person.socialId !== undefined);

/** Knows who is logged in to the network, and vouches for them. */
export class SocialNetwork {
  constructor(private readonly store: Store) {
    // Clears out old rows once, at the start. Tokens that expire later stay in the table, but
    // findOwner's query passes over them.
    store.prepare('DELETE FROM social_tokens WHERE expires < ?').run(Date.now());
  }

  /** Whose token this is; others may ask before they trust it. */
  findOwner(token: string | undefined): Member | undefined {
    if (!token) return undefined;
    const row = this.store
      .prepare<[string, number], { social_id: string }>(
        'SELECT social_id FROM social_tokens WHERE token = ? AND expires >= ?',
      )
      .get(fingerprint(token), Date.now());
    // Also undefined if the row names someone who is not among the members.
    return row && members.find(({ socialId }) => socialId === row.social_id);
  }

  /** The network's own pages know their visitor by a cookie that holds the token. */
  readToken(incoming: IncomingMessage): string | undefined {
    return readCookie(incoming, COOKIE);
  }

  findVisitor(incoming: IncomingMessage): Member | undefined {
    return this.findOwner(this.readToken(incoming));
  }

  logIn(response: ServerResponse, { socialId }: Member): void {
    const token = newSecret();
    this.store
      .prepare('INSERT INTO social_tokens (token, social_id, expires) VALUES (?, ?, ?)')
      .run(fingerprint(token), socialId, Date.now() + LIFETIME_SECONDS * 1000);
    setHiddenCookie(response, COOKIE, token, LIFETIME_SECONDS);
  }

  /**
   * The cookie stays with the browser; the login ends because its row is gone. The member's other
   * logins have rows of their own and go on.
   */
  logOut(incoming: IncomingMessage): void {
    this.store
      .prepare('DELETE FROM social_tokens WHERE token = ?')
      .run(fingerprint(this.readToken(incoming) ?? ''));
  }
}

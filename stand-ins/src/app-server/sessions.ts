/*
 * Ties a browser to a row in the store through a cookie. The cookie holds a secret and the row
 * only its fingerprint, so each lookup hashes what the browser sent. A session starts without a
 * user; logging in replaces the row and the cookie but carries the token over. Requests that need
 * the token go through the stricter lookup, which builds on the plain one.
 */
import type { IncomingMessage, ServerResponse } from 'node:http';
import { readCookie, setHiddenCookie } from '../http/cookies';
import { HttpError } from '../http/HttpError';
import type { Store } from './database';
import { fingerprint, isSameText, newSecret } from './secrets';

const COOKIE = 'talvino_session';
/**
 * In seconds for the cookie; the store counts in milliseconds, hence the factor of 1000 below.
 */
const LIFETIME_SECONDS = 180 * 24 * 60 * 60;

export interface Session {
  secret: string;
  token: string;
  user_id: number | null;
}

/** Who is asking. The cookie alone says so; what changes data must show the session's token as well. */
export class Sessions {
  /**
   * Clears out lapsed sessions and password requests at the start. Those that lapse later stay
   * until the next start, so lookups check the time themselves.
   */
  constructor(private readonly store: Store) {
    for (const table of ['sessions', 'password_resets']) {
      store.prepare(`DELETE FROM ${table} WHERE expires < ?`).run(Date.now());
    }
  }

  find(incoming: IncomingMessage): Session | undefined {
    const secret = readCookie(incoming, COOKIE);
    if (!secret) return undefined;
    return this.store
      .prepare<[string, number], Session>('SELECT * FROM sessions WHERE secret = ? AND expires >= ?')
      .get(fingerprint(secret), Date.now());
  }

  /** The session of a request that carries its token. */
  requireToken(incoming: IncomingMessage): Session {
    const session = this.find(incoming);
    const token = incoming.headers['x-csrftoken'];
    if (!session || typeof token !== 'string' || !isSameText(token, session.token)) {
      throw new HttpError(403, 'The session token is missing or wrong.');
    }
    return session;
  }

  /** The user behind such a request. */
  requireUser(incoming: IncomingMessage): number {
    return requireLogin(this.requireToken(incoming));
  }

  open(response: ServerResponse): Session {
    return this.write(response, newSecret(), null);
  }

  /** A login gets a new cookie, so that one known before it opens nothing; the token stays. */
  logIn(response: ServerResponse, session: Session, userId: number): void {
    // Removes the old row first; the old cookie then finds nothing.
    this.close(session);
    this.write(response, session.token, userId);
  }

  close(session: Session): void {
    // The session's secret is already the fingerprint, so it must not be hashed again.
    this.store.prepare('DELETE FROM sessions WHERE secret = ?').run(session.secret);
  }

  closeAllOf(userId: number): void {
    this.store.prepare('DELETE FROM sessions WHERE user_id = ?').run(userId);
  }

  private write(response: ServerResponse, token: string, userId: number | null): Session {
    const cookie = newSecret();
    const session = { secret: fingerprint(cookie), token, user_id: userId };
    this.store
      .prepare('INSERT INTO sessions (secret, token, user_id, expires) VALUES (?, ?, ?, ?)')
      .run(session.secret, token, userId, Date.now() + LIFETIME_SECONDS * 1000);
    setHiddenCookie(response, COOKIE, cookie, LIFETIME_SECONDS);
    return session;
  }
}

/**
 * An open session without a user gets the same 401 as no session at all.
 */
export function requireLogin(session: Session | undefined): number {
  if (!session?.user_id) throw new HttpError(401, 'Please log in first.');
  return session.user_id;
}

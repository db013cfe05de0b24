/*
 * Opens game accounts, starts and ends sessions, and reads and writes profiles. The state is in
 * two tables of the app's store: game_sessions, found by a token's fingerprint, and game_profiles,
 * with one JSON text for each user. An account exists once its profile row does. logIn gives out a
 * token, and requireSession turns it back into a user id; get and writeProfile take such an id and
 * check no session themselves.
 */
import { deployment } from '@talvino/deployment/services';
import { codes } from '@talvino/mobile/util/gamedonia/codes';
import type { AppServer } from '../app-server/AppServer';
import { fingerprint, isSameText, newSecret } from '../app-server/secrets';
import type { UserRow } from '../app-server/users';
import { type Fields, isRecord } from '../http/body';
import { HttpError } from '../http/HttpError';

/**
 * 180 days in milliseconds, counted from the log-in; using a session does not prolong it.
 */
const LIFETIME = 180 * 24 * 60 * 60 * 1000;
/**
 * "fb_123@host" gives the id "123" and the domain "host".
 */
const SOCIAL_ADDRESS = /^fb_([^@]+)@(.+)$/;

/**
 * Accounts of the app's users, with their profiles. Whose an address is, and with which password, the app server
 * knows: so players play in their own name only, and keep their account under a new address.
 */
export class Players {
  constructor(private readonly app: AppServer) {
    // Clears the table at construction only. Sessions that run out later are kept out by the date
    // in requireSession's query.
    app.store.prepare('DELETE FROM game_sessions WHERE expires < ?').run(Date.now());
  }

  /**
   * The password is checked first, so that somebody without it does not learn whether the account
   * exists. A missing profile becomes an empty one, which writeProfile refuses because it names no
   * user.
   */
  create({ credentials, profile }: Fields): void {
    const { email, password } = isRecord(credentials) ? credentials : {};
    const userId = this.identify(String(email), String(password));
    if (this.find(userId))
      throw new HttpError(409, 'There is such an account already.', codes.ACCOUNT_EXISTS);
    this.writeProfile(userId, isRecord(profile) ? profile : {});
  }

  /** Takes "email|address|password" or "session_token|token". */
  logIn(loginToken: string): { session_token: string } {
    // A password may contain "|" itself, so the rest is gathered here and joined again below:
    // "email|a|b|c" is the address "a" with the password "b|c".
    const [kind, name = '', ...password] = loginToken.split('|');
    if (kind === 'session_token') {
      // Throws if the session is over; otherwise the same token goes back, and no new row is made.
      this.requireSession(name);
      return { session_token: name };
    }
    if (kind !== 'email') throw new HttpError(400, 'There is no such way to log in.');
    const userId = this.identify(name, password.join('|'));
    if (!this.find(userId)) throw new HttpError(404, 'There is no such account.', codes.NO_SUCH_ACCOUNT);
    // The table gets the token's fingerprint, so every later lookup has to fingerprint the token
    // too.
    const token = newSecret();
    this.app.store
      .prepare('INSERT INTO game_sessions (secret, user_id, expires) VALUES (?, ?, ?)')
      .run(fingerprint(token), userId, Date.now() + LIFETIME);
    return { session_token: token };
  }

  /** A session that is over already needs no more. */
  logOut(token: unknown): void {
    this.app.store.prepare('DELETE FROM game_sessions WHERE secret = ?').run(fingerprint(String(token)));
  }

  requireSession(token: string): number {
    const session = this.app.store
      .prepare<[string, number], { user_id: number }>(
        'SELECT user_id FROM game_sessions WHERE secret = ? AND expires >= ?',
      )
      .get(fingerprint(token), Date.now());
    if (!session) throw new HttpError(401, 'The session is over.', codes.SESSION_REFUSED);
    return session.user_id;
  }

  get(userId: number): { profile: Fields } {
    // Needs a user who has a profile. Sessions fulfil this: logIn makes them for such users only,
    // and nothing here deletes a profile.
    return this.find(userId)!;
  }

  /** Strangers see how everybody plays, not how to reach them. */
  list(isStranger: boolean): { profile: Fields }[] {
    const rows = this.app.store.prepare<[], { profile: string }>('SELECT profile FROM game_profiles').all();
    return rows.map(({ profile }) => {
      // The address is taken out by name. Another field that strangers must not see would have to
      // be taken out here as well.
      const { email, ...open } = JSON.parse(profile) as Fields;
      return { profile: isStranger ? open : { ...open, email } };
    });
  }

  writeProfile(userId: number, profile: Fields): void {
    // Others challenge whom the profile names.
    if (String(profile.userId) !== String(userId)) {
      throw new HttpError(403, "This is somebody else's profile.");
    }
    const { revision } = profile;
    // The new revision must be exactly one above the kept one, and a missing one counts as 0. If
    // two phones read 4 and both send 5, the first is written, and the second is refused since 6
    // is due. A profile without a revision skips this check.
    if (revision !== undefined && revision !== Number(this.find(userId)?.profile.revision ?? 0) + 1) {
      throw new HttpError(412, 'Another phone of the player has written meanwhile.');
    }
    // Replaces the whole profile; fields left out of the new one are gone.
    this.app.store
      .prepare(
        `INSERT INTO game_profiles (user_id, profile) VALUES (?, ?)
         ON CONFLICT (user_id) DO UPDATE SET profile = excluded.profile`,
      )
      .run(userId, JSON.stringify(profile));
  }

  private find(userId: number): { profile: Fields } | undefined {
    const row = this.app.store
      .prepare<[number], { profile: string }>('SELECT profile FROM game_profiles WHERE user_id = ?')
      .get(userId);
    return row && { profile: JSON.parse(row.profile) };
  }

  private identify(address: string, password: string): number {
    const user = this.findUser(address);
    // An unknown address and a wrong password get the same answer, so it does not tell which
    // addresses are known.
    if (!user || !isSameText(password, this.app.gamePasswords.of(user))) {
      throw new HttpError(403, 'The address or the password is wrong.');
    }
    return user.id;
  }

  /** Users of the social network play under an address made of their id there. */
  private findUser(address: string): UserRow | undefined {
    const [, socialId, domain] = SOCIAL_ADDRESS.exec(address) ?? [];
    // Under another domain, an address that starts with "fb_" is looked up like any ordinary one.
    return socialId && domain === deployment.gameBackend.socialMailDomain
      ? this.app.users.findBySocialId(socialId)
      : this.app.users.findByEmail(address);
  }
}

import { HttpError } from '../http/HttpError';
import type { Store } from './database';
import { hashPassword, isPassword } from './secrets';

export interface UserRow {
  id: number;
  email: string;
  password: string;
  first_name: string;
  last_name: string;
  profile_image: string;
  game_custom_data: string;
}

export interface NewUser {
  email: string;
  passwordHash: string;
  firstName: string;
  lastName: string;
}

/** What other users may know of one. */
export function publicUser({ id, first_name, last_name, profile_image }: UserRow) {
  return { id, resource_uri: `/api/v1/user/${id}/`, first_name, last_name, profile_image };
}

/** What only the user may know. */
export function ownUser(user: UserRow) {
  return { ...publicUser(user), email: user.email, game_custom_data: user.game_custom_data };
}

export class Users {
  /** Compared with when no user has the e-mail address, so that the answer takes as long. */
  private readonly nobodysHash = hashPassword('');

  constructor(private readonly store: Store) {}

  get(id: number): UserRow {
    const user = this.store.prepare<[number], UserRow>('SELECT * FROM users WHERE id = ?').get(id);
    if (!user) throw new HttpError(404, 'There is no such user.');
    return user;
  }

  findByEmail(email: string): UserRow | undefined {
    return this.store.prepare<[string], UserRow>('SELECT * FROM users WHERE email = ?').get(email);
  }

  findBySocialId(id: string): UserRow | undefined {
    return this.store
      .prepare<[string], UserRow>(
        'SELECT users.* FROM users JOIN social_accounts ON user_id = users.id WHERE social_accounts.id = ?',
      )
      .get(id);
  }

  addSocialId(userId: number, id: string): void {
    this.store.prepare('INSERT INTO social_accounts (id, user_id) VALUES (?, ?)').run(id, userId);
  }

  async findByLogin(email: string, password: string): Promise<UserRow | undefined> {
    const user = this.findByEmail(email);
    const matches = await isPassword(password, user?.password ?? (await this.nobodysHash));
    return matches ? user : undefined;
  }

  /** Answers nothing when the e-mail address is taken; who was only invited so far becomes a user. */
  add({ email, passwordHash, firstName, lastName }: NewUser): UserRow | undefined {
    return this.store
      .prepare<string[], UserRow>(
        `INSERT INTO users (email, password, first_name, last_name) VALUES (?, ?, ?, ?)
         ON CONFLICT (email) DO UPDATE SET password = excluded.password, first_name = excluded.first_name,
         last_name = excluded.last_name WHERE users.password = '' RETURNING *`,
      )
      .get(email, passwordHash, firstName, lastName);
  }

  /** A player who can be challenged before signing up. Without a password there is no login as them. */
  invite(email: string): UserRow {
    const [firstName = ''] = email.split('@');
    return this.add({ email, passwordHash: '', firstName, lastName: '' })!;
  }

  change(id: number, values: Partial<Omit<UserRow, 'id'>>): void {
    const keys = Object.keys(values);
    this.store
      .prepare(`UPDATE users SET ${keys.map((key) => `${key} = @${key}`).join(', ')} WHERE id = @id`)
      .run({ ...values, id });
  }
}

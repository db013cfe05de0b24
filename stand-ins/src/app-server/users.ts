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

/** What anybody may know of a user. */
export function publicUser({ id, first_name, last_name, profile_image }: UserRow) {
  return { id, resource_uri: `/api/v1/user/${id}/`, first_name, last_name, profile_image };
}

/** What only the user may know. */
export function ownUser(user: UserRow) {
  return { ...publicUser(user), email: user.email, game_custom_data: user.game_custom_data };
}

export class Users {
  /** Compared with when nobody has the e-mail address, so that the answer takes as long. */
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

  async findByLogin(email: string, password: string): Promise<UserRow | undefined> {
    const user = this.findByEmail(email);
    const matches = await isPassword(password, user?.password ?? (await this.nobodysHash));
    return matches ? user : undefined;
  }

  /** Answers nothing when the e-mail address is taken. */
  add({ email, passwordHash, firstName, lastName }: NewUser): UserRow | undefined {
    const { changes, lastInsertRowid } = this.store
      .prepare('INSERT OR IGNORE INTO users (email, password, first_name, last_name) VALUES (?, ?, ?, ?)')
      .run(email, passwordHash, firstName, lastName);
    return changes ? this.get(Number(lastInsertRowid)) : undefined;
  }

  change(id: number, values: Partial<Omit<UserRow, 'id'>>): void {
    const keys = Object.keys(values);
    this.store
      .prepare(`UPDATE users SET ${keys.map((key) => `${key} = @${key}`).join(', ')} WHERE id = @id`)
      .run({ ...values, id });
  }
}

/*
 * Opens the SQLite database that the servers share and creates its tables where they do not exist
 * yet. The folder is made first, then the connection is set up, and only then does the schema run.
 * Secrets that have to outlast a restart are kept in one of these tables and handed out by
 * keepKey.
 */
import { mkdirSync } from 'node:fs';
import { join } from 'node:path';
import Database from 'better-sqlite3';

export type Store = Database.Database;

/**
 * Runs at every opening, so each statement has to tolerate what is already there. A column added
 * to a table here does not reach databases that have that table: they need a separate ALTER TABLE.
 * Addresses are unique regardless of ASCII case. Deleting a car takes its car_keys along, after
 * which the same key can make a new car.
 */
const SCHEMA = `
  CREATE TABLE IF NOT EXISTS users (
    id INTEGER PRIMARY KEY AUTOINCREMENT,
    email TEXT NOT NULL UNIQUE COLLATE NOCASE,
    password TEXT NOT NULL,
    first_name TEXT NOT NULL,
    last_name TEXT NOT NULL,
    profile_image TEXT NOT NULL DEFAULT '',
    game_custom_data TEXT NOT NULL DEFAULT ''
  );
  CREATE TABLE IF NOT EXISTS sessions (
    secret TEXT PRIMARY KEY,
    token TEXT NOT NULL,
    user_id INTEGER REFERENCES users(id),
    expires INTEGER NOT NULL
  );
  CREATE TABLE IF NOT EXISTS password_resets (
    secret TEXT PRIMARY KEY,
    user_id INTEGER NOT NULL REFERENCES users(id),
    expires INTEGER NOT NULL
  );
  CREATE TABLE IF NOT EXISTS social_tokens (
    token TEXT PRIMARY KEY,
    social_id TEXT NOT NULL,
    expires INTEGER NOT NULL
  );
  CREATE TABLE IF NOT EXISTS cars (
    id INTEGER PRIMARY KEY AUTOINCREMENT,
    user_id INTEGER NOT NULL REFERENCES users(id),
    name TEXT NOT NULL,
    model TEXT NOT NULL,
    parts TEXT NOT NULL,
    public INTEGER NOT NULL,
    copyable INTEGER NOT NULL,
    shares INTEGER NOT NULL DEFAULT 0,
    copied INTEGER NOT NULL DEFAULT 0,
    image_id INTEGER,
    capture_image_id INTEGER,
    date_added INTEGER NOT NULL
  );
  CREATE INDEX IF NOT EXISTS cars_of_user ON cars(user_id);
  CREATE TABLE IF NOT EXISTS car_keys (
    user_id INTEGER NOT NULL REFERENCES users(id),
    key TEXT NOT NULL,
    car_id INTEGER NOT NULL REFERENCES cars(id) ON DELETE CASCADE,
    PRIMARY KEY (user_id, key)
  );
  CREATE TABLE IF NOT EXISTS notifications (
    id INTEGER PRIMARY KEY AUTOINCREMENT,
    user_id INTEGER NOT NULL REFERENCES users(id),
    type TEXT NOT NULL,
    message_data TEXT NOT NULL,
    read INTEGER NOT NULL DEFAULT 0
  );
  CREATE INDEX IF NOT EXISTS notifications_of_user ON notifications(user_id);
  CREATE TABLE IF NOT EXISTS pictures (
    path TEXT PRIMARY KEY,
    type TEXT NOT NULL,
    bytes BLOB,
    asset TEXT
  );
  CREATE TABLE IF NOT EXISTS keys (
    name TEXT PRIMARY KEY,
    value TEXT NOT NULL
  );
  CREATE TABLE IF NOT EXISTS social_accounts (
    id TEXT PRIMARY KEY,
    user_id INTEGER NOT NULL REFERENCES users(id)
  );
  CREATE TABLE IF NOT EXISTS game_profiles (
    user_id INTEGER PRIMARY KEY REFERENCES users(id),
    profile TEXT NOT NULL
  );
  CREATE TABLE IF NOT EXISTS game_sessions (
    secret TEXT PRIMARY KEY,
    user_id INTEGER NOT NULL REFERENCES game_profiles(user_id),
    expires INTEGER NOT NULL
  );
  CREATE TABLE IF NOT EXISTS game_challenges (
    id TEXT PRIMARY KEY,
    user_id INTEGER NOT NULL REFERENCES users(id),
    opponent_id INTEGER NOT NULL REFERENCES users(id),
    status INTEGER NOT NULL,
    sent INTEGER NOT NULL,
    record TEXT NOT NULL
  );
  CREATE INDEX IF NOT EXISTS challenges_of_user ON game_challenges(user_id);
  CREATE INDEX IF NOT EXISTS challenges_of_opponent ON game_challenges(opponent_id);
`;

/** Opens the store; whatever a request changes is either whole in it or not at all. */
export function openStore(folder: string): Store {
  mkdirSync(folder, { recursive: true });
  const store = new Database(join(folder, 'app.sqlite'));
  store.pragma('journal_mode = WAL');
  // SQLite holds this setting for the connection and not in the file, so it is set at each
  // opening. The references and the cascade from cars to car_keys depend on it.
  store.pragma('foreign_keys = ON');
  store.exec(SCHEMA);
  return store;
}

/** A secret of the servers: made when it is first asked for, and kept. */
export function keepKey(store: Store, name: string, make: () => string): string {
  // A new value is made on every call, but the insert is ignored if the name exists. The answer
  // must therefore be the value read back, not the one just made. Replacing a stored key would
  // change what is derived from it, such as the game passwords.
  store.prepare('INSERT OR IGNORE INTO keys (name, value) VALUES (?, ?)').run(name, make());
  return store.prepare<[string], { value: string }>('SELECT value FROM keys WHERE name = ?').get(name)!.value;
}

import { randomBytes, randomUUID } from 'node:crypto';
import { keepKey, type Store } from '../app-server/database';

/** What the app shows and signs its calls with. */
export interface GameKeys {
  /** Signs requests. It counts as the text that it is written as. */
  gameSecret: string;
  /** The app is known by one of these. */
  devNormal: string;
  prodNormal: string;
}

export const keepGameKeys = (store: Store): GameKeys => ({
  gameSecret: keepKey(store, 'game-secret', () => randomBytes(16).toString('hex')),
  devNormal: keepKey(store, 'game-app-development', randomUUID),
  prodNormal: keepKey(store, 'game-app-production', randomUUID),
});

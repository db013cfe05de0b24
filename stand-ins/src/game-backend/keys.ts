/*
 * Hands `keepKey` a name and a random generator for each of three values: a secret of 32 hex
 * digits and two UUIDs.
 */
import { randomBytes, randomUUID } from 'node:crypto';
import type { GameKeys } from '@talvino/mobile/util/gamedonia/GamedoniaRequest';
import { keepKey, type Store } from '../app-server/database';

export const keepGameKeys = (store: Store): GameKeys => ({
  gameSecret: keepKey(store, 'game-secret', () => randomBytes(16).toString('hex')),
  devNormal: keepKey(store, 'game-app-development', randomUUID),
  prodNormal: keepKey(store, 'game-app-production', randomUUID),
});

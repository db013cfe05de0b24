/*
 * Creates, updates and searches records of a named collection by building the path and handing it
 * to `GamedoniaRequest` with the API key. The session token is read at the moment of each call, so
 * a request belongs to whoever is logged in then. Results come back only through the callbacks.
 */
import type { RequestCallbacks } from '@talvino/renderer/game/types';
import { GamedoniaRequest } from './GamedoniaRequest';
import { searchPath } from './searchPath';
import { sessionToken } from './sessionToken';

/** Collections of records at the race's backend. */
export const GamedoniaData = {
  create<T>(collection: string, record: object, callbacks: RequestCallbacks<T>): void {
    const path = `/v1/data/${collection}/create`;
    GamedoniaRequest.post(path, GamedoniaRequest.getApiKey(), record, null, sessionToken.read(), callbacks);
  },

  /** Takes the whole record, with its id. */
  update(collection: string, record: object, callbacks: RequestCallbacks): void {
    const path = `/v1/data/${collection}/update`;
    GamedoniaRequest.put(path, GamedoniaRequest.getApiKey(), record, null, sessionToken.read(), callbacks);
  },

  search<T>(
    collection: string,
    query: string,
    limit: number,
    sort: string,
    skip: number,
    callbacks: RequestCallbacks<T[]>,
  ): void {
    // `query` and `sort` arrive as JSON text; `searchPath` encodes them and leaves out a `limit`
    // or `skip` of 0 and an empty `sort`.
    const path = searchPath(`/v1/data/${collection}/search`, query, limit, sort, skip);
    GamedoniaRequest.get(path, GamedoniaRequest.getApiKey(), sessionToken.read(), callbacks);
  },
};

import type { RequestCallbacks } from '@talvino/renderer/game/types';
import { GamedoniaRequest } from './GamedoniaRequest';
import { searchPath } from './searchPath';
import { sessionToken } from './sessionToken';

/** Collections of records at the race's backend. */
export const GamedoniaData = {
  create<T>(collection: string, record: object, callbacks: RequestCallbacks<T>): void {
    const content = { body: record, sessionToken: sessionToken.read() };
    GamedoniaRequest.post(`/v1/data/${collection}/create`, content, callbacks);
  },

  /** Takes the whole record, with its id. */
  update(collection: string, record: object, callbacks: RequestCallbacks): void {
    const content = { body: record, sessionToken: sessionToken.read() };
    GamedoniaRequest.put(`/v1/data/${collection}/update`, content, callbacks);
  },

  search<T>(
    collection: string,
    query: string,
    limit: number,
    sort: string,
    skip: number,
    callbacks: RequestCallbacks<T[]>,
  ): void {
    const path = searchPath(`/v1/data/${collection}/search`, query, limit, sort, skip);
    GamedoniaRequest.get(path, sessionToken.read(), callbacks);
  },
};

import { storage } from '@talvino/host/storage';

const KEY = 'gamedonia_sToken';
/** Stands in the storage for no token. */
const NONE = 'null';

/** What the race's backend knows the player by, kept from one start of the app to the next. */
export const sessionToken = {
  read(): string | null {
    const text = storage.getItem(KEY);
    return text === NONE ? null : text;
  },
  write: (token: string): void => storage.setItem(KEY, token),
  clear: (): void => storage.setItem(KEY, NONE),
};

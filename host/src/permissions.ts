import { confirm } from './dialogs';
import { storage } from './storage';

/** What the phone says that each permission is for. */
const PURPOSES: Record<string, string> = {
  WRITE_EXTERNAL_STORAGE: 'access photos and files on your device',
  CALL_PHONE: 'make phone calls',
  GET_ACCOUNTS: 'access your contacts',
  ACCESS_COARSE_LOCATION: "access this device's location",
};

const keyOf = (id: string) => `host-permission-${id}`;

/** Android's runtime permissions: asked for once, remembered when granted. */
export const permissions = {
  check(id: string, answer: (held: boolean) => void): void {
    answer(storage.getItem(keyOf(id)) === 'granted');
  },
  request(id: string, answer: (granted: boolean) => void): void {
    const name = id.split('.').at(-1) ?? id;
    confirm(`Allow Talvino Customizer to ${PURPOSES[name] ?? `use ${name}`}?`, (granted) => {
      if (granted) storage.setItem(keyOf(id), 'granted');
      answer(granted);
    });
  },
};

import { confirm } from './dialogs';
import { storage } from './storage';

const keyOf = (id: string) => `host-permission-${id}`;

/** Android's runtime permissions: asked for once, remembered when granted. */
export const permissions = {
  check(id: string, answer: (held: boolean) => void): void {
    answer(storage.getItem(keyOf(id)) === 'granted');
  },
  request(id: string, answer: (granted: boolean) => void): void {
    confirm(`Allow this app to use ${id.toLowerCase().replaceAll('_', ' ')}?`, (granted) => {
      if (granted) storage.setItem(keyOf(id), 'granted');
      answer(granted);
    });
  },
};

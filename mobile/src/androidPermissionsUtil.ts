/*
 * Asks for a fixed list of Android permissions, one at a time, and calls back when the list is
 * through. Outside the host and on iOS it calls back at once and leaves isAndroid false and
 * permissionKeys unset. Otherwise the grants gather in permissionCache, which is complete only
 * when the callback runs.
 */
import { host } from '@talvino/host/host';

const KEYS = ['WRITE_EXTERNAL_STORAGE', 'CALL_PHONE', 'GET_ACCOUNTS', 'ACCESS_COARSE_LOCATION'] as const;
type Permission = (typeof KEYS)[number];

/** Android asks the user for each permission while the app runs. */
export const androidPermissionsUtil = {
  permissionCache: {} as Partial<Record<string, true>>,
  permissionKeys: undefined as Record<Permission, string> | undefined,
  isAndroid: false,

  /** Asks for one after the other; a refusal stops nothing. */
  checkPermissions(done: () => void): void {
    if (!host.isInsideHost() || host.device.platform === 'iOS') {
      done();
      return;
    }
    this.isAndroid = true;
    if (!host.permissions) throw new Error('Android Permission Plugin not installed or deleted');
    const keys = Object.fromEntries(KEYS.map((key) => [key, `android.permission.${key}`]));
    this.permissionKeys = keys as Record<Permission, string>;
    const waiting = Object.values(keys);
    const next = () => {
      // Ids are taken from the end, so ACCESS_COARSE_LOCATION comes first; an emptied list yields
      // undefined, which ends the chain.
      const id = waiting.pop();
      if (!id) {
        done();
        return;
      }
      const settle = (isHeld: boolean) => {
        // A refused permission gets no entry, so a lookup gives undefined, not false.
        if (isHeld) this.permissionCache[id] = true;
        else console.log(`Could not get permission for ${id}`);
        next();
      };
      host.permissions.check(id, (isHeld) => {
        if (isHeld) settle(true);
        else host.permissions.request(id, settle);
      });
    };
    next();
  },
};

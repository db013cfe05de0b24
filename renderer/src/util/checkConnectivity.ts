import { host } from '@talvino/host/host';

export const NO_CONNECTION =
  'This feature requires an internet connection,\nplease make sure you are connected and try again.';

/** Calls back with the reason when there is no connection. */
export function checkConnectivity(callback: (error?: string) => void): void {
  callback(host.isOnline() ? undefined : NO_CONNECTION);
}

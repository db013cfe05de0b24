import { host } from '@talvino/host/host';

/** Calls back with the reason when there is no connection. */
export function checkConnectivity(callback: (error?: string) => void): void {
  if (host.isOnline()) callback();
  else
    callback(
      'This feature requires an internet connection,\nplease make sure you are connected and try again.',
    );
}

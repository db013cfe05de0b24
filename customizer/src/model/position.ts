import { deployment } from '@talvino/deployment/services';
import { host } from '@talvino/host/host';
import { time } from '@talvino/time';
import { settings } from '../settings';

/** What the server is told while the position is not known. */
export const NOWHERE = { latitude: -999, longitude: -999 };
/** A device that takes longer than this to find itself is not waited for. */
const PATIENCE = 2000;

/** Asks the device where it is, and answers once, whatever it says. */
export function findPosition(done: (position: typeof NOWHERE) => void): void {
  let isDone = false;
  const finish = (position = NOWHERE) => {
    if (isDone) return;
    isDone = true;
    done(settings.spoofLocation ? deployment.testPosition : position);
  };
  if (settings.androidLocationPermissionDenied) {
    console.log('User does not want to share their location.');
    finish();
    return;
  }
  time.setTimeout(finish, PATIENCE);
  host.geolocation.getCurrentPosition(
    ({ coords }) => {
      // They may have been switched on since.
      settings.locationServicesErroredBecauseMaybeTheyLackPermission = false;
      finish(coords);
    },
    () => {
      console.error('Location failed!');
      if (!settings.isAndroid) settings.locationServicesErroredBecauseMaybeTheyLackPermission = true;
      finish();
    },
  );
}

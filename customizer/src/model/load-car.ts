import { settings } from '../settings';
import { Ajax } from '../util/Ajax';
import { Car } from './Car';
import type { SavedCar } from './records';

/** Loads one public car. */
export function loadCar(id: number | string, callback: (error?: Error, car?: Car) => void): void {
  const url = `${settings.DB_URL}/api/v1/car/${encodeURIComponent(id)}/`;
  Ajax<SavedCar>({ url, json: {} }, (error, response, record) => {
    if (error || typeof record !== 'object' || !record) {
      console.error('Failed to load car data.');
      // Deleted or hidden since it was listed: to try again would not help.
      const isGone = response?.statusCode === 404;
      callback(
        isGone ? new Error('This car is no longer there.') : (error ?? new Error(`no car by id ${id}`)),
      );
      return;
    }
    callback(undefined, new Car(record));
  });
}

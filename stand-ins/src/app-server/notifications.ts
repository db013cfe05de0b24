/*
 * Keeps each user's notifications in the store and hands out the unread ones. The public methods
 * for events find out whom to tell and about which car, then pass through one private insert that
 * turns the details into JSON. Listing parses that JSON again, and marking as read takes a row out
 * of later lists without deleting it.
 */
import { findDealers, type Place } from '../dealers/dealers';
import { HttpError } from '../http/HttpError';
import type { Cars } from './cars';
import type { Store } from './database';
import { publicUser, type UserRow } from './users';

type NotificationType = 'car-copied' | 'car-top15' | 'car-dealership-nearby';

interface NotificationRow {
  id: number;
  type: NotificationType;
  message_data: string;
}

export class Notifications {
  constructor(
    private readonly store: Store,
    private readonly cars: Cars,
  ) {}

  list(userId: number): object[] {
    return this.store
      .prepare<[number], NotificationRow>(
        'SELECT * FROM notifications WHERE user_id = ? AND read = 0 ORDER BY id',
      )
      .all(userId)
      .map(({ id, type, message_data }) => ({
        id,
        notificationType: type,
        messageData: JSON.parse(message_data),
      }));
  }

  markAsRead(id: number, userId: number): void {
    const { changes } = this.store
      .prepare('UPDATE notifications SET read = 1 WHERE id = ? AND user_id = ?')
      .run(id, userId);
    // The same 404 covers a missing number and another user's notification. Marking one's own
    // twice is no error, since SQLite counts the matched row as changed.
    if (!changes) throw new HttpError(404, 'There is no such notification.');
  }

  carCopied(originalId: number, copyId: number, by: UserRow): void {
    const original = this.cars.get(originalId);
    // Copying one's own car tells nobody.
    if (original.user_id === by.id) return;
    const { id, first_name, last_name } = publicUser(by);
    this.add(original.user_id, 'car-copied', originalId, {
      sourceUser: { id, first_name, last_name },
      newCar: this.describeCar(copyId),
    });
  }

  amongMostCopied(carId: number): void {
    this.add(this.cars.get(carId).user_id, 'car-top15', carId, {});
  }

  /** Tells of dealers near a place that have cars like the user's newest one, once until it is read. */
  dealersNearby(userId: number, place: Place): void {
    const newest = this.store
      .prepare<[number], { id: number }>(
        'SELECT id FROM cars WHERE user_id = ? ORDER BY date_added DESC LIMIT 1',
      )
      .get(userId);
    const isKnown = this.store
      .prepare(
        "SELECT 1 FROM notifications WHERE user_id = ? AND type = 'car-dealership-nearby' AND read = 0",
      )
      .get(userId);
    // Without a car there is nothing to compare with. An unread notice blocks the next; once it is
    // read, another call adds a new one.
    if (!newest || isKnown) return;
    // The position decides the figures: the first dealer has 3 matches and fits in everything, the
    // second has 2 and fits in body style only, the third has 1 and misses only the wheels.
    const results = findDealers(place, 3).map((dealer, i) => ({
      ...dealer,
      VehicleSearch: {
        Counts: { Matching: 3 - i },
        bodyStyleMatch: true,
        exteriorColorMatch: i !== 1,
        wheelMatch: i === 0,
      },
    }));
    this.add(userId, 'car-dealership-nearby', newest.id, { results });
  }

  private add(userId: number, type: NotificationType, carId: number, data: object): void {
    // The car is described now, so a later change of its name does not reach this message.
    this.store
      .prepare('INSERT INTO notifications (user_id, type, message_data) VALUES (?, ?, ?)')
      .run(userId, type, JSON.stringify({ originalCar: this.describeCar(carId), ...data }));
  }

  private describeCar(carId: number): object {
    const { id, name, image_id } = this.cars.get(carId);
    return { id, pk: id, name, ...(image_id && { imageID: image_id }) };
  }
}

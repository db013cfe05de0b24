/*
 * Turns a server record into a user, with a default for each value that the record lacks. The
 * constructor leaves this to read, which sets all fields anew, so a subclass that calls it again
 * keeps nothing of the former user.
 */
import { settings } from '../settings';
import { readEach } from '../util/readEach';
import { Car } from './Car';
import type { SavedCar, UserRecord } from './records';

/** The app shows no more cars of one user. */
export const MAX_CARS = 40;

/**
 * Cuts before reading: of 45 records the last 5 are never looked at.
 */
export const readCars = (records: SavedCar[]): Car[] =>
  readEach(records.slice(0, MAX_CARS), (record) => new Car(record));

/** A user, as the app shows one. */
export class User {
  id: number | string = '';
  /** The account's address on the app server. */
  uri = '';
  fname = '';
  lname = '';
  email = '';
  image = '';
  wins = 0;
  losses = 0;
  badges = 0;
  cars: Car[] = [];
  totalCars = 0;
  currentCar: SavedCar | null = null;
  socialPlatform: string | null = null;

  constructor(record: UserRecord = {}) {
    // A subclass's own fields are not yet set up during this call, so an override of read must not
    // rely on them.
    this.read(record);
  }

  protected read(record: UserRecord): void {
    const { profile_image: image = '' } = record;
    this.id = record.id ?? '';
    this.uri = record.resource_uri ?? '';
    this.fname = record.first_name ?? '';
    this.lname = record.last_name ?? '';
    this.email = record.email ?? '';
    // A path is completed with the server's address. Without an image the field stays empty
    // instead of holding the bare address.
    this.image = !image || image.startsWith('http') ? image : settings.DB_URL + image;
    this.wins = record.wins ?? 0;
    this.losses = record.losses ?? 0;
    this.badges = record.badges ?? 0;
    this.cars = readCars(record.cars ?? []);
    this.totalCars = record.totalCars ?? 0;
    this.currentCar = record.currentCar ?? null;
    this.socialPlatform = record.socialPlatform ?? null;
  }
}

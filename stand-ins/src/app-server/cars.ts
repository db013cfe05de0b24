/*
 * Keeps the cars in the store and turns their rows into the records that the app reads. Input
 * passes through readCar, which checks and converts it to column values; add and change write
 * those, and toRecords goes the other way, joining in the public part of the owner. The methods
 * that write trust the id they are given, so a caller has to go through getOwn first where
 * ownership matters. All calls are synchronous, which lets them run inside a transaction of the
 * store.
 */
import { type Fields, flagField, numberField, recordText, requiredText, textField } from '../http/body';
import { HttpError } from '../http/HttpError';
import { wholeNumber } from '../http/query';
import type { Store } from './database';
import type { PictureKind } from './pictures';
import { publicUser, type UserRow, type Users } from './users';

interface CarRow {
  id: number;
  user_id: number;
  name: string;
  model: string;
  parts: string;
  public: number;
  copyable: number;
  shares: number;
  copied: number;
  /**
   * A version that counts up with new pictures, not a reference to another table. It is null until
   * the first picture, and so is the one for captures.
   */
  image_id: number | null;
  capture_image_id: number | null;
  date_added: number;
}

/**
 * What a request may set. Owner, copy count, picture versions and date are left out, so a change
 * cannot touch them.
 */
type CarValues = Pick<CarRow, 'name' | 'model' | 'parts' | 'public' | 'copyable' | 'shares'>;

const DEFAULT_LIMIT = 20;
const MAX_LIMIT = 200;
/**
 * These texts go into the SQL as they are, so the query may only pick one of them by its key. The
 * id at the end settles ties; without it, equal names or counts could swap places between two
 * pages.
 */
const ORDERS = new Map([
  ['name', 'name COLLATE NOCASE, id'],
  ['-dateAdded', 'date_added DESC, id DESC'],
  ['-copied', 'copied DESC, id DESC'],
  ['-shares', 'shares DESC, id DESC'],
]);

const MODELS = ['vimbra', 'duxel', 'pelso'];

/** A car as the app sends it, checked. */
export function readCar(fields: Fields): CarValues {
  const model = requiredText(fields, 'model');
  if (!MODELS.includes(model)) throw new HttpError(400, `There is no edition "${model}".`);
  // The flags become 0 or 1 because the database driver does not bind booleans. Shares of 2.9
  // become 2, and -3 becomes 0.
  return {
    name: textField(fields, 'name'),
    model,
    parts: recordText(fields, 'parts'),
    public: Number(flagField(fields, 'isPublic', true)),
    copyable: Number(flagField(fields, 'copyable', true)),
    shares: Math.max(0, Math.trunc(numberField(fields, 'shares', 0))),
  };
}

export class Cars {
  constructor(
    private readonly store: Store,
    private readonly users: Users,
  ) {}

  get(id: string | number): CarRow {
    // The id may be text from a path. "abc" becomes NaN, which matches no row and ends in the 404.
    const car = this.store.prepare<[number], CarRow>('SELECT * FROM cars WHERE id = ?').get(Number(id));
    if (!car) throw new HttpError(404, 'There is no such car.');
    return car;
  }

  /** Only the owner gets past here. */
  getOwn(id: string, userId: number): CarRow {
    const car = this.get(id);
    if (car.user_id !== userId) throw new HttpError(403, "This is somebody else's car.");
    return car;
  }

  getPublic(id: string): CarRow {
    const car = this.get(id);
    if (!car.public) throw new HttpError(404, 'There is no such car.');
    return car;
  }

  add(userId: number, values: CarValues, dateAdded = Date.now()): number {
    const { lastInsertRowid } = this.store
      .prepare(
        `INSERT INTO cars (user_id, name, model, parts, public, copyable, shares, date_added)
         VALUES (@userId, @name, @model, @parts, @public, @copyable, @shares, @dateAdded)`,
      )
      .run({ ...values, userId, dateAdded });
    return Number(lastInsertRowid);
  }

  /** A request whose answer was lost comes again with the same key, and makes no second car. */
  once(userId: number, key: string, make: () => number): number {
    // With the key "a", a first call that makes car 7 stores the pair, and a second returns 7
    // without calling make. An empty key is not stored, so it makes a new car each time. The make
    // function has to be synchronous, as a transaction cannot wait for a promise; if it throws,
    // nothing is kept.
    return this.store.transaction(() => {
      const made = this.store
        .prepare<[number, string], { car_id: number }>(
          'SELECT car_id FROM car_keys WHERE user_id = ? AND key = ?',
        )
        .get(userId, key);
      if (made) return made.car_id;
      const id = make();
      if (key) {
        this.store
          .prepare('INSERT INTO car_keys (user_id, key, car_id) VALUES (?, ?, ?)')
          .run(userId, key, id);
      }
      return id;
    })();
  }

  change(id: number, values: CarValues): void {
    this.store
      .prepare(
        `UPDATE cars SET name = @name, model = @model, parts = @parts, public = @public, copyable = @copyable,
         shares = @shares WHERE id = @id`,
      )
      .run({ ...values, id });
  }

  remove(id: number): void {
    this.store.prepare('DELETE FROM cars WHERE id = ?').run(id);
  }

  copy(original: CarRow, userId: number, name: string): number {
    this.store.prepare('UPDATE cars SET copied = copied + 1 WHERE id = ?').run(original.id);
    // The whole row is passed on, but add writes only the columns it names. The copy therefore
    // keeps model, parts and flags, and starts with a new date, no pictures and a copy count of 0.
    return this.add(userId, { ...original, name: name || original.name, shares: 0 });
  }

  /** Counts up the version of a car's pictures and returns it. */
  nextPictureVersion(id: number, kind: PictureKind): number {
    // A column name cannot be bound as a parameter, so it is chosen from two fixed ones. The
    // version goes from null to 1, then to 2.
    const column = kind === 'car' ? 'image_id' : 'capture_image_id';
    return this.store
      .prepare<[number], { version: number }>(
        `UPDATE cars SET ${column} = COALESCE(${column}, 0) + 1 WHERE id = ? RETURNING ${column} AS version`,
      )
      .get(id)!.version;
  }

  /** The page of cars that a list query asks for, and how many there are in all. */
  list(
    query: URLSearchParams,
    only: { owner?: number; public?: true },
  ): { objects: object[]; meta: { total_count: number } } {
    const conditions: string[] = [];
    const values: (string | number)[] = [];
    const demand = (condition: string, ...given: (string | number)[]) => {
      conditions.push(condition);
      values.push(...given);
    };
    if (only.owner !== undefined) demand('user_id = ?', only.owner);
    if (only.public) demand('public = 1');
    if (query.get('copyable') === 'true') demand('copyable = 1');
    // Conditions are joined with AND, so a "user" in the query can narrow an owner's list but not
    // open somebody else's.
    if (query.has('user')) demand('user_id = ?', wholeNumber(query, 'user', 0));
    const search = query.get('query')?.trim();
    if (search) {
      // With instr, "%" and "_" are ordinary characters, unlike with LIKE. The search is given
      // twice, once for each placeholder, in the order in which they stand.
      demand(
        `(instr(lower(name), lower(?)) OR user_id IN
          (SELECT id FROM users WHERE instr(lower(first_name || ' ' || last_name), lower(?))))`,
        search,
        search,
      );
    }
    const where = conditions.length ? `WHERE ${conditions.join(' AND ')}` : '';
    const order = ORDERS.get(query.get('order_by') ?? '-dateAdded');
    if (!order) throw new HttpError(400, 'The list cannot be ordered so.');
    // No limit gives 20, 50 gives 50, and both 0 and 500 give 200.
    const limit = Math.min(MAX_LIMIT, wholeNumber(query, 'limit', DEFAULT_LIMIT) || MAX_LIMIT);
    const rows = this.store
      .prepare<unknown[], CarRow>(`SELECT * FROM cars ${where} ORDER BY ${order} LIMIT ? OFFSET ?`)
      .all(...values, limit, wholeNumber(query, 'offset', 0));
    const { total } = this.store
      .prepare<unknown[], { total: number }>(`SELECT COUNT(*) AS total FROM cars ${where}`)
      .get(...values)!;
    return { objects: this.toRecords(rows), meta: { total_count: total } };
  }

  toRecord(car: CarRow): object {
    return this.toRecords([car])[0]!;
  }

  private toRecords(rows: CarRow[]): object[] {
    // Remembers the owners already read, so a page of 40 cars by one user asks for that user once.
    const owners = new Map<number, UserRow>();
    return rows.map((car) => {
      const owner = owners.get(car.user_id) ?? this.users.get(car.user_id);
      owners.set(car.user_id, owner);
      return {
        id: car.id,
        resource_uri: `/api/v1/car/${car.id}/`,
        name: car.name,
        model: car.model,
        parts: car.parts,
        licensePlate: '',
        public: Boolean(car.public),
        copyable: Boolean(car.copyable),
        shares: car.shares,
        copied: car.copied,
        dateAdded: new Date(car.date_added).toISOString(),
        user: publicUser(owner),
        ...(car.image_id && { imageID: car.image_id }),
        ...(car.capture_image_id && { captureImageID: car.capture_image_id }),
      };
    });
  }
}

import type { AppServer } from './AppServer';
import { readCar } from './cars';
import { hashPassword, newSecret } from './secrets';

/** A car to begin with: as the app would save it, with a picture of the asset tree. */
export interface SampleCar {
  name: string;
  model: string;
  parts: Record<string, object>;
  picture: string;
}

const USERS: [firstName: string, lastName: string][] = [
  ['Mara', 'Lindqvist'],
  ['Tomas', 'Okafor'],
  ['Ines', 'Castellano'],
  ['Jonah', 'Pryce'],
  ['Yuki', 'Amano'],
  ['Selma', 'Farouk'],
];
/** The app shows this car beside messages that are about none. */
const FIRST_CAR_ID = 100;
const DAY = 24 * 60 * 60 * 1000;

/**
 * Fills an empty store, so that no list is empty on the first visit. Only the first user's password is known:
 * it is returned, for whoever wants to see an account that is in use.
 */
export async function seed(
  app: AppServer,
  sampleCars: SampleCar[],
): Promise<{ email: string; password: string } | undefined> {
  if (app.store.prepare('SELECT 1 FROM users').get()) return undefined;
  const passwords = USERS.map(newSecret);
  const hashes = await Promise.all(passwords.map(hashPassword));
  // All or nothing: a store with users counts as filled.
  return app.store.transaction(() => {
    const owners = USERS.map(
      ([firstName, lastName], i) =>
        app.users.add({ email: `user${i}@example.org`, passwordHash: hashes[i]!, firstName, lastName })!,
    );
    app.store.prepare("INSERT INTO sqlite_sequence (name, seq) VALUES ('cars', ?)").run(FIRST_CAR_ID - 1);
    const ids = sampleCars.map(({ picture, ...car }, i) => {
      const id = app.cars.add(
        owners[i % owners.length]!.id,
        readCar({ ...car, shares: (i * 7) % 23 }),
        Date.now() - (i + 1) * DAY,
      );
      app.pictures.linkAsset(id, picture);
      return id;
    });
    const [first, second] = ids;
    if (first !== undefined && second !== undefined) {
      for (const friend of owners.slice(1, 3)) app.notifications.carCopied(first, second, friend);
      app.notifications.amongMostCopied(first);
    }
    return { email: owners[0]!.email, password: passwords[0]! };
  })();
}

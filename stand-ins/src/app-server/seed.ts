import type { SampleCar } from '@talvino/sample-assets/sample-cars';
import { seedGame } from '../game-backend/seed';
import { people } from '../people/people';
import type { AppServer } from './AppServer';
import { readCar } from './cars';
import { hashPassword, newSecret } from './secrets';

/** An account in use, to look at. */
export interface Account {
  email: string;
  password: string;
}

/** The app shows this car beside messages that are about none, such as challenges: it is the challenger's. */
const FIRST_CAR_ID = 100;
const DAY = 24 * 60 * 60 * 1000;

/**
 * Fills an empty store, so that no list is empty on the first visit. Only the first person's password is known:
 * it is returned, for developers who want to see an account that is in use.
 */
export async function seed(app: AppServer, sampleCars: SampleCar[]): Promise<Account | undefined> {
  if (app.store.prepare('SELECT 1 FROM users').get()) return undefined;
  const password = newSecret();
  // The others never log in, so one password does for all.
  const [ownHash, othersHash] = await Promise.all([password, newSecret()].map(hashPassword));
  // All or nothing: a store with users counts as filled.
  return app.store.transaction(() => {
    const users = new Map(
      people.map(({ id, email, firstName, lastName, portrait, socialId }, i) => {
        const passwordHash = i ? othersHash! : ownHash!;
        const user = app.users.add({ email, passwordHash, firstName, lastName })!;
        app.users.change(user.id, { profile_image: `/assets/${portrait}` });
        if (socialId) app.users.addSocialId(user.id, socialId);
        return [id, user.id];
      }),
    );
    app.store.prepare("INSERT INTO sqlite_sequence (name, seq) VALUES ('cars', ?)").run(FIRST_CAR_ID - 1);
    const countCopies = app.store.prepare('UPDATE cars SET copied = ? WHERE id = ?');
    const cars: number[] = [];
    // The oldest comes first, as it would have in use.
    for (const [i, { picture, ...car }] of [...sampleCars.entries()].reverse()) {
      const owner = people.find((person) => person.cars.includes(i)) ?? people[0]!;
      const id = app.cars.add(
        users.get(owner.id)!,
        readCar({ ...car, shares: (i * 7) % 23 }),
        Date.now() - (i + 1) * DAY,
      );
      countCopies.run((i * 5) % 17, id);
      app.pictures.linkAsset(id, picture);
      cars[i] = id;
    }
    // One of these and one challenge: more would cover the first minute with banners.
    const [account] = people;
    const friend = people.findLast(({ id, cars: own }) => own.length && account!.friends.includes(id))!;
    const [copied, copy] = [account!, friend].map((person) => cars[person.cars[0]!]);
    if (copied !== undefined && copy !== undefined) {
      app.notifications.carCopied(copied, copy, app.users.get(users.get(friend.id)!));
    }
    seedGame(app, users, cars);
    return { email: people[0]!.email, password };
  })();
}

/*
 * Turns the app's requests about cars into calls on the car store and the picture store. Handlers
 * that change a car check the user and the ownership first, because the methods that write do not
 * check it themselves. Changes that belong together run in one transaction. Requests that make a
 * car carry a key, so that a repeated one finds the car of the first attempt. Public lists and
 * single public cars need no login.
 */
import { flagField, readFields, textField } from '../http/body';
import type { Request, Routes } from '../http/Router';
import { type AppServer, newFileName } from './AppServer';
import { readCar } from './cars';
import { decodePicture } from './pictures';
import { requireLogin } from './sessions';

/** GIFs of the whole film are the largest things that the app sends. */
const MAX_PICTURE_BODY = 48 * 1024 * 1024;

/** The user's own cars, everybody's public ones, and the pictures made of them. */
export function carRoutes(app: AppServer): Routes {
  const { users, sessions, cars, notifications, pictures, store } = app;
  const readPicture = (request: Request) => readFields(request.incoming, MAX_PICTURE_BODY);

  return {
    'GET /api/v1/my_car/': ({ incoming, query }) =>
      cars.list(query, { owner: requireLogin(sessions.find(incoming)) }),
    'GET /api/v1/my_car/{id}/': ({ incoming, params }) =>
      cars.toRecord(cars.getOwn(params[0]!, requireLogin(sessions.find(incoming)))),

    'POST /api/v1/my_car/': async ({ incoming }) => {
      const userId = sessions.requireUser(incoming);
      const fields = await readFields(incoming);
      const values = readCar(fields);
      const id = cars.once(userId, textField(fields, 'key'), () => cars.add(userId, values));
      // The user may have changed it since the answer was lost.
      cars.change(id, values);
      return { status: 'success', id };
    },
    'PUT /api/v1/my_car/{id}/': async ({ incoming, params }) => {
      const userId = sessions.requireUser(incoming);
      const values = readCar(await readFields(incoming));
      // Ownership is checked after the body has arrived. Nothing is awaited between this and the
      // change, so the car cannot be deleted by another request in this process in the meantime.
      const { id } = cars.getOwn(params[0]!, userId);
      cars.change(id, values);
      return { status: 'success', id };
    },
    'DELETE /api/v1/my_car/{id}/': ({ incoming, params }) => {
      const { id } = cars.getOwn(params[0]!, sessions.requireUser(incoming));
      // The pictures table has no reference to the cars, so deleting the row would leave the
      // pictures behind. In one transaction both go or both stay.
      store.transaction(() => {
        cars.remove(id);
        pictures.removeAllOf(id);
      })();
      return undefined;
    },

    'POST /api/v1/car/copy/{id}/': async ({ incoming, params }) => {
      const userId = sessions.requireUser(incoming);
      const fields = await readFields(incoming);
      const name = textField(fields, 'newName');
      const original = cars.get(params[0]!);
      // Owners may copy their own car whatever its flags say. Anybody else needs both flags: a
      // public car with copyable 0 is refused.
      if (original.user_id !== userId && !(original.public && original.copyable)) {
        return { status: 'error', reason: 'This car cannot be copied.' };
      }
      // Runs inside the transaction of once, so the copy, the raised count, the notification and
      // the key are kept together. A repeated key skips all of it and just gives the id of the
      // first copy.
      const id = cars.once(userId, textField(fields, 'key'), () => {
        const copyId = cars.copy(original, userId, name);
        notifications.carCopied(original.id, copyId, users.get(userId));
        return copyId;
      });
      return { status: 'success', id };
    },

    'POST /api/v1/my_car/render/{id}/': async (request) => {
      const session = sessions.requireToken(request.incoming);
      const fields = await readPicture(request);
      // A GIF belongs to no car: it is only kept for those who get its address.
      if (flagField(fields, 'gif', false)) {
        const filename = newFileName('gif');
        pictures.save(`gif/${filename}`, decodePicture(fields.img, ['image/gif']));
        return { status: 'success', destination: 'gif', filename };
      }
      // Only from here on is a login needed; the GIF above gets by with the token of an anonymous
      // session.
      const { id } = cars.getOwn(request.params[0]!, requireLogin(session));
      const picture = decodePicture(fields.img, ['image/jpeg']);
      const kind = flagField(fields, 'custom', false) ? 'capture' : 'car';
      // If saving a picture throws, the version falls back too, and the car does not announce
      // pictures that were not stored.
      const filenames = store.transaction(() =>
        pictures.saveAllSizes(kind, id, cars.nextPictureVersion(id, kind), picture),
      )();
      return { status: 'success', destination: kind, filenames };
    },

    'POST /api/v1/my_car/save_rezezi_image/': async (request) => {
      sessions.requireToken(request.incoming);
      const picture = decodePicture((await readPicture(request)).carHash, ['image/jpeg', 'image/png']);
      const filename = newFileName(picture.type.slice('image/'.length));
      pictures.save(`rezezi/${filename}`, picture);
      return { status: 'success', destination: 'rezezi', filename };
    },

    'GET /api/v1/car/': ({ query }) => cars.list(query, { public: true }),
    'GET /api/v1/car/{id}/': ({ params }) => cars.toRecord(cars.getPublic(params[0]!)),
    'GET /api/v1/splash/': () => ({
      total_cars: store.prepare<[], { count: number }>('SELECT COUNT(*) AS count FROM cars').get()!.count,
      objects: [],
    }),
  };
}

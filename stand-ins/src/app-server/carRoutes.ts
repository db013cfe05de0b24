import {
  type Fields,
  flagField,
  isEmailAddress,
  isRecord,
  readFields,
  requiredText,
  textField,
} from '../http/body';
import { HttpError } from '../http/HttpError';
import type { Request, Routes } from '../http/Router';
import { type AppServer, newFileName } from './AppServer';
import { readCar } from './cars';
import { sendLetter } from './letters';
import { writePdf } from './pdf';
import { decodePicture } from './pictures';
import { requireLogin } from './sessions';

/** GIFs of the whole film are the largest things that the app sends. */
const MAX_PICTURE_BODY = 48 * 1024 * 1024;
const CLOUD_PATH = /\/cloud\/(.+)$/;

/** The user's own cars, everybody's public ones, and the pictures and sheets made of them. */
export function carRoutes(app: AppServer): Routes {
  const { users, sessions, cars, notifications, pictures, store } = app;
  const readPicture = (request: Request) => readFields(request.incoming, MAX_PICTURE_BODY);

  const savePdf = (fields: Fields) => {
    const image = pictures.find(CLOUD_PATH.exec(textField(fields, 'image', 1000))?.[1] ?? '');
    const parts = isRecord(fields.parts) ? Object.values(fields.parts).filter(isRecord) : [];
    const lines = parts
      .filter(({ category, name }) => typeof category === 'string' && typeof name === 'string')
      .map(({ category, name }) => `${category}: ${name}`);
    const title = `${textField(fields, 'name') || 'My car'} (${textField(fields, 'model')})`;
    const path = `pdf/${newFileName('pdf')}`;
    pictures.save(path, {
      type: 'application/pdf',
      bytes: writePdf(title, lines, image?.type === 'image/jpeg' ? image.bytes : undefined),
    });
    return path;
  };

  return {
    'GET /api/v1/my_car/': ({ incoming, query }) =>
      cars.list(query, { owner: requireLogin(sessions.find(incoming)) }),
    'GET /api/v1/my_car/{id}/': ({ incoming, params }) =>
      cars.toRecord(cars.getOwn(params[0]!, requireLogin(sessions.find(incoming)))),

    'POST /api/v1/my_car/': async ({ incoming }) => {
      const userId = sessions.requireUser(incoming);
      return { status: 'success', id: cars.add(userId, readCar(await readFields(incoming))) };
    },
    'PUT /api/v1/my_car/{id}/': async ({ incoming, params }) => {
      const userId = sessions.requireUser(incoming);
      const values = readCar(await readFields(incoming));
      const { id } = cars.getOwn(params[0]!, userId);
      cars.change(id, values);
      return { status: 'success', id };
    },
    'DELETE /api/v1/my_car/{id}/': ({ incoming, params }) => {
      const { id } = cars.getOwn(params[0]!, sessions.requireUser(incoming));
      store.transaction(() => {
        cars.remove(id);
        pictures.removeAllOf(id);
      })();
      return undefined;
    },

    'POST /api/v1/car/copy/{id}/': async ({ incoming, params }) => {
      const userId = sessions.requireUser(incoming);
      const name = textField(await readFields(incoming), 'newName');
      const original = cars.get(params[0]!);
      if (original.user_id !== userId && !(original.public && original.copyable)) {
        return { status: 'error', reason: 'This car cannot be copied.' };
      }
      const id = store.transaction(() => {
        const copyId = cars.copy(original, userId, name);
        notifications.carCopied(original.id, copyId, users.get(userId));
        return copyId;
      })();
      return { status: 'success', id };
    },

    'POST /api/v1/my_car/render/{id}/': async (request) => {
      const session = sessions.requireToken(request.incoming);
      const fields = await readPicture(request);
      // A GIF belongs to no car: it is only kept for whoever gets its address.
      if (flagField(fields, 'gif', false)) {
        const filename = newFileName('gif');
        pictures.save(`gif/${filename}`, decodePicture(fields.img, ['image/gif']));
        return { status: 'success', destination: 'gif', filename };
      }
      const { id } = cars.getOwn(request.params[0]!, requireLogin(session));
      const picture = decodePicture(fields.img, ['image/jpeg']);
      const kind = flagField(fields, 'custom', false) ? 'capture' : 'car';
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

    'POST /pdf/': async ({ incoming }) => {
      sessions.requireToken(incoming);
      return { status: 'success', pdf_url: savePdf(await readFields(incoming)) };
    },
    'POST /pdf/email/': async ({ incoming }) => {
      sessions.requireToken(incoming);
      const fields = await readFields(incoming);
      const address = requiredText(fields, 'user_email');
      if (!isEmailAddress(address)) throw new HttpError(400, `${address} is no email address.`);
      const name = textField(fields, 'name') || 'Your Talvino';
      const picture = CLOUD_PATH.exec(textField(fields, 'image', 1000))?.[0];
      sendLetter({
        to: address,
        subject: 'Your Talvino',
        title: `${name}, on one page`,
        text: 'Colors, wheels and parts of your Talvino, ready to print and to show to your dealer.',
        picture: picture ? { address: picture, description: name } : undefined,
        button: { text: 'Open the PDF', address: `/cloud/${savePdf(fields)}` },
        note: 'You get this letter because you asked for it in the app.',
      });
      return { status: 'success' };
    },

    'GET /api/v1/car/': ({ query }) => cars.list(query, { public: true }),
    'GET /api/v1/car/{id}/': ({ params }) => cars.toRecord(cars.getPublic(params[0]!)),
    'GET /api/v1/splash/': () => ({
      total_cars: store.prepare<[], { count: number }>('SELECT COUNT(*) AS count FROM cars').get()!.count,
      objects: [],
    }),
  };
}

/*
 * Answers the app's requests about accounts: signing up, logging in and out, changing name,
 * address, password or photo, and reading notifications. One AppServer is closed over, and the
 * result is a table from method and path to handler. A handler that acts for somebody first gets a
 * session or a user id from the sessions, then reads the body, then calls the users. What the user
 * can put right comes back as an ordinary answer with a reason, while malformed or unproven
 * requests throw an HttpError.
 */
import { DEFAULT_PLACE } from '../dealers/dealers';
import {
  type Fields,
  flagField,
  isEmailAddress,
  numberField,
  readBody,
  readFields,
  readForm,
  recordText,
  requiredText,
  textField,
} from '../http/body';
import { HttpError } from '../http/HttpError';
import type { Routes } from '../http/Router';
import { portrait } from '../social/pages';
import type { Member } from '../social/SocialNetwork';
import { type AppServer, newFileName } from './AppServer';
import { requestPasswordReset, resetPasswordPage } from './passwordReset';
import { requirePictureType } from './pictures';
import { hashPassword } from './secrets';
import { requireLogin } from './sessions';
import { ownUser, publicUser, type UserRow } from './users';

/** The app shows no more cars of a user. */
const CARS_AT_LOGIN = '40';
const MAX_PASSWORD = 1000;
/**
 * Holds for the whole form and not for the picture alone, so a photo has to be a little smaller
 * than these 8 MiB.
 */
const MAX_PHOTO = 8 * 1024 * 1024;
/** Sent as latitude and longitude when the device does not know where it is. */
const UNKNOWN_POSITION = -999;

const SOCIAL_PLATFORM = 'facebook';
/** No password has this hash. An empty one would mean that the address is still free to sign up with. */
const NO_PASSWORD = '-';

const refusal = (reason: string) => ({ status: 'error', reason });

/** Taken as it is typed: blanks belong to it. */
function passwordField({ password }: Fields): string {
  if (typeof password !== 'string' || !password) throw new HttpError(400, '"password" is missing.');
  if (password.length > MAX_PASSWORD) throw new HttpError(400, '"password" is too long.');
  return password;
}

/** A user who only ever logs in through the social network, and therefore has no password. */
function addSocialUser({ store, users }: AppServer, person: Member): UserRow {
  const { socialId, email, firstName, lastName } = person;
  const account = { passwordHash: NO_PASSWORD, firstName, lastName };
  // User, portrait and social id are stored together or not at all. A user left behind without the
  // social id would not be found at the next login but would hold the address, so the second
  // attempt would get the substitute one.
  return store.transaction(() => {
    // An account of the same address may be another person's: its owner never had to prove the address.
    const user =
      users.add({ ...account, email }) ?? users.add({ ...account, email: `${socialId}@vennar.example` })!;
    users.change(user.id, { profile_image: portrait(person) });
    users.addSocialId(user.id, socialId);
    return users.get(user.id);
  })();
}

/** Everything below "/api/v1/my_user/", the notifications, and the users that everyone may see. */
export function accountRoutes(app: AppServer): Routes {
  const { users, sessions, cars, notifications } = app;

  // The limit cuts the cars but not the count: with 55 cars the app gets the newest 40 and a
  // totalCars of 55. Private cars are among them, as the list is bound to the owner and not to
  // public ones.
  const withCars = (user: UserRow) => {
    const { objects, meta } = cars.list(new URLSearchParams({ limit: CARS_AT_LOGIN }), { owner: user.id });
    return { ...ownUser(user), cars: objects, totalCars: meta.total_count };
  };

  return {
    'GET /api/v1/my_user/startup/': ({ incoming, response }) => {
      // Has to come before register and the logins, which ask for a token: whoever has no session
      // yet gets a new one here, with its token in the answer.
      const session = sessions.find(incoming) ?? sessions.open(response);
      return {
        csrftoken: session.token,
        // The app wants one to keep. It names no session: the cookie alone does.
        sessionid: newFileName('session'),
        ...(session.user_id
          ? { status: 'authenticated', user: withCars(users.get(session.user_id)) }
          : { status: 'anonymous' }),
      };
    },

    'POST /api/v1/my_user/register/': async ({ incoming }) => {
      sessions.requireToken(incoming);
      const fields = await readFields(incoming);
      const email = requiredText(fields, 'email');
      if (!isEmailAddress(email)) return refusal('Please enter a valid email address.');
      const password = passwordField(fields);
      const added = users.add({
        email,
        passwordHash: await hashPassword(password),
        firstName: requiredText(fields, 'first_name'),
        lastName: textField(fields, 'last_name'),
      });
      // Who knows the password is the same user, whose first answer was lost.
      const user = added ?? (await users.findByLogin(email, password));
      return user
        ? { status: 'success', user: withCars(user) }
        : refusal('This email address is already registered.');
    },

    'POST /api/v1/my_user/login/': async ({ incoming, response }) => {
      const session = sessions.requireToken(incoming);
      const fields = await readFields(incoming);
      const user = await users.findByLogin(requiredText(fields, 'email'), passwordField(fields));
      if (!user) return refusal('Invalid email or password.');
      sessions.logIn(response, session, user.id);
      return { status: 'success', user: withCars(user) };
    },

    'POST /api/v1/my_user/social_login/': async ({ incoming, response }) => {
      const session = sessions.requireToken(incoming);
      const fields = await readFields(incoming);
      // The network says who this is: the app's own word proves nothing.
      const person = app.social.findOwner(textField(fields, 'access_token'));
      // Three things have to agree: the token has an owner, the owner is the id that the app
      // claims, and the platform is the known one. The id is compared without conversion, so one
      // sent as another type fails.
      if (!person || person.socialId !== fields.id || fields.platform !== SOCIAL_PLATFORM) {
        throw new HttpError(403, 'The social network does not vouch for this login.');
      }
      // Looked up by social id and not by address, so a login still leads to the same account
      // after the address has changed. Only the first login adds a user.
      const user = users.findBySocialId(person.socialId) ?? addSocialUser(app, person);
      sessions.logIn(response, session, user.id);
      return { status: 'success', user: withCars(user) };
    },

    'GET /api/v1/my_user/logout/': ({ incoming }) => {
      const session = sessions.find(incoming);
      if (session) sessions.close(session);
      return { status: 'success' };
    },

    'PUT /api/v1/my_user/update/': async ({ incoming }) => {
      const userId = sessions.requireUser(incoming);
      const fields = await readFields(incoming);
      const latitude = numberField(fields, 'lat', UNKNOWN_POSITION);
      const longitude = numberField(fields, 'lon', UNKNOWN_POSITION);
      const names = {
        first_name: textField(fields, 'first_name') || users.get(userId).first_name,
        last_name: textField(fields, 'last_name'),
      };
      // The same path takes where the user is, which says nothing of the account.
      if (flagField(fields, 'ignore_email', false)) {
        // A missing coordinate arrives as -999 and fails the range check, so a device without a
        // position is treated as being at DEFAULT_PLACE. A latitude of 95 fares the same.
        const isKnown = Math.abs(latitude) <= 90 && Math.abs(longitude) <= 180;
        notifications.dealersNearby(userId, isKnown ? { latitude, longitude } : DEFAULT_PLACE);
        return { status: 'success', user: ownUser(users.get(userId)) };
      }
      const email = requiredText(fields, 'email');
      if (!isEmailAddress(email)) return refusal('Please enter a valid email address.');
      // An empty object adds no password to the change below, which leaves the stored hash alone.
      const password = flagField(fields, 'ignore_password', false)
        ? {}
        : { password: await hashPassword(passwordField(fields)) };
      // Looked up after the hash has been awaited: from here to the change nothing is awaited, so
      // no other request in this process can take the address in between. Finding the user's own
      // row is fine, as when only the name changes.
      const namesake = users.findByEmail(email);
      if (namesake && namesake.id !== userId) return refusal('This email address is already registered.');
      users.change(userId, { ...names, email, ...password });
      return { status: 'success', user: ownUser(users.get(userId)) };
    },

    'POST /api/v1/my_user/password_reset/': async ({ incoming }) => {
      sessions.requireToken(incoming);
      const email = requiredText(await readFields(incoming), 'email');
      requestPasswordReset(app, email, incoming.socket.localPort);
      return { status: 'success' };
    },
    'GET /reset-password/{secret}': ({ params }) => resetPasswordPage(app, params[0]!),
    'POST /reset-password/{secret}': async ({ params, incoming }) => {
      const form = await readForm(incoming);
      return resetPasswordPage(app, params[0]!, form.get('password') ?? '');
    },

    'POST /api/v1/my_user/photo/': async ({ incoming }) => {
      const userId = sessions.requireUser(incoming);
      const bytes = await readBody(incoming, MAX_PHOTO);
      // Response is used for its form parser. It needs the request's own content type, which
      // carries the boundary between the parts; a body that cannot be parsed becomes undefined and
      // ends in the 400 below.
      const form = await new Response(new Uint8Array(bytes), {
        headers: { 'Content-Type': incoming.headers['content-type'] ?? '' },
      })
        .formData()
        .catch(() => undefined);
      const photo = form?.get('photo');
      if (!(photo instanceof Blob)) throw new HttpError(400, 'The form has no "photo".');
      const picture = Buffer.from(await photo.arrayBuffer());
      const type = requirePictureType(picture, ['image/jpeg', 'image/png']);
      // "image/png" without its first six characters is "png", which becomes the ending. An upload
      // gets a new name, so it does not overwrite the earlier picture.
      const path = `profile/${newFileName(type.slice('image/'.length))}`;
      // Saved before the user points to it: if saving throws, the old profile image stays in
      // place.
      app.pictures.save(path, { type, bytes: picture });
      users.change(userId, { profile_image: `/cloud/${path}` });
      return { status: 'success', profile_image: `/cloud/${path}` };
    },

    'POST /api/v1/my_user/update_game_custom_data/': async ({ incoming }) => {
      const userId = sessions.requireUser(incoming);
      const fields = await readFields(incoming);
      users.change(userId, { game_custom_data: recordText(fields, 'game_custom_data') });
      return { status: 'success' };
    },

    'GET /api/v1/my_notification/': ({ incoming }) => ({
      objects: notifications.list(requireLogin(sessions.find(incoming))),
    }),
    'POST /api/v1/my_notification/mark_as_read/': async ({ incoming }) => {
      const userId = sessions.requireUser(incoming);
      notifications.markAsRead(numberField(await readFields(incoming), 'id', 0), userId);
      return { status: 'success' };
    },

    'GET /api/v1/user/{id}/': ({ params }) => publicUser(users.get(Number(params[0]))),
  };
}

/*
 * Builds the router for the game's accounts and challenges. `signed` wraps a handler so that the
 * app key and the signature are checked before the body is parsed, and `loggedIn` goes on from
 * there to turn the session token into a user id. Both searches pass a list to `search`, which
 * filters, sorts and cuts it by the query. Keys, players and challenges are made once per call of
 * `gameRoutes` and shared by its routes.
 */
import type { AppServer } from '../app-server/AppServer';
import { type Fields, parseFields, readBody } from '../http/body';
import { type Request, Router } from '../http/Router';
import { Challenges } from './Challenges';
import { keepGameKeys } from './keys';
import { Players } from './Players';
import { search } from './search';
import { readHeader, requireApp, requireSignature } from './signature';

interface Call {
  fields: Fields;
  query: URLSearchParams;
  /** Empty when the player is not logged in. */
  session: string;
}

/** The race's backend: accounts with profiles, and the challenges between them. */
export function gameRoutes(app: AppServer, isReversible = false): Router {
  const keys = keepGameKeys(app.store);
  const players = new Players(app);
  const challenges = new Challenges(app, isReversible);

  /** Whatever has no answer is answered with an empty record. */
  const signed =
    (answer: (call: Call) => unknown) =>
    async ({ incoming, path, query }: Request) => {
      requireApp(keys, incoming);
      // The signature is checked over these raw bytes, so parsing waits: an unsigned body that is
      // not JSON gets 401, not 400.
      const body = await readBody(incoming);
      requireSignature(keys, { incoming, path }, body);
      const session = readHeader(incoming, 'x-gamedonia-sessiontoken');
      // Without the empty record, `send` would answer undefined with a bare 204.
      return answer({ fields: parseFields(body.toString()), query, session }) ?? {};
    };
  const loggedIn = (answer: (userId: number, call: Call) => unknown) =>
    signed((call) => answer(players.requireSession(call.session), call));

  return new Router(
    {
      'GET /keys': () => keys,

      'POST /v1/account/create': signed(({ fields }) => players.create(fields)),
      'POST /v1/account/login': ({ incoming }) => {
        requireApp(keys, incoming);
        // The whole header is decoded, so it must hold bare Base64 without a scheme word in front.
        return players.logIn(Buffer.from(readHeader(incoming, 'authorization'), 'base64').toString());
      },
      'POST /v1/account/logout': signed(({ fields }) => players.logOut(fields['X-Gamedonia-SessionToken'])),
      'GET /v1/account/me': loggedIn((userId) => players.get(userId)),
      'PUT /v1/account/update': loggedIn((userId, { fields }) => players.writeProfile(userId, fields)),
      'GET /v1/account/search': signed(({ session, query }) => {
        if (session) players.requireSession(session);
        return search(players.list(!session), query);
      }),

      'POST /v1/data/challenge/create': loggedIn((userId, { fields }) => challenges.create(userId, fields)),
      'PUT /v1/data/challenge/update': loggedIn((userId, { fields }) => challenges.update(userId, fields)),
      'GET /v1/data/challenge/search': loggedIn((userId, { query }) =>
        search(challenges.list(userId), query),
      ),
    },
    ({ code, message }) => ({ code, message }),
  );
}

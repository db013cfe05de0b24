/*
 * Tests the server from outside, with real HTTP requests for accounts, cars, letters, the social
 * network, printed sheets and assets. Nearly all tests share one running server and its store, so
 * they make users of their own instead of counting on an empty one. A small client carries cookie
 * and token from request to request as a browser would. Two tests stand apart: one seeds a store
 * in a folder of its own, the other asks Vite's configuration what pages may read.
 */
import { mkdirSync, writeFileSync } from 'node:fs';
import { get } from 'node:http';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { inflateSync } from 'node:zlib';
import { isFileLoadingAllowed, resolveConfig } from 'vite';
import { afterAll, beforeAll, describe, expect, test } from 'vitest';
import { AppServer } from './app-server/AppServer';
import { letters } from './app-server/letters';
import { seed } from './app-server/seed';
import { type Member, members } from './social/SocialNetwork';
import { TestServer } from './testing/TestServer';

/**
 * Started while the module loads and not in `beforeAll`, because the next line already needs its
 * folder.
 */
const server = await TestServer.start();
const { folder } = server;

// `outside.txt` lies beside the assets, so the request that climbs out of them aims at a file that
// exists. Without it a 404 would prove nothing.
beforeAll(() => {
  mkdirSync(join(folder, 'assets/data'), { recursive: true });
  writeFileSync(join(folder, 'assets/data/all-data.json'), '{}');
  writeFileSync(join(folder, 'outside.txt'), 'secret');
});
afterAll(() => server.remove());

/** A browser with a cookie jar and the session's token. */
class Client {
  cookie = '';
  token = '';

  /**
   * Has to come before requests to the API that change something, as they need the token. The same
   * request also brings the first cookie.
   */
  async start(): Promise<this> {
    this.token = (await this.ask('GET', '/api/v1/my_user/startup/')).answer.csrftoken;
    return this;
  }

  /**
   * A string is sent as it is, which lets tests send broken JSON or a form; anything else becomes
   * JSON. The headers given come last, so a test can replace the token, even with an empty one.
   */
  async ask(method: string, path: string, body?: unknown, headers: Record<string, string> = {}) {
    const response = await fetch(server.root + path, {
      method,
      headers: { Cookie: this.cookie, 'X-CSRFToken': this.token, ...headers },
      body: typeof body === 'string' ? body : JSON.stringify(body),
    });
    // Keeps only the pair before the first semicolon: `a=b; Path=/` becomes `a=b`. An answer
    // without a cookie leaves the old one in place.
    this.cookie = response.headers.get('set-cookie')?.split(';')[0] ?? this.cookie;
    // Read as text first, since a body can be read only once. It is parsed only if the type is
    // exactly `application/json`; pages stay text.
    const text = await response.text();
    // biome-ignore lint/suspicious/noExplicitAny: a test looks into whatever came
    const answer: any = response.headers.get('content-type') === 'application/json' ? JSON.parse(text) : text;
    return { status: response.status, answer };
  }
}

/**
 * Makes each address new, since the users of all tests end up in the same store.
 */
let count = 0;
/**
 * Gives a client that is logged in. The login changes its cookie, but the token from before goes
 * on being used, so the tests count on it staying valid.
 */
async function newUser(): Promise<Client> {
  const client = await new Client().start();
  const account = { email: `driver${++count}@example.org`, password: 'a long road' };
  await client.ask('POST', '/api/v1/my_user/register/', { ...account, first_name: 'Ann', last_name: 'Lee' });
  const { answer } = await client.ask('POST', '/api/v1/my_user/login/', account);
  expect(answer.status).toBe('success');
  return client;
}

const car = {
  name: 'Mine',
  model: 'duxel',
  parts: { hood: { _id: 'h1' } },
  isPublic: true,
  copyable: true,
  licensePlate: '',
};
/**
 * Eight bytes are enough for the server to take it as a picture. The test below compares them with
 * what comes back.
 */
const jpeg = Buffer.from([0xff, 0xd8, 0xff, 0xe0, 1, 2, 0xff, 0xd9]);

test('an account, its cars and their pictures outlive the server', async () => {
  const client = await newUser();
  const { answer: saved } = await client.ask('POST', '/api/v1/my_car/', car);
  const { answer: rendered } = await client.ask('POST', `/api/v1/my_car/render/${saved.id}/`, {
    img: jpeg.toString('base64'),
    custom: false,
  });
  // The client keeps its cookie over the restart, so the answer below also shows that the login
  // itself was stored.
  await server.restart();
  const { answer } = await client.ask('GET', '/api/v1/my_user/startup/');
  expect(answer).toMatchObject({ status: 'authenticated', user: { first_name: 'Ann', totalCars: 1 } });
  // What comes back is shaped differently from what was sent: the parts are JSON text and
  // `isPublic` is called `public`. The one rendering above makes `imageID` 1.
  expect(answer.user.cars[0]).toMatchObject({
    id: saved.id,
    parts: JSON.stringify(car.parts),
    public: true,
    imageID: 1,
    user: { id: answer.user.id },
  });
  const picture = await fetch(`${server.root}/cloud/${rendered.destination}/${rendered.filenames.medium}`);
  expect(Buffer.from(await picture.arrayBuffer())).toEqual(jpeg);
});

test('only the owner changes, renders or deletes a car, and only copyable ones are copied', async () => {
  const [owner, other] = [await newUser(), await newUser()];
  const { id } = (await owner.ask('POST', '/api/v1/my_car/', { ...car, copyable: false })).answer;
  // The awaits in the list run one after the other, so no attempt overlaps another.
  const attempts = [
    await other.ask('PUT', `/api/v1/my_car/${id}/`, car),
    await other.ask('DELETE', `/api/v1/my_car/${id}/`),
    await other.ask('POST', `/api/v1/my_car/render/${id}/`, { img: jpeg.toString('base64') }),
  ];
  expect(attempts.map(({ status }) => status)).toEqual([403, 403, 403]);
  // A refused copy shows in the answer's `status` field, not in the HTTP status as above.
  expect((await other.ask('POST', `/api/v1/car/copy/${id}/`, {})).answer.status).toBe('error');

  // The shared `car` is copyable, so saving it over the first version is what allows the copy that
  // follows.
  await owner.ask('PUT', `/api/v1/my_car/${id}/`, car);
  const copy = await other.ask('POST', `/api/v1/car/copy/${id}/`, { newName: 'Yours' });
  expect(copy.answer.status).toBe('success');
  const { objects } = (await owner.ask('GET', '/api/v1/my_notification/?limit=0')).answer;
  expect(objects).toMatchObject([
    {
      notificationType: 'car-copied',
      messageData: { originalCar: { id, pk: id }, newCar: { name: 'Yours' } },
    },
  ]);
  const mark = { id: objects[0].id };
  // Someone else's notification is answered like one that does not exist. It must still be unread
  // afterwards, so the owner marks it next.
  expect((await other.ask('POST', '/api/v1/my_notification/mark_as_read/', mark)).status).toBe(404);
  await owner.ask('POST', '/api/v1/my_notification/mark_as_read/', mark);
  expect((await owner.ask('GET', '/api/v1/my_notification/?limit=0')).answer.objects).toEqual([]);
});

test('a place brings dealers nearby, once', async () => {
  const client = await newUser();
  await client.ask('POST', '/api/v1/my_car/', car);
  const place = {
    first_name: 'Ann',
    last_name: 'Lee',
    lat: 48,
    lon: 11,
    ignore_email: true,
    ignore_password: true,
  };
  // The same place is sent twice on purpose; a single notification may come of it.
  for (const _ of [1, 2]) await client.ask('PUT', '/api/v1/my_user/update/', place);
  const { objects } = (await client.ask('GET', '/api/v1/my_notification/?limit=0')).answer;
  expect(objects).toHaveLength(1);
  // With 0 digits the latitude may be off by less than 0.5 degrees, which is what nearby means
  // here.
  expect(objects[0].messageData.results[0].Latitude).toBeCloseTo(48, 0);
});

test('a login gets a new cookie, and logging out ends it', async () => {
  const client = await new Client().start();
  // Copies the cookie's text now, because the login below replaces it in the client.
  const [anonymous, { token }] = [client.cookie, client];
  await client.ask('POST', '/api/v1/my_user/register/', { email: 'x@y', password: 'p', first_name: 'X' });
  // Written in capitals, unlike at registration: the case of an address must not matter.
  await client.ask('POST', '/api/v1/my_user/login/', { email: 'X@Y', password: 'p' });
  const loggedIn = client.cookie;
  expect(loggedIn).not.toBe(anonymous);
  await client.ask('GET', '/api/v1/my_user/logout/');
  // Brings back the cookie from before the logout in a new client. The 401 shows that the session
  // has ended on the server and was not merely dropped by the browser.
  const thief = Object.assign(new Client(), { cookie: loggedIn, token });
  expect((await thief.ask('GET', '/api/v1/my_car/')).status).toBe(401);
});

test('the social network opens the account of whoever its token names, and no other', async () => {
  const [mara, other] = members as [Member, Member];
  const visitor = new Client();
  // The body is a form in text, which `ask` passes on untouched. This client never called `start`,
  // as the network's own pages take no token from it.
  await visitor.ask('POST', '/social/login', `answer=login&person=${mara.socialId}`);
  const { userID, accessToken } = (await visitor.ask('GET', '/social/status')).answer.authResponse;
  // Each login starts with a new client, so no earlier session can help it.
  const logIn = async (id: string, token: string) => {
    const client = await new Client().start();
    const login = { platform: 'facebook', id, access_token: token };
    return client.ask('POST', '/api/v1/my_user/social_login/', login);
  };
  // A valid token with another member's id is refused, and so is the right id with a token that
  // was never given out.
  expect((await logIn(other.socialId, accessToken)).status).toBe(403);
  expect((await logIn(userID, 'invented')).status).toBe(403);
  // The one who registered her address first has not shown that it is theirs.
  const stranger = { email: mara.email, password: 'p', first_name: 'Stranger' };
  await (await new Client().start()).ask('POST', '/api/v1/my_user/register/', stranger);
  const { user } = (await logIn(userID, accessToken)).answer;
  expect(user.first_name).toBe(mara.firstName);
  // The second login finds the account that the first one made instead of making another.
  expect((await logIn(userID, accessToken)).answer.user.id).toBe(user.id);

  await visitor.ask('POST', '/social/logout');
  // Logging out of the network ends its token too, although it worked just before.
  expect((await logIn(userID, accessToken)).status).toBe(403);
});

test('a forgotten password is replaced through the link of the letter, once', async () => {
  const client = await new Client().start();
  const account = { email: 'forgetful@example.org', password: 'old', first_name: 'Ann' };
  await client.ask('POST', '/api/v1/my_user/register/', account);
  await client.ask('POST', '/api/v1/my_user/password_reset/', { email: account.email });
  // Takes the first letter on the page, so it counts on the newest being listed first.
  const [, letter] = /src="(\/letters\/\d+\/content)"/.exec((await client.ask('GET', '/letters/')).answer)!;
  const link = /http:[^"]+/.exec((await client.ask('GET', letter!)).answer)![0];
  expect(link).toContain(`${server.root}/reset-password/`);

  // Sent without cookie or token: the link alone is enough to choose a password.
  const choose = (password: string) =>
    fetch(link, { method: 'POST', body: new URLSearchParams({ password }) });
  // Refused without using up the link.
  expect(await (await choose('new')).text()).toContain('8 to 30 characters');
  // Blanks at the ends belong to a password.
  const [first, second] = [await choose(' new one '), await choose('newer one')];
  // With its blanks ` new one ` has 9 characters, without them 7, which would be too short. `newer
  // one` has 9 as well, so only the used link can be the reason for its refusal.
  expect(await first.text()).toContain('is changed');
  expect(await second.text()).toContain('has been used');
  const logIn = async (password: string) =>
    (await client.ask('POST', '/api/v1/my_user/login/', { email: account.email, password })).answer.status;
  expect([await logIn('old'), await logIn('newer one'), await logIn(' new one ')]).toEqual([
    'error',
    'error',
    'success',
  ]);
});

test('a challenge by letter comes from who sends it, and waits for whoever signs up', async () => {
  const sender = await newUser();
  const path = '/api/v1/my_user/redirect_challenge_email/';
  const email = 'invited@example.org';
  const request = {
    subject: 'A race',
    message: 'Race me!',
    url: server.root + path,
    email,
    current_user_id: 1,
  };
  // Sends the same request each time, with single fields replaced where a test wants them wrong.
  const send = (changes = {}) =>
    sender.ask('POST', '/api/v1/my_user/send_challenge_email/', { ...request, ...changes });
  expect((await send({ url: 'http://elsewhere.example/' })).status).toBe(400);
  const { answer } = await send();
  expect(answer).toMatchObject({ status: 'success', first_name: 'invited' });
  // The server runs in this process, so its list of letters can be read directly. The newest
  // stands first.
  expect(letters[0]).toMatchObject({ to: email, text: expect.stringContaining('Ann Lee') });
  // The redirect is not followed, as the address it leads to is what is tested.
  const link = await fetch(server.root + letters[0]!.button.address, { redirect: 'manual' });
  // The challenge travels behind the `#`, so that sign is cut off before the rest is read like a
  // query. The root serves as base in case the location is only a path.
  const { hash } = new URL(link.headers.get('location')!, server.root);
  expect(new URLSearchParams(hash.slice(1)).get('link')).toBe(
    `talvino://challenge?challengeId=${answer.challengeId}`,
  );

  const account = { email, password: '', first_name: 'Ivy' };
  // The first registration takes over the account that the challenge made for this address, so its
  // id is the opponent's. After that the address is taken, and a second one fails.
  const register = (password: string) =>
    sender.ask('POST', '/api/v1/my_user/register/', { ...account, password });
  expect((await register('p')).answer.user).toMatchObject({ id: answer.opponent_id, first_name: 'Ivy' });
  expect((await register('q')).answer.status).toBe('error');
});

test('each user has a password of their own for the game', async () => {
  const path = '/api/v1/my_user/game_password/';
  expect((await (await new Client().start()).ask('GET', path)).status).toBe(401);
  const passwords = [await newUser(), await newUser()].map(
    async (client) => (await client.ask('GET', path)).answer,
  );
  // The two requests were started together by `map`, which gives promises and not answers.
  const [first, second] = await Promise.all(passwords);
  // From `!` to `~` are the printable ASCII characters without the blank, 16 of them here.
  expect(first.password).toMatch(/^[!-~]{16}$/);
  expect(first.password).not.toBe(second.password);
});

test('a first start that breaks off leaves the store to the next one', async () => {
  // A server of its own in an empty folder, as the shared store already has users.
  const fresh = new AppServer(join(folder, 'fresh'));
  const sample = { name: 'Red', model: 'duxel', parts: {}, picture: 'red.jpg' };
  // The first car is good and the second has an unknown model, so seeding breaks off halfway.
  await expect(seed(fresh, [sample, { ...sample, model: 'none' }])).rejects.toThrow('none');
  // Had the broken attempt left the store looking filled, this would give undefined, as the next
  // line does once seeding has succeeded.
  expect(await seed(fresh, [sample, sample])).toBeDefined();
  expect(await seed(fresh, [sample])).toBeUndefined();
  fresh.close();
});

test('pages can read the sources, but not the accounts beside them', async () => {
  const project = fileURLToPath(new URL('../../', import.meta.url));
  // Loads the project's real configuration, so a change there that opens the data folder makes
  // this test fail.
  const config = await resolveConfig({ configFile: `${project}vite.config.ts` }, 'serve');
  const mayRead = (file: string) =>
    isFileLoadingAllowed({ ...config.environments.client!, ...config }, project + file);
  // The `-wal` file is SQLite's write-ahead log. It holds recent changes to the accounts, so it
  // has to be closed to pages as well.
  expect(['mobile/src/entry.ts', '.data/app.sqlite', '.data/app.sqlite-wal'].map(mayRead)).toEqual([
    true,
    false,
    false,
  ]);
});

// Each row is a request and the status it must get. The headers at the end of a row replace those
// of the client, which is how the first one goes without a token.
describe('what is refused changes nothing and leaves the server up', () => {
  const text = (length: number) => 'x'.repeat(length);
  test.each<
    [
      name: string,
      status: number,
      method: string,
      path: string,
      body?: unknown,
      headers?: Record<string, string>,
    ]
  >([
    ['no token', 403, 'POST', '/api/v1/my_car/', car, { 'X-CSRFToken': '' }],
    ['broken JSON', 400, 'POST', '/api/v1/my_car/', '{"name":'],
    ['a list for a record', 400, 'POST', '/api/v1/my_car/', [car]],
    ['a number for a name', 400, 'POST', '/api/v1/my_car/', { ...car, name: 7 }],
    ['parts as text', 400, 'POST', '/api/v1/my_car/', { ...car, parts: '{}' }],
    ['an unknown edition', 400, 'POST', '/api/v1/my_car/', { ...car, model: '../duxel' }],
    ['a body over the limit', 413, 'POST', '/api/v1/my_car/', { ...car, name: text(300_000) }],
    ['an unknown car', 404, 'PUT', '/api/v1/my_car/999999/', car],
    ['a car that is no number', 404, 'DELETE', '/api/v1/my_car/1%20OR%201=1/'],
    ['a picture that is none', 400, 'POST', '/api/v1/my_car/render/1234/', { gif: true, img: 'bm8=' }],
    ['half a picture', 400, 'POST', '/api/v1/my_car/render/1234/', { gif: true, img: btoa('GIF89a') }],
    ['no picture', 400, 'POST', '/api/v1/my_car/save_rezezi_image/', {}],
    [
      'parts without end',
      400,
      'POST',
      '/api/v1/my_car/',
      `{"model":"duxel","parts":{"hood":${'['.repeat(1e5)}${']'.repeat(1e5)}}}`,
    ],
    ['an order that every object knows', 400, 'GET', '/api/v1/car/?order_by=constructor'],
    ['an order that is SQL', 400, 'GET', '/api/v1/car/?order_by=id;DROP'],
    ['a form without photo', 400, 'POST', '/api/v1/my_user/photo/?format=json', 'x'],
    ['another method', 405, 'PATCH', '/api/v1/my_car/'],
    ['a letter to no address', 400, 'POST', '/pdf/email/', { user_email: 'Lee' }],
    ['writing to an asset', 405, 'PUT', '/assets/data/all-data.json', {}],
    ['a path out of the assets', 404, 'GET', '/assets/..%2foutside.txt'],
    ['a broken escape', 400, 'GET', '/assets/%E0%A4'],
    ['an asset that nobody makes', 404, 'GET', '/assets/none.json'],
    ['a login without a network to vouch for it', 403, 'POST', '/api/v1/my_user/social_login/', { id: '1' }],
  ])('%s: %i', async (_name, status, method, path, body, headers) => {
    const client = await newUser();
    // The cars sent in the rows are public, so one that was saved in spite of the refusal would
    // raise this total.
    const before = (await client.ask('GET', '/api/v1/car/')).answer.meta.total_count;
    expect((await client.ask(method, path, body, headers)).status).toBe(status);
    // That this request is answered at all shows that the server is still up.
    expect((await client.ask('GET', '/api/v1/car/')).answer.meta.total_count).toBe(before);
  });
});

test('a car with unusual names and no picture gets its whole sheet', async () => {
  const client = await new Client().start();
  // The name has a backslash and a parenthesis, which mean something in PDF text, letters that the
  // fonts lack, and more length than a line holds. The parts have broken JSON, an empty name and
  // none at all.
  const { answer } = await client.ask('POST', '/pdf/', {
    name: `Łódź \\( 東京 ${'x'.repeat(150)}`,
    model: 'Talvino duxel',
    image: '/cloud/car/none.jpg',
    parts: {
      colors: { category: 'Colors', name: '', customData: '{"diffuse":' },
      'license-plates': { category: 'License Plates', name: 'Standard Plate', customData: { text: 'ÆØ' } },
      hood: { category: 'Hoods', name: 'Ğ' },
      nameless: { category: 'Hoods' },
    },
  });
  // Latin-1 gives one character for each byte, so the binary file can be searched as text and
  // turned back without loss.
  const sheet = Buffer.from(await (await fetch(`${server.root}/cloud/${answer.pdf_url}`)).arrayBuffer());
  const source = sheet.toString('latin1');
  // The `\b` keeps `/Type /Pages`, the list of pages, from being counted as a page.
  expect(source.match(/\/Type \/Page\b/g)).toHaveLength(1);
  // Each font lists the letters that are written with it.
  const streams = [...source.matchAll(/FlateDecode\n>>\nstream\n(.*?)\nendstream/gs)];
  const letters = streams.map(([, bytes = '']) =>
    inflateSync(Buffer.from(bytes, 'latin1')).toString('latin1'),
  );
  // Capitals are looked for because the name is printed in them: `ź` turns up as `Ź`. The question
  // mark stands in for letters that cannot be written, such as the Japanese ones.
  for (const letter of 'ŁÓŹ?ÆØĞ') {
    // Four hexadecimal digits, as the fonts list them: `Ł` is `0141`, `?` is `003f`.
    const code = letter.charCodeAt(0).toString(16).padStart(4, '0');
    expect(letters.join(), letter).toContain(`<${code}>`);
  }
});

test('anybody with a token may leave a GIF, also without a car', async () => {
  const client = await new Client().start();
  // The empty id makes the path `render//`, as it is when the car was never saved.
  for (const id of ['1234', '']) {
    const { answer } = await client.ask('POST', `/api/v1/my_car/render/${id}/`, {
      gif: true,
      img: btoa('GIF89a;'),
    });
    // The closing semicolon, which ends a GIF, is what sets this picture apart from the half one
    // refused above.
    expect(answer).toMatchObject({ destination: 'gif' });
  }
});

test('whoever offers a newer protocol is answered in this one', async () => {
  // These two headers are not the caller's to set with `fetch`, so the request is made with `get`
  // from `node:http`.
  const headers = { Connection: 'Upgrade', Upgrade: 'h2c' };
  // The body is read and dropped by `resume`; without that `end` would never come and the test
  // would hang.
  const status = await new Promise((resolve, reject) =>
    get(`${server.root}/assets/data/all-data.json`, { headers }, (answer) =>
      answer.resume().on('end', () => resolve(answer.statusCode)),
    ).on('error', reject),
  );
  expect(status).toBe(200);
});

test('the asset tree also answers to a doubled slash', async () => {
  // The file is the one written in `beforeAll`; only the second slash makes this path unusual.
  expect((await fetch(`${server.root}/assets//data/all-data.json`)).status).toBe(200);
});

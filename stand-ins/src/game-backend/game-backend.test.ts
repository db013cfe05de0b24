/*
 * Tests the game backend over HTTP through the app's own Transport: accounts, profiles, the
 * leaderboard and challenges. One server is started and seeded for all tests, so what one test
 * writes is still there for the next. ask turns the callbacks into a promise, and enter logs a
 * sample person in and returns calls bound to that session. The challenge tests use different
 * pairs of sender and receiver where leftovers would spoil a search.
 */
import { settings } from '@talvino/customizer/settings';
import { type GameKeys, Transport } from '@talvino/mobile/util/gamedonia/GamedoniaRequest';
import { searchPath } from '@talvino/mobile/util/gamedonia/searchPath';
import { socialEmail } from '@talvino/mobile/util/gamedonia/socialEmail';
import { type ChallengeRecord, challengeStatus } from '@talvino/renderer/game/types';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { seed } from '../app-server/seed';
import { people } from '../people/people';
import { TestServer } from '../testing/TestServer';

const { PENDING, PLAYED, EXPIRED, RETURNED_CREDITS, DONE, EXPIRED_AND_ACKNOWLEDGED } = challengeStatus;
const DAY = 24 * 60 * 60 * 1000;
/**
 * Awaited while the module loads, because app and root are taken from it below, before any hook
 * runs.
 */
const server = await TestServer.start();
afterAll(() => server.remove());
const { app, root } = server;
/** The app's own, so that both sides are held against each other. */
const transport = new Transport();
/**
 * The cast promises the compiler that there are at least three people. Their order in the list
 * decides who gets which name here.
 */
const [mara, anneke, lerato] = people as [(typeof people)[0], (typeof people)[0], (typeof people)[0]];

// Has to be done before the first request: the people must exist, and the app's settings must
// point to this server.
beforeAll(async () => {
  await seed(app, []);
  settings.DB_URL = root;
});

/** What came, or by which code it was refused. */
type Asked<T> = Promise<T | number>;
/**
 * A refusal resolves as well, to a number, so tests can compare it directly. The code in the
 * answer's body goes before the HTTP status: a second account gives 10001, while a refusal without
 * a code gives its status, such as 403.
 */
const ask = <T>(
  send: (callbacks: {
    success: (answer: T) => void;
    error: (status: number, text: string) => void;
  }) => unknown,
) =>
  new Promise<T | number>((resolve) => {
    send({ success: resolve, error: (status, text) => resolve(JSON.parse(text || '{}').code ?? status) });
  });

/**
 * Asks the running app itself, by the user who has the address at this moment; the address must be
 * known.
 */
const passwordOf = (email: string) => app.gamePasswords.of(app.users.findByEmail(email)!);

/**
 * The login token travels encoded in the authorization argument. The argument after it, for the
 * session token, is null, as there is no session yet.
 */
function logIn(loginToken: string): Asked<{ session_token: string }> {
  const authorization = transport.encodeBase64(loginToken);
  return ask((callbacks) => transport.post('/v1/account/login', '', null, authorization, null, callbacks));
}

/** One of the sample people, with what they may ask for. */
async function enter({ email }: { email: string }) {
  // Has the form that Players.logIn splits at "|".
  const answer = await logIn(`email|${email}|${passwordOf(email)}`);
  // Throws instead of passing the number on, so a failed log-in is not mistaken for the result
  // under test.
  if (typeof answer === 'number') throw new Error(`${email} is refused: ${answer}`);
  const sessionToken = answer.session_token;
  return {
    id: app.users.findByEmail(email)!.id,
    sessionToken,
    search: (query: object): Asked<ChallengeRecord[]> =>
      ask((callbacks) =>
        transport.get(
          searchPath('/v1/data/challenge/search', JSON.stringify(query)),
          '',
          sessionToken,
          callbacks,
        ),
      ),
    create: (body: object): Asked<ChallengeRecord> =>
      ask((callbacks) =>
        transport.post('/v1/data/challenge/create', '', body, null, sessionToken, callbacks),
      ),
    update: (body: object): Asked<object> =>
      ask((callbacks) => transport.put('/v1/data/challenge/update', '', body, null, sessionToken, callbacks)),
  };
}

/**
 * Sends no date, so the backend finds no earlier challenge to return, and each call makes a new
 * one. A refusal throws, as the tests that use this need a challenge to go on with.
 */
async function challenge(from: Awaited<ReturnType<typeof enter>>, to: Awaited<ReturnType<typeof enter>>) {
  const sent = await from.create({ user: { userId: from.id }, opponent: { userId: to.id }, bet: 500 });
  if (typeof sent === 'number') throw new Error(`The challenge is refused: ${sent}`);
  return sent;
}

test('who has neither the key nor the secret is refused', async () => {
  // The right keys are fetched first and then spoilt one at a time, so each refusal below comes
  // from a single wrong key.
  const keys: GameKeys = await (await fetch(`${settings.DB_URL}/game/keys`)).json();
  const search = (changed: Partial<GameKeys>) =>
    ask((callbacks) => new Transport({ ...keys, ...changed }).get('/v1/account/search', '', null, callbacks));
  // With unchanged keys the search must work; otherwise the two refusals would prove nothing.
  expect(await search({})).toHaveLength(people.length);
  expect(await search({ gameSecret: 'a guess' })).toBe(401);
  expect(await search({ devNormal: 'a guess' })).toBe(401);
});

test('the leaderboard comes in order, and tells strangers no addresses', async () => {
  // Sorts by points, highest first, and strips the answers down to the profiles; the number of a
  // refusal passes through as it is.
  const rank = (query: object, limit = 0, skip = 0, sessionToken: string | null = null) =>
    ask<{ profile: { nameFirst: string; points: number; email?: string } }[]>((callbacks) => {
      const sort = JSON.stringify({ 'profile.points': -1 });
      const path = searchPath('/v1/account/search', JSON.stringify(query), limit, sort, skip);
      transport.get(path, '', sessionToken, callbacks);
    }).then((found) => (typeof found === 'number' ? found : found.map(({ profile }) => profile)));
  // The expected order is worked out from the sample people. Skipping 1 and taking 3 gives places
  // two to four, which is slice(1, 4).
  const points = people.map((person) => person.points).sort((a, b) => b - a);
  expect(await rank({}, 3, 1)).toMatchObject(points.slice(1, 4).map((points) => ({ points })));
  // One pattern for two people: upper and lower case must not matter, and "ANNE" needs to match
  // just a part of the name.
  const named = { $or: [{ 'profile.nameFirst': { $regex: 'ANNE|lerato', $options: 'i' } }] };
  expect(await rank(named)).toMatchObject([{ nameFirst: 'Anneke' }, { nameFirst: 'Lerato' }]);

  const friend = { 'profile.email': { $in: [socialEmail(lerato.socialId!)] } };
  // Leaving the address out of the answer would not be enough, as a stranger could still test
  // guesses by searching for them. So the search itself must find nobody without a session.
  expect(await rank(friend)).toEqual([]);
  expect(await rank(friend, 0, 0, (await enter(mara)).sessionToken)).toMatchObject([{ nameFirst: 'Lerato' }]);
});

test('of two phones that write a profile at once, the second one has to read it again', async () => {
  const { id: userId, sessionToken } = await enter(mara);
  // Sends the next revision with hardly any profile around it, as the number is what matters here.
  const write = (revision: number) =>
    ask((callbacks) =>
      transport.put('/v1/account/update', '', { userId, revision }, null, sessionToken, callbacks),
    );
  // The writes run one after the other. The first 1 follows 0, the second 1 comes when 2 is due
  // and gets 412, and 2 then fits.
  expect([await write(1), await write(1), await write(2)]).toEqual([{}, 412, {}]);
});

test('a search that would never end is broken off', async () => {
  // The inner and the outer "+" can divide the same letters in a vast number of ways. In a text
  // without "!" each of them fails at the end, and a backtracking matcher tries them one by one.
  const query = JSON.stringify({ 'profile.imageURL': { $regex: '^(([a-z/])+.)+!$' } });
  const endless = ask((callbacks) =>
    transport.get(searchPath('/v1/account/search', query), '', null, callbacks),
  );
  expect(await endless).toBe(400);
});

test('a record that is nested without end is refused', async () => {
  const { id, create } = await enter(mara);
  // Just 6000 characters, so the depth is the trouble here and not the size.
  const race = JSON.parse(`${'['.repeat(3000)}${']'.repeat(3000)}`);
  // The opponent has another id because challenging oneself is answered with 400 too, and the test
  // would then pass for the wrong reason.
  expect(await create({ user: { userId: id }, opponent: { userId: id + 1 }, race })).toBe(400);
});

test('an account is opened by its owner only, by either address', async () => {
  // The social address and the ordinary one lead to the same user, so the same password has to
  // open both.
  const social = `email|${socialEmail(lerato.socialId!)}|`;
  expect(await logIn(social + passwordOf(lerato.email))).toMatchObject({ session_token: expect.any(String) });
  expect(await logIn(social + passwordOf(mara.email))).toBe(403);
  // The text "null" is a token that no session has; the code is that of a refused session.
  expect(await logIn('session_token|null')).toBe(10017);

  const email = 'new@example.org';
  // Added to the app server's users only. There is no game profile yet, so the right password
  // gives 10010, no such account, and not 403.
  const { id } = app.users.add({ email, passwordHash: '-', firstName: 'New', lastName: '' })!;
  const credentials = { type: ['mail'], email, password: passwordOf(email) };
  expect(await logIn(`email|${email}|${credentials.password}`)).toBe(10010);
  const create = (userId: number) =>
    ask((callbacks) =>
      transport.post('/v1/account/create', '', { credentials, profile: { userId } }, null, null, callbacks),
    );
  // The password is right, but the profile names another user. Nothing may be written, or the next
  // line would meet an existing account.
  expect(await create(id - 1)).toBe(403);
  expect(await create(id)).toEqual({});
  expect(await create(id)).toBe(10001);

  // The address passes to a new user. The old password belongs to the user who moved away, so it
  // must not open the account of whoever has the address now.
  app.users.change(id, { email: 'moved@example.org' });
  app.users.add({ email, passwordHash: '-', firstName: 'Next', lastName: '' });
  expect(await logIn(`email|${email}|${credentials.password}`)).toBe(403);
});

test('a challenge that the other player could not open is refused', async () => {
  const [{ id, create }, receiver] = [await enter(anneke), await enter(mara)];
  const [user, opponent] = [{ userId: id }, { userId: receiver.id }];
  // The names must be text, since the receiver's app shows them; a number and a record are both
  // refused.
  expect(await create({ user: { ...user, nameFirst: 5 }, opponent })).toBe(400);
  expect(await create({ user, opponent: { ...opponent, nameLast: {} } })).toBe(400);
  // The same person on both sides is refused.
  expect(await create({ user, opponent: user })).toBe(400);
  const sent = (await create({ user, opponent })) as ChallengeRecord;
  // "me" is none of the outcomes that the race's config knows.
  expect(await receiver.update({ ...sent, status: PLAYED, winner: 'me' })).toBe(400);
});

test('only its two players change a challenge, each what is theirs, and once', async () => {
  const [sender, receiver, stranger] = [await enter(mara), await enter(anneke), await enter(lerato)];
  // The opponent sends this in the other player's name, which is allowed only where Challenges is
  // made reversible.
  const forged = { user: { userId: sender.id }, opponent: { userId: stranger.id }, bet: 500 };
  expect(await stranger.create(forged)).toBe(403);

  const sent = await challenge(sender, receiver);
  // The bet differs on purpose from the 500 that was sent; the last check shows that an update
  // cannot raise it. The key stands for the phone that reports.
  const played = { ...sent, status: PLAYED, winner: 0, bet: 9000, key: 'phone' };
  expect(await stranger.update(played)).toBe(403);
  // A stranger's search is not refused but comes back empty, as if there were no such challenge.
  expect(await stranger.search({ 'user.userId': sender.id })).toEqual([]);
  // The sender is one of the two players, but ending the race is up to the receiver.
  expect(await sender.update(played)).toBe(403);
  // Still pending, so the refused attempts have left no trace.
  expect(await receiver.search({ 'opponent.userId': receiver.id, status: PENDING })).toMatchObject([
    { _id: sent._id },
  ]);
  expect(await receiver.update(played)).toEqual({});
  const done = { ...sent, status: DONE, key: 'phone' };
  // Works only after the line before, since DONE can follow nothing but PLAYED.
  expect(await sender.update(done)).toEqual({});
  // Neither has heard the answer. Another phone of theirs must not be paid, too.
  for (const [player, told] of [[receiver, played] as const, [sender, done] as const]) {
    // The same key marks a repetition, which is accepted without effect. The challenge is DONE by
    // now, so the receiver's report passes by its key alone and not by the state.
    expect(await player.update(told)).toEqual({});
    // A different key is no repetition, and the state has moved on, so this is a conflict.
    expect(await player.update({ ...told, key: 'tablet' })).toBe(409);
  }
  expect(await sender.search({ 'opponent.userId': receiver.id })).toMatchObject([
    { status: DONE, winner: 0, bet: 500 },
  ]);
});

test('a challenge that is sent again, since its answer was lost, is the same one', async () => {
  const [{ id, create }, receiver] = [await enter(lerato), await enter(mara)];
  // Everything but the date stays the same from call to call, so the ids compared below depend on
  // it alone.
  const send = async (date: string) => {
    const sent = await create({ user: { userId: id }, opponent: { userId: receiver.id }, date });
    return (sent as ChallengeRecord)._id;
  };
  const first = await send('2026-01-01');
  expect(await send('2026-01-01')).toBe(first);
  expect(await send('2026-01-02')).not.toBe(first);
});

test('the sender of an expired challenge gets the bet back, even if the receiver has seen it first', async () => {
  const [sender, receiver] = [await enter(lerato), await enter(anneke)];
  const sent = await challenge(sender, receiver);
  // Moves the sending back by eight days, one more than a challenge lives, instead of waiting.
  app.store.prepare('UPDATE game_challenges SET sent = sent - ? WHERE id = ?').run(8 * DAY, sent._id);
  const here = { 'user.userId': sender.id, 'opponent.userId': receiver.id };
  // Nothing runs in the background: it is this search that marks the old challenge as expired.
  expect(await receiver.search(here)).toMatchObject([{ status: EXPIRED }]);
  // The answer is not looked at here; the next search shows whether the change was taken.
  await receiver.update({ ...sent, status: EXPIRED_AND_ACKNOWLEDGED });
  expect(await receiver.search(here)).toMatchObject([{ status: EXPIRED_AND_ACKNOWLEDGED }]);
  // The sender still sees EXPIRED, the sign that the bet can be fetched, although the stored state
  // is the acknowledged one.
  expect(await sender.search(here)).toMatchObject([{ status: EXPIRED }]);
  // Both states of an expired challenge lead here, so it does not matter that the receiver was
  // first.
  expect(await sender.update({ ...sent, status: RETURNED_CREDITS })).toEqual({});
});

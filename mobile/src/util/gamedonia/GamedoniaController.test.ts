/*
 * Runs the client of the race's backend together with the real race, user and data controllers,
 * while `fakeFetch` holds requests back in `asked` until a test answers them. A test brings a user
 * in with `enterApp` or `login`, takes requests out with `next` and answers them in the order it
 * wants to try, so that late, lost and refused answers can be played exactly. The controllers, the
 * queue and the storage keys begin anew before each test, but the manual clock is shared and only
 * moves on. A request nobody takes does not fail a test, as `next` looks just for its own path.
 */
import { CurrentUser } from '@talvino/customizer/model/CurrentUser';
import { Notification } from '@talvino/customizer/model/Notification';
import { rendererLink } from '@talvino/customizer/rendererLink';
import { settings } from '@talvino/customizer/settings';
import { storage } from '@talvino/host/storage';
import { UserData } from '@talvino/renderer/controllers/account/UserData';
import { DataProvider } from '@talvino/renderer/controllers/data-provider/DataProvider';
import { RaceController } from '@talvino/renderer/controllers/race/RaceController';
import type { ViewsAndUI } from '@talvino/renderer/controllers/ViewsAndUI';
import type { ChallengeRecord } from '@talvino/renderer/game/types';
import { Paths } from '@talvino/renderer/util/Paths';
import { ManualTime, useTimeSource } from '@talvino/time';
import { afterAll, beforeEach, expect, test, vi } from 'vitest';
import { handleOpenURL } from '../../emailChallenge';
import { GamedoniaController } from './GamedoniaController';

/**
 * A request that is held open: its promise settles when a test calls `answer` or when the caller
 * aborts it.
 */
interface Asked {
  path: string;
  token?: string;
  body: Record<string, unknown>;
  answer: (body: unknown, status?: number) => void;
}

/**
 * `vi.waitFor` looks again after 1 ms of real time, not of the manual clock, which keeps the long
 * chains of requests quick.
 */
const SOON = { interval: 1 };
const clock = new ManualTime();
let controller: ViewsAndUI;
let client: GamedoniaController;
let asked: Asked[];

function fakeFetch(url: string, { method = 'GET', headers, body, signal }: RequestInit): Promise<Response> {
  // Cuts the address up to `/game/` or `/my_user/`, and the query from its `?`, so
  // `/api/v1/my_user/game_password/` is asked for as `GET game_password/`. What a search looks for
  // is therefore not visible to the tests.
  const path = `${method} ${url.replace(/^.*?\/(game|my_user)\/|\?.*/g, '')}`;
  // The keys are answered at once and never enter `asked`, so no test has to reckon with them.
  if (path === 'GET keys')
    return Promise.resolve(Response.json({ gameSecret: 's', devNormal: 'd', prodNormal: 'p' }));
  return new Promise((resolve, reject) => {
    // Without this a request that the client gives up would stay pending for ever, and what waits
    // for its end would never go on.
    signal?.addEventListener('abort', reject);
    asked.push({
      path,
      token: (headers as Record<string, string>)['X-Gamedonia-SessionToken'],
      body: JSON.parse(String(body ?? '{}')),
      answer: (answer, status = 200) => resolve(Response.json(answer, { status })),
    });
  });
}

/** Waits until the backend is asked this. */
const next = (path: string) =>
  vi.waitFor(() => {
    // Of several requests with the same path the oldest is taken. The others keep their place, so
    // requests that run side by side can be answered in either order.
    const at = asked.findIndex((request) => request.path === path);
    // Throwing is what makes `vi.waitFor` try again; the last message is the one shown when time
    // runs out.
    if (at === -1) throw new Error(`Nobody asks ${path}, but ${asked.map((request) => request.path)}.`);
    // Taking the request out means that a second `next` with the same path waits for a new
    // request.
    return asked.splice(at, 1)[0]!;
  }, SOON);

beforeEach(() => {
  for (const method of ['log', 'warn', 'error'] as const) vi.spyOn(console, method).mockReturnValue();
  vi.stubGlobal('fetch', fakeFetch);
  settings.DB_URL = 'http://app.test';
  useTimeSource(clock);
  // The storage outlives a test, so a session, a social id or unsent bookings would otherwise
  // reach the next one. They go before the controllers are built.
  for (const key of ['gamedonia_sToken', 'user_fb_id', 'raceLedger']) storage.removeItem(key);
  asked = [];
  // Just the parts of the app that these tests touch. The controllers below are hung on this same
  // object, through which the client finds `race`, `userData` and `dataProvider`.
  controller = {
    paths: new Paths(),
    mobile: true,
    alert: vi.fn(),
    navigation: { go: vi.fn() },
    // The curtain counts as already up: the callback runs at once, unless a test replaces this.
    whenPreloaderHidden: (then: () => void) => then(),
  } as unknown as ViewsAndUI;
  controller.dataProvider = new DataProvider(controller);
  controller.userData = new UserData(controller);
  controller.userData.setNotificationClass(Notification);
  controller.race = new RaceController(controller);
  controller.race.init();
  client = new GamedoniaController(controller);
  controller.gamedoniaCtl = client;
});
afterAll(() => useTimeSource());

/**
 * The 700 credits are the starting point for the sums in the tests below.
 */
const profile = (userId: number, points = 0) => ({ userId, points, userCredits: 700, nameFirst: 'Ann' });

/** The app's own login, which that to the game follows. */
function enterApp(userId: number, email = `${userId}@example.org`): void {
  // The id and the address are set before the flag, because a login by e-mail without an address
  // logs the user out instead.
  const { userData } = controller;
  userData.changeUserId(userId);
  userData.changeUserEmailAddress(email);
  userData.changeUserLoggedIn(true);
}

function leaveApp(): void {
  // What this user has asked is never answered.
  asked = [];
  // The queue was emptied before this, so the logout that leaving brings about can still be found
  // by `next`.
  controller.userData.changeUserId('');
  controller.userData.changeUserLoggedIn(false);
}

const history = async () => (await next('GET v1/data/challenge/search')).answer([]);

/**
 * The short way in: the login by session succeeds, so no password is asked for. It ends with 40
 * points, 700 credits and no challenges, and waits for `isLogged` because answers take effect only
 * some promises later.
 */
async function login(userId: number, token: string) {
  enterApp(userId);
  (await next('POST v1/account/login')).answer({ session_token: token });
  (await next('GET v1/account/me')).answer({ profile: profile(userId, 40) });
  await history();
  await vi.waitFor(() => expect(controller.race.isLogged()).toBe(true), SOON);
}

const getPoints = () => controller.userData.data.totalPoints;

test('what was booked goes on top of the profile, once, also when its answer was lost', async () => {
  await login(1, 'ann');
  controller.race.book({ points: 5 });
  expect(getPoints()).toBe(45);
  // Another phone of hers has written 100 points meanwhile.
  (await next('GET v1/account/me')).answer({ profile: { ...profile(1, 140), revision: 7 } });
  // The write builds on the profile just read, not on the 45 shown here: 140 + 5 = 145, and
  // revision 7 becomes 8. The id under this phone's key marks the booking as included.
  const write = await next('PUT v1/account/update');
  expect(write.body).toMatchObject({
    userId: 1,
    points: 145,
    revision: 8,
    booked: { [controller.race.ledger.phone]: [expect.any(String)] },
  });
  // Booked while the first write is still open, so it is not part of that write.
  controller.race.book({ points: 1 });
  // The write counts as failed here, yet the next profile read is the written one. Its `booked`
  // has the id of the 5 points, so only the 1 is added: 145 + 1 = 146, not 151.
  write.answer('lost', 502);
  (await next('GET v1/account/me')).answer({ profile: { ...write.body } });
  expect((await next('PUT v1/account/update')).body.points).toBe(146);
  expect(getPoints()).toBe(146);
});

test('what could not be sent waits for its user, whoever uses the phone meanwhile', async () => {
  enterApp(1);
  // A 503 brings no code that leads on to the password, so the user stays logged out of the race
  // while booking.
  (await next('POST v1/account/login')).answer('down', 503);
  controller.race.book({ points: 5, game: { parts: { tires: [2] } } });
  leaveApp();
  await login(2, 'ben');
  // Ben sees his own 40 points, and nothing of the first user's 5 is listed under his id.
  expect([getPoints(), controller.race.ledger.of(2)]).toEqual([40, []]);
  leaveApp();
  await login(1, 'ann');
  expect(getPoints()).toBe(45);
  (await next('GET v1/account/me')).answer({ profile: profile(1, 40) });
  const { body, token } = await next('PUT v1/account/update');
  // The token shows that the booking went out in its owner's session, not in the one Ben had.
  expect([body, token]).toMatchObject([{ points: 45, gameData: { game: { parts: { tires: [2] } } } }, 'ann']);
});

test('a login to the race that has failed is tried again with the next look for news', async () => {
  enterApp(1);
  (await next('POST v1/account/login')).answer('down', 503);
  // The failure has to be dealt with before the next look, or that look would meet a login still
  // under way.
  await vi.waitFor(() => expect(console.warn).toHaveBeenCalled());
  CurrentUser.extraNotificationCallback!();
  (await next('POST v1/account/login')).answer({ session_token: 'ann' });
  (await next('GET v1/account/me')).answer({ profile: profile(1) });
  await history();
  await vi.waitFor(() => expect(controller.race.isLogged()).toBe(true), SOON);
});

test('what the user has earned on another phone shows with the next look for news', async () => {
  await login(1, 'ann');
  // The race is logged in, so this look reads the profile again instead of logging in.
  CurrentUser.extraNotificationCallback!();
  (await next('GET v1/account/me')).answer({ profile: profile(1, 140) });
  await vi.waitFor(() => expect(getPoints()).toBe(140), SOON);
});

test('a request without an answer ends, and the next try can begin', async () => {
  await login(1, 'ann');
  controller.race.book({ points: 5 });
  await next('GET v1/account/me');
  // Moves the manual clock past the request's time limit without real waiting. The abort rejects
  // the promise, and only then can the second request for the profile come.
  clock.advance(30_000);
  controller.race.updateUserProfile();
  await next('GET v1/account/me');
});

test('the session that another user left behind is not used', async () => {
  storage.setItem('gamedonia_sToken', 'ann');
  enterApp(2);
  // The session itself is accepted; it is the profile's `userId` 1, where user 2 is expected, that
  // gives it away. The client then drops the token and turns to the password.
  (await next('POST v1/account/login')).answer({ session_token: 'ann' });
  (await next('GET v1/account/me')).answer({ profile: profile(1, 900) });
  (await next('GET game_password/')).answer({ password: 'secret' });
  // A cleared session is kept as the text 'null', so the comparison is with a string.
  expect(storage.getItem('gamedonia_sToken')).toBe('null');
  expect(getPoints()).toBe(0);
  expect(controller.race.isLogged()).toBe(false);
});

test('a late logout does not end the session of the next user', async () => {
  await login(1, 'ann');
  leaveApp();
  const logout = await next('POST v1/account/logout');
  enterApp(2);
  // This code sends the client from the session to the login by e-mail, hence the password that is
  // asked for next.
  (await next('POST v1/account/login')).answer({ code: 10017 }, 401);
  (await next('GET game_password/')).answer({ password: 'secret' });
  (await next('POST v1/account/login')).answer({ session_token: 'ben' });
  (await next('GET v1/account/me')).answer({ profile: profile(2) });
  await history();
  // Ben's token is already stored by now. The logout forgot its own token when it was sent, so its
  // answer has nothing left to clear.
  logout.answer({});
  await vi.waitFor(() => expect(controller.race.isLogged()).toBe(true), SOON);
  expect(storage.getItem('gamedonia_sToken')).toBe('ben');
});

test('a new user gets an account with what they have earned before', async () => {
  const badge = controller.dataProvider.getBadgeByName('first-race')!;
  // Booked before anybody has logged in; it has to end up in the account created below.
  controller.race.book({ userCredits: badge.credits, game: { badges: [badge] } });
  enterApp(3);
  (await next('POST v1/account/login')).answer({ code: 10017 }, 401);
  (await next('GET game_password/')).answer({ password: 'secret' });
  // The session was refused first, and now the address is unknown too, which leads to a new
  // account. The password is asked for anew at each step: for this login, for the account, and
  // after it for the login there.
  (await next('POST v1/account/login')).answer({ code: 10010 }, 404);
  (await next('GET game_password/')).answer({ password: 'secret' });
  const { body, answer } = await next('POST v1/account/create');
  expect(body).toMatchObject({
    credentials: { type: ['mail'], email: '3@example.org', password: 'secret' },
    profile: { userId: 3, userCredits: 10200, usesFacebook: false, gameData: { game: { badges: [badge] } } },
  });
  answer({});
  await next('GET game_password/');
});

test('who moves to another address takes everything along; the social network has its own', async () => {
  await login(1, 'ann');
  controller.dataProvider.setCustomGameData({ game: { parts: { tires: [2] } } });
  // The empty booking inside `updateUser` starts a read and a write under the old address, and the
  // move waits for both. That is why the 60 points from elsewhere reach the new account: 40 + 60 =
  // 100.
  client.updateUser({ firstName: 'Ann', lastName: 'Lee', emailAddress: 'new@example.org' });
  // Another phone of hers has written 60 points meanwhile.
  const gameData = { game: { parts: { tires: [2] } } };
  (await next('GET v1/account/me')).answer({ profile: { ...profile(1, 100), gameData } });
  (await next('PUT v1/account/update')).answer({});
  // The move does not wait for the logout, so its failure holds nothing up.
  (await next('POST v1/account/logout')).answer('down', 503);
  (await next('GET game_password/')).answer({ password: 'secret' });
  expect((await next('POST v1/account/create')).body).toMatchObject({
    credentials: { email: 'new@example.org' },
    profile: { userId: 1, points: 100, nameLast: 'Lee', gameData },
  });

  controller.userData.setFacebookId('77');
  client.manageFacebookUserData();
  // With a social id in use `updateUser` returns before the move, and the address derived from id
  // 77 stays.
  client.updateUser({ emailAddress: 'newer@example.org' });
  expect(controller.userData.data.userEmailAddress).toBe('fb_77@facebook.example');
});

test('a new name that has not reached the backend is not lost to the old one', async () => {
  await login(1, 'ann');
  // The address is unchanged, so this returns early, but only after an empty booking. That entry
  // has no gains, yet it makes the phone write its names later instead of taking over the old
  // ones.
  client.updateUser({ emailAddress: '1@example.org' });
  leaveApp();
  controller.userData.changeUserNameFirst('Kim');
  await login(1, 'ann');
  (await next('GET v1/account/me')).answer({ profile: profile(1) });
  expect((await next('PUT v1/account/update')).body.nameFirst).toBe('Kim');
});

test('a badge that has not reached the backend keeps its credits when the account takes another address', async () => {
  await login(1, 'ann');
  const badge = controller.dataProvider.getBadgeByName('up-to-the-challenge')!;
  controller.race.book({ userCredits: 100, game: { badges: [badge] } });
  (await next('GET v1/account/me')).answer('down', 503);
  // The news is not answered.
  asked = [];
  client.updateUser({ emailAddress: 'new@example.org' });
  (await next('GET v1/account/me')).answer('down', 503);
  (await next('POST v1/account/logout')).answer({});
  (await next('GET game_password/')).answer({ password: 'secret' });
  // The new address already has an account, so the move logs in there instead of creating one. As
  // the profile found names that same address, it is overwritten with what the user has here.
  (await next('POST v1/account/create')).answer({ code: 10001 }, 409);
  (await next('GET game_password/')).answer({ password: 'secret' });
  (await next('POST v1/account/login')).answer({ session_token: 'new' });
  // She had it before: what that account holds is old.
  (await next('GET v1/account/me')).answer({ profile: { ...profile(1), email: 'new@example.org' } });
  const { body, answer } = await next('PUT v1/account/update');
  answer({});
  (await next('GET v1/account/me')).answer({ profile: body });
  await history();
  await vi.waitFor(() => expect(controller.race.isLogged()).toBe(true), SOON);
  // 700 + 100 = 800: the badge's credits are neither lost with the failed requests nor added twice
  // by the move.
  expect(controller.userData.data.userCredits).toBe(800);
});

/**
 * By default user 1 is the sender and the bet is 100; `fields` comes last and can replace
 * anything.
 */
const challenge = (status: number, fields: object = {}) =>
  ({
    _id: 'c1',
    _acl: {},
    bet: 100,
    status,
    user: { userId: 1, nameFirst: 'Ann', nameLast: 'Lee' },
    opponent: { userId: 2, nameFirst: 'Ben', nameLast: 'Roy' },
    ...fields,
  }) as ChallengeRecord;

const state = () => {
  const { userCredits, totalPoints, userWins, userLosses } = controller.userData.data;
  const told = controller.userData.notifications.map(({ type }) => type);
  return [userCredits, totalPoints, userWins, userLosses, ...told];
};

// Each row gives the status received, the status written back and the state after it. To the 700
// credits a win adds twice the bet, a rejected or expired challenge adds the bet once, and a
// defeat adds nothing.
test.each([
  ['won', challenge(1, { winner: 1 }), 5, [900, 2040, 1, 0, 'sentChallengeVictory']],
  ['tied', challenge(1, { winner: 2 }), 5, [700, 40, 0, 1, 'sentChallengeDefeat']],
  ['rejected', challenge(2), 4, [800, 40, 0, 0, 'sentChallengeRejected']],
  ['expired', challenge(3), 4, [800, 40, 0, 0, 'sentChallengeExpired']],
])('a challenge that was %s is settled once', async (_how, sent, end, after) => {
  await login(1, 'ann');
  // Two looks deliver the same record before the backend has heard of the settlement. Each gets
  // its own copy, so a mark left on the object would not be enough to prevent paying twice.
  for (const _poll of [1, 2]) client.manageSentChallenge(structuredClone(sent));
  const update = await next('PUT v1/data/challenge/update');
  expect([update.body.status, '_acl' in update.body]).toEqual([end, false]);
  expect(state()).toEqual(after);
});

test('a challenge that was answered on another phone waits for no answer here', async () => {
  await login(1, 'ann');
  // The same challenge comes first as open, then as answered, and must leave no notification; `c2`
  // shows that open ones still do.
  for (const status of [0, 1]) client.manageReceivedChallenge(challenge(status));
  client.manageReceivedChallenge(challenge(0, { _id: 'c2' }));
  expect(controller.userData.notifications.map(({ id }) => id)).toEqual(['gamedoniac2']);
});

test('a challenge that was just raced is no news, though an older list still has it open', async () => {
  await login(1, 'ann');
  controller.race.updateEnemyData(challenge(0));
  controller.race.finishChallenge(1, []);
  (await next('PUT v1/data/challenge/update')).answer({});
  // Once the profile is asked for, the answer to the result has been dealt with, so the old list
  // really comes after it.
  await next('GET v1/account/me');
  client.manageReceivedChallenge(challenge(0));
  expect(controller.userData.notifications).toHaveLength(0);
});

test.each([
  [401, true],
  [503, true],
  [403, false],
  [409, false],
])('a result that is answered by %i is told again: %s', async (status, isToldAgain) => {
  await login(1, 'ann');
  controller.race.updateEnemyData(challenge(0));
  controller.race.finishChallenge(1, []);
  // The bet is taken at once, before the backend answers: 700 - 100 = 600.
  expect(controller.userData.data.userCredits).toBe(600);
  (await next('PUT v1/data/challenge/update')).answer('', status);
  (await next('GET v1/account/me')).answer({ profile: profile(1, 40) });
  // After 401 or 503 the entry keeps its update and its loss for another try. After 403 or 409 the
  // update is dropped and the loss with it, so the credits return to 700.
  await vi.waitFor(() =>
    expect(controller.race.ledger.of(1)).toMatchObject([
      isToldAgain
        ? { update: { status: 1 }, gains: { userCredits: -100 } }
        : { update: undefined, gains: {} },
    ]),
  );
  await vi.waitFor(() => expect(controller.userData.data.userCredits).toBe(isToldAgain ? 600 : 700), SOON);
});

test('a loss takes what the player has, and what is earned after it stays', async () => {
  await login(1, 'ann');
  // The bet exceeds the 700 credits: they stop at 0 instead of -200, and the 50 booked next make
  // 50.
  controller.race.updateEnemyData(challenge(0, { bet: 900 }));
  controller.race.finishChallenge(1, []);
  controller.race.book({ userCredits: 50 });
  (await next('PUT v1/data/challenge/update')).answer('down', 503);
  (await next('GET v1/account/me')).answer({ profile: profile(1) });
  // The loss follows when the backend has heard of it.
  expect((await next('PUT v1/account/update')).body.userCredits).toBe(750);
  // The backend gets 700 + 50 = 750 for now, while the phone goes on showing the balance with the
  // loss.
  expect(controller.userData.data.userCredits).toBe(50);
});

test('a challenge by letter waits for the curtain and for the login, and is played once', async () => {
  const { navigation } = controller;
  const play = vi.spyOn(client, 'playEmailChallenge').mockReturnValue();
  // Holds back the first callback only, so that the test can raise the curtain itself; later ones
  // run at once.
  const curtain = vi.spyOn(controller, 'whenPreloaderHidden').mockReturnValueOnce();
  rendererLink.renderer = { controller } as typeof rendererLink.renderer;
  // The id stands between another parameter and a fragment, and its `+` means a space: `a b` is
  // expected below.
  handleOpenURL('talvino://challenge?x=1&challengeId=a+b#c');
  clock.advance(1);
  expect(navigation.go).not.toHaveBeenCalled();
  curtain.mock.lastCall![0]();
  expect(navigation.go).toHaveBeenCalledExactlyOnceWith('loginOptions', expect.anything());

  await login(1, 'ann');
  client.checkNotifications();
  // One entry is allowed in all, even though the login is followed by a further look.
  expect(play.mock.calls).toEqual([['a b']]);
});

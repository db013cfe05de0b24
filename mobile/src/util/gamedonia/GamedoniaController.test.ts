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

interface Asked {
  path: string;
  token?: string;
  body: Record<string, unknown>;
  answer: (body: unknown, status?: number) => void;
}

const clock = new ManualTime();
let controller: ViewsAndUI;
let client: GamedoniaController;
let asked: Asked[];

function fakeFetch(url: string, { method = 'GET', headers, body, signal }: RequestInit): Promise<Response> {
  const path = `${method} ${url.replace(/^.*?\/(game|my_user)\/|\?.*/g, '')}`;
  if (path === 'GET keys')
    return Promise.resolve(Response.json({ gameSecret: 's', devNormal: 'd', prodNormal: 'p' }));
  return new Promise((resolve, reject) => {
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
    const at = asked.findIndex((request) => request.path === path);
    if (at === -1) throw new Error(`Nobody asks ${path}, but ${asked.map((request) => request.path)}.`);
    return asked.splice(at, 1)[0]!;
  });

beforeEach(() => {
  for (const method of ['log', 'warn', 'error'] as const) vi.spyOn(console, method).mockReturnValue();
  vi.stubGlobal('fetch', fakeFetch);
  settings.DB_URL = 'http://app.test';
  useTimeSource(clock);
  for (const key of ['gamedonia_sToken', 'user_fb_id', 'uncountedChallenges']) storage.removeItem(key);
  asked = [];
  controller = {
    paths: new Paths(),
    mobile: true,
    alert: vi.fn(),
    navigation: { go: vi.fn() },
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

const profile = (userId: number, points = 0) => ({ userId, points, userCredits: 700, nameFirst: 'Ann' });

/** The app's own login, which that to the game follows. */
function enterApp(userId: number, email = `${userId}@example.org`): void {
  const { userData } = controller;
  userData.changeUserId(userId);
  userData.changeUserEmailAddress(email);
  userData.changeUserLoggedIn(true);
}

function leaveApp(): void {
  controller.userData.changeUserId('');
  controller.userData.changeUserLoggedIn(false);
}

async function login(userId: number, token: string): Promise<void> {
  enterApp(userId);
  (await next('POST v1/account/login')).answer({ session_token: token });
  (await next('GET v1/account/me')).answer({ profile: profile(userId, 40) });
  await vi.waitFor(() => expect(controller.race.isLogged()).toBe(true));
}

const write = (points: number, done = vi.fn()) => {
  controller.userData.changeTotalPoints(points);
  client.updateUserProfile(controller.userData.data, done);
  return done;
};

test('one profile is written at a time, the newest next, and the last one before the user leaves', async () => {
  await login(1, 'ann');
  const answers = [write(1), write(2), write(3)];
  const first = await next('PUT v1/account/update');
  expect(first.body.points).toBe(1);
  leaveApp();
  first.answer({});
  const last = await next('PUT v1/account/update');
  expect([last.body.points, last.body.userId, last.token]).toEqual([3, 1, 'ann']);
  expect(asked.map(({ path }) => path)).not.toContain('POST v1/account/logout');
  last.answer({}, 500);
  const logout = await next('POST v1/account/logout');
  expect(logout.token).toBe('ann');
  expect(answers.map(({ mock }) => mock.lastCall?.[0].status)).toEqual(['success', 500, 500]);
});

test('a write without an answer makes way for the next', async () => {
  await login(1, 'ann');
  const [silent] = [write(1), write(2)];
  await next('PUT v1/account/update');
  clock.advance(30_000);
  expect((await next('PUT v1/account/update')).body.points).toBe(2);
  expect(silent).toHaveBeenCalledWith({ status: 0, response: '' });
});

test('the session that another user left behind is not used', async () => {
  storage.setItem('gamedonia_sToken', 'ann');
  enterApp(2);
  (await next('POST v1/account/login')).answer({ session_token: 'ann' });
  const refused = write(5);
  (await next('GET v1/account/me')).answer({ profile: profile(1, 900) });
  (await next('GET game_password/')).answer({ password: 'secret' });
  expect(storage.getItem('gamedonia_sToken')).toBe('null');
  expect(controller.userData.data.totalPoints).toBe(5);
  expect(refused).toHaveBeenCalledWith(expect.objectContaining({ status: 0 }));
  expect(controller.race.isLogged()).toBe(false);
});

test('a late logout does not end the session of the next user', async () => {
  await login(1, 'ann');
  leaveApp();
  const logout = await next('POST v1/account/logout');
  enterApp(2);
  (await next('GET game_password/')).answer({ password: 'secret' });
  (await next('POST v1/account/login')).answer({ session_token: 'ben' });
  (await next('GET v1/account/me')).answer({ profile: profile(2) });
  logout.answer({});
  await vi.waitFor(() => expect(controller.race.isLogged()).toBe(true));
  expect(storage.getItem('gamedonia_sToken')).toBe('ben');
});

test('a new user gets an account', async () => {
  enterApp(3);
  (await next('POST v1/account/login')).answer({ code: 10017 }, 401);
  (await next('GET game_password/')).answer({ password: 'secret' });
  (await next('POST v1/account/login')).answer({ code: 10010 }, 404);
  (await next('GET game_password/')).answer({ password: 'secret' });
  const { body, answer } = await next('POST v1/account/create');
  expect(body).toMatchObject({
    credentials: { type: ['mail'], email: '3@example.org', password: 'secret' },
    profile: { userId: 3, userCredits: 10000, usesFacebook: false, gameData: { game: { badges: [] } } },
  });
  answer({});
  await next('GET game_password/');
});

test('who moves to another address takes everything along; the social network has its own', async () => {
  await login(1, 'ann');
  controller.dataProvider.setCustomGameData({ game: { parts: { tires: [2] } } });
  client.updateUser({ firstName: 'Ann', lastName: 'Lee', emailAddress: 'new@example.org' });
  (await next('POST v1/account/logout')).answer({});
  (await next('GET game_password/')).answer({ password: 'secret' });
  expect((await next('POST v1/account/create')).body).toMatchObject({
    credentials: { email: 'new@example.org' },
    profile: { userId: 1, points: 40, nameLast: 'Lee', gameData: { game: { parts: { tires: [2] } } } },
  });

  controller.userData.setFacebookId('77');
  client.manageFacebookUserData();
  client.updateUser({ emailAddress: 'newer@example.org' });
  expect(controller.userData.data.userEmailAddress).toBe('fb_77@facebook.example');
});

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

test.each([
  ['won', challenge(1, { winner: 1 }), 5, [900, 2040, 1, 0, 'sentChallengeVictory']],
  ['tied', challenge(1, { winner: 2 }), 5, [700, 40, 0, 1, 'sentChallengeDefeat']],
  ['rejected', challenge(2), 4, [800, 40, 0, 0, 'sentChallengeRejected']],
  ['expired', challenge(3), 4, [800, 40, 0, 0, 'sentChallengeExpired']],
])(
  'a challenge that was %s is settled once, even when the answer is lost',
  async (_how, sent, end, after) => {
    await login(1, 'ann');
    for (const _poll of [1, 2]) client.manageSentChallenge(structuredClone(sent));
    const update = await next('PUT v1/data/challenge/update');
    expect([update.body.status, '_acl' in update.body]).toEqual([end, false]);
    update.answer('lost', 502);
    await vi.waitFor(() => expect(console.warn).toHaveBeenCalled());

    // The next run of the app finds what the backend had written after all.
    const nextRun = new GamedoniaController(controller);
    for (const _poll of [1, 2])
      nextRun.manageSentChallenge({ ...structuredClone(sent), status: end as 4 | 5 });
    expect(state()).toEqual(after);
    expect(asked.map(({ path }) => path)).not.toContain('PUT v1/data/challenge/update');
  },
);

test('a challenge by letter waits for the curtain and for the login, and is played once', async () => {
  const { navigation } = controller;
  const play = vi.spyOn(client, 'playEmailChallenge').mockReturnValue();
  const curtain = vi.spyOn(controller, 'whenPreloaderHidden').mockReturnValueOnce();
  rendererLink.renderer = { controller } as typeof rendererLink.renderer;
  handleOpenURL('talvino://challenge?x=1&challengeId=a+b#c');
  clock.advance(1);
  expect(navigation.go).not.toHaveBeenCalled();
  curtain.mock.lastCall![0]();
  expect(navigation.go).toHaveBeenCalledExactlyOnceWith('loginOptions', expect.anything());

  await login(1, 'ann');
  client.checkNotifications();
  expect(play.mock.calls).toEqual([['a b']]);
});

/*
 * Plays one challenge from start to end against a test server, with both players using the same
 * program one after the other. play logs a player in and builds a new controller; leave waits
 * until the backend has ended the session before the next player comes. The test thus follows the
 * bet through what the server keeps between the logins, and a last login shows that the win is not
 * counted again.
 */
import { CurrentUser } from '@talvino/customizer/model/CurrentUser';
import { Notification } from '@talvino/customizer/model/Notification';
import { settings } from '@talvino/customizer/settings';
import { host } from '@talvino/host/host';
import { UserData } from '@talvino/renderer/controllers/account/UserData';
import { DataProvider } from '@talvino/renderer/controllers/data-provider/DataProvider';
import { RaceController } from '@talvino/renderer/controllers/race/RaceController';
import type { ViewsAndUI } from '@talvino/renderer/controllers/ViewsAndUI';
import type { ChallengeRecord, RacePoints } from '@talvino/renderer/game/types';
import { Paths } from '@talvino/renderer/util/Paths';
import { hashPassword } from '@talvino/stand-ins/app-server/secrets';
import { TestServer } from '@talvino/stand-ins/testing/TestServer';
import { ManualTime, useTimeSource } from '@talvino/time';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { GamedoniaController } from './GamedoniaController';

const server = await TestServer.start();
const { app } = server;
const password = 'a long road';

beforeAll(async () => {
  for (const method of ['log', 'warn', 'error'] as const) vi.spyOn(console, method).mockReturnValue();
  settings.DB_URL = server.root;
  // Nothing here moves this clock on. vi.waitFor does its waiting in real time, so the checks
  // below don't depend on it.
  useTimeSource(new ManualTime(Date.now()));
  host.geolocation.getCurrentPosition = () => {};
  keepCookies();
});
afterAll(async () => {
  useTimeSource();
  await server.remove();
});

/** Node keeps no cookies: this does what a browser would. */
function keepCookies(): void {
  // Kept before the stub replaces it, or the stub would call itself.
  const send = globalThis.fetch;
  let cookie = '';
  vi.stubGlobal('fetch', async (url: string, { headers, ...options }: RequestInit = {}) => {
    const isOwn = options.credentials === 'include';
    const answer = await send(url, { ...options, headers: { ...headers, ...(isOwn && { Cookie: cookie }) } });
    // One jar serves the whole test, which works because the players take turns. An answer without
    // a cookie leaves the old one.
    cookie = answer.headers.get('set-cookie')?.split(';')[0] ?? cookie;
    return answer;
  });
}

/**
 * Makes a promise of a function that takes a callback. It resolves even with an error, as the
 * value: after a login, undefined means that it went well.
 */
const answerOf = <T>(call: (callback: (value?: T) => void) => void) => new Promise<T | undefined>(call);

/** The app as it is when a player has logged in and the race's backend knows them. */
async function play(email: string): Promise<ViewsAndUI> {
  await answerOf<Error | string>((done) => CurrentUser.getToken(done));
  expect(await answerOf<string>((done) => CurrentUser.login(email, password, done))).toBeUndefined();
  // unlockBadge does nothing here, so that no badge can add credits to the sums that the test
  // expects.
  const controller = {
    paths: new Paths(),
    mobile: true,
    alert: vi.fn(),
    navigation: { go: vi.fn() },
    pleaseWait: { show() {}, hide() {} },
    badgesController: { unlockBadge() {} },
    Renderer: {},
  } as unknown as ViewsAndUI;
  controller.dataProvider = new DataProvider(controller);
  const userData = new UserData(controller);
  userData.setNotificationClass(Notification);
  controller.userData = userData;
  controller.race = new RaceController(controller);
  controller.race.init();
  controller.gamedoniaCtl = new GamedoniaController(controller);
  // No login signal is connected in this test, so the user's details are set by hand, and before
  // the change to logged in, which sets off the login at the race's backend.
  userData.changeUserId(CurrentUser.id);
  userData.changeUserNameFirst(CurrentUser.fname);
  userData.changeUserEmailAddress(email);
  userData.changeUserLoggedIn(true);
  await vi.waitFor(() => expect(controller.race.isLogged()).toBe(true));
  return controller;
}

/** The profile is on its way when the user leaves, and must arrive. */
async function leave({ userData }: ViewsAndUI): Promise<void> {
  // Starts the logout at the race's backend. The app's own login ends after no session is left
  // there; counting all sessions is enough, as one player is logged in at a time.
  userData.changeUserLoggedIn(false);
  await vi.waitFor(() => {
    const { count } = app.store
      .prepare<[], { count: number }>('SELECT count(*) AS count FROM game_sessions')
      .get()!;
    expect(count).toBe(0);
  });
  await answerOf<Error>((done) => CurrentUser.logout(done));
}

const told = ({ userData }: ViewsAndUI) => userData.notifications.map(({ type }) => type);

test('a challenge goes by e-mail from one player to the other, and its bet back to the winner, once', async () => {
  const passwordHash = await hashPassword(password);
  for (const firstName of ['ann', 'ben']) {
    app.users.add({ email: `${firstName}@example.org`, passwordHash, firstName, lastName: 'Lee' });
  }

  const ann = await play('ann@example.org');
  ann.race.saveRace('[]');
  ann.userData.changeYourBet(500);
  ann.race.sendChallengeViaEmail('ben@example.org');
  // The bet leaves the account when the challenge is sent: 10,000 − 500.
  await vi.waitFor(() => expect(ann.userData.data.userCredits).toBe(9500));
  await leave(ann);

  const ben = await play('ben@example.org');
  await vi.waitFor(() => expect(told(ben)).toEqual(['challengeReceived']));
  const { challengeData } = ben.userData.notifications[0]!.data as unknown as {
    challengeData: ChallengeRecord;
  };
  ben.race.updateEnemyData(challengeData);
  ben.race.acceptChallenge();
  // With 1 the sender of the challenge wins, so Ben's 500 stay lost and Ann is told of a victory
  // below.
  ben.race.finishChallenge(1, [{ pointsEarned: 10 } as RacePoints]);
  ben.race.updateUserProfile();
  expect(ben.userData.data.userCredits).toBe(9500);
  // Ben must not leave before the result is stored, for Ann's next login depends on it. The table
  // holds this one challenge, so no condition is needed.
  await vi.waitFor(() => {
    const { status } = app.store.prepare<[], { status: number }>('SELECT status FROM game_challenges').get()!;
    expect(status).toBe(1);
  });
  await leave(ben);

  const winner = await play('ann@example.org');
  await vi.waitFor(() => expect(told(winner)).toEqual(['sentChallengeVictory']));
  // Her own bet and Ben's come back together: 9500 + 2 × 500 = 10,500.
  expect(winner.userData.data).toMatchObject({ userCredits: 10_500, totalPoints: 2000 });
  await leave(winner);

  // A further login must find the win counted once, the credits unchanged and no notification left
  // that could pay out again.
  const again = await play('ann@example.org');
  await vi.waitFor(() => expect(again.userData.data.userWins).toBe(1));
  expect(again.userData.data).toMatchObject({ userCredits: 10_500, totalPoints: 2000 });
  expect(told(again)).toEqual([]);
});

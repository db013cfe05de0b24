/*
 * Plays a random but repeatable story of two players on two or three phones against a test server,
 * and then checks that the books balance. badFetch stands in for the network: it loses requests
 * and answers, and can close the app after a number of answers. openApp builds a fresh controller
 * each time, so that what survives is the phone's storage, its cookie and the server's data. The
 * actions note in earned and bought what the players should have, and the end of the test compares
 * these with the stored profiles.
 */
import type { ServerResponse } from 'node:http';
import { CurrentUser } from '@talvino/customizer/model/CurrentUser';
import { Notification } from '@talvino/customizer/model/Notification';
import { NotificationData } from '@talvino/customizer/model/NotificationData';
import { session } from '@talvino/customizer/model/session';
import { rendererLink } from '@talvino/customizer/rendererLink';
import { settings } from '@talvino/customizer/settings';
import { host } from '@talvino/host/host';
import type { SocialPlugin } from '@talvino/host/socialPlugin';
import { UserData } from '@talvino/renderer/controllers/account/UserData';
import { DataProvider } from '@talvino/renderer/controllers/data-provider/DataProvider';
import { BadgesController } from '@talvino/renderer/controllers/race/BadgesController';
import { RaceController } from '@talvino/renderer/controllers/race/RaceController';
import type { ViewsAndUI } from '@talvino/renderer/controllers/ViewsAndUI';
import { type ChallengeRecord, challengeStatus, type RacePoints } from '@talvino/renderer/game/types';
import { Paths } from '@talvino/renderer/util/Paths';
import { hashPassword } from '@talvino/stand-ins/app-server/secrets';
import { members } from '@talvino/stand-ins/social/SocialNetwork';
import { TestServer } from '@talvino/stand-ins/testing/TestServer';
import { ManualTime, useTimeSource } from '@talvino/time';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { GamedoniaController } from './GamedoniaController';
import type { GamedoniaProfile } from './profile';

const ROUNDS = 100;
const CREDITS = 10_000;
const PRICE = 7;
/** The same each time, so that a change is to blame for a failure; SEED=… plays another story. */
const seed = Number(process.env.SEED ?? 1);

/**
 * The draws depend on the order in which random is called, so an added or moved call changes the
 * whole story for a given seed.
 */
let state = seed;
/** Below 1, and the same for the same seed. */
function random(): number {
  // Each step keeps the state within 32 bits, and the last shift by 0 makes the result unsigned,
  // so that the division gives at least 0 and less than 1.
  state = (state + 0x6d2b79f5) | 0;
  let value = Math.imul(state ^ (state >>> 15), state | 1);
  value ^= value + Math.imul(value ^ (value >>> 7), value | 61);
  return ((value ^ (value >>> 14)) >>> 0) / 2 ** 32;
}
/**
 * Whole numbers from 0 up to, but not including, the limit: below(6) gives 0 to 5.
 */
const below = (limit: number) => Math.floor(random() * limit);

/** A user with the phone that they use. */
interface Phone {
  userId?: number;
  logIn: () => void;
  device: { cookie: string; storage: Map<string, string> };
}

/** One phone is open at a time. */
const network = { isOpen: true, lossRate: 0, answersUntilClosed: 0, onTheWay: 0 };
/**
 * Looked up at each call, since changeAddress gives users new addresses during the story.
 */
const emailOf = ({ userId }: Phone) => server.app.users.get(Number(userId)).email;
/**
 * Requests to these addresses can get lost while the app is open; the others fail only because it
 * is closed.
 */
const isRace = (url: string) => /\/game\/|game_password|challenge_email/.test(url);

const server = await TestServer.start();
/**
 * Kept before beforeAll puts badFetch in its place; otherwise badFetch would call itself.
 */
const send = globalThis.fetch;
let phone: Phone;
let controller: ViewsAndUI;
let clock: ManualTime;
/**
 * Moves forward through all openings of all phones, so that a reopened app does not go back in
 * time.
 */
let now = Date.now();
/**
 * Points raced for, less the price of parts: by how much the credits of both players together
 * should have changed, apart from badges.
 */
let earned = 0;
let bought = 0;
let maxBet = 6000;

/**
 * Passes a request on to the test server unless it gets lost. The signal is taken out of the
 * options, so a request that the app gives up still runs to its end at the server.
 */
async function badFetch(url: string, { headers, signal, ...options }: RequestInit = {}): Promise<Response> {
  const { credentials } = options;
  // Called before and after sending. Lost before, the server knows nothing of the request; lost
  // after, it has done the work and the app doesn't know. The second case is what tempts an app to
  // book something twice.
  const loseSome = () => {
    if (isRace(url) && random() < network.lossRate) throw new TypeError('lost');
  };
  const closed = () => {
    // What the app's own login waits for outlives a closed app here, where one program plays all of them.
    if (!isRace(url)) throw new TypeError('closed');
    // A promise that stays open: the code of a closed app must not run on, not even its error
    // handling.
    return new Promise<Response>(() => {});
  };
  if (!network.isOpen) return closed();
  network.onTheWay++;
  try {
    loseSome();
    const cookie = credentials === 'include' && { Cookie: phone.device.cookie };
    const answer = await send(url, { ...options, headers: { ...headers, ...cookie } });
    const text = await answer.text();
    // Counts answers that the server has given: with 2, the first two get through and the third
    // closes the app. That third request has taken effect at the server, but its answer is
    // dropped. Infinity stays as it is when counted down.
    if (!network.answersUntilClosed--) network.isOpen = false;
    if (!network.isOpen) return closed();
    loseSome();
    // The part before the first semicolon is the name and value, which is what goes back to the
    // server. An answer that sets no cookie leaves the old one in place.
    if (cookie) phone.device.cookie = answer.headers.get('set-cookie')?.split(';')[0] ?? phone.device.cookie;
    // The body has been read already, so the app gets a new response with the same text, status
    // and headers.
    return new Response(text, answer);
  } finally {
    // Runs even when a promise that stays open is returned, as that one is not awaited here.
    // Otherwise quiet would wait for ever.
    network.onTheWay--;
  }
}

/** Until nothing is asked any more. */
async function quiet(): Promise<void> {
  // One idle turn is not enough, since an answer may lead to the next request a little later. Five
  // idle turns in a row end the wait; a busy one sets the count back, after which four more are
  // needed.
  for (let still = 0; still < 5; still++) {
    await new Promise((resolve) => setImmediate(resolve));
    if (network.onTheWay) still = 0;
  }
}

beforeAll(async () => {
  for (const method of ['log', 'warn', 'error'] as const) vi.spyOn(console, method).mockReturnValue();
  vi.stubGlobal('fetch', badFetch);
  settings.DB_URL = server.root;
  host.geolocation.getCurrentPosition = () => {};
  // The handlers look up controller when they are called, so registering them once serves every
  // app that is opened later.
  CurrentUser.loginSuccessSignal.add(() => controller.userData.changeUserLoggedIn(true));
  CurrentUser.logoutSignal.add(() => {
    controller?.dataProvider.setCustomGameData(null);
    controller?.userData.changeUserLoggedIn(false);
  });
  NotificationData.clearedSignal.add(() => {
    controller?.userData.clearNotifications();
    controller?.gamedoniaCtl?.clearNotifications();
  });
});
afterAll(async () => {
  // Closed first, so that nothing new reaches the server while it is being removed.
  network.isOpen = false;
  await quiet();
  useTimeSource();
  await server.remove();
});

async function openApp(next: Phone, answersUntilClosed = Number.POSITIVE_INFINITY): Promise<void> {
  // The previous app is closed and left to run out before phone changes; a late answer would
  // otherwise put its cookie on the wrong device.
  network.isOpen = false;
  await quiet();
  Object.assign(network, { isOpen: true, answersUntilClosed });
  phone = next;
  now += 1000;
  // A clock for each opening: pass moves on the latest one alone, and the clock of a closed app
  // stands still.
  clock = new ManualTime(now);
  useTimeSource(clock);
  const { storage } = phone.device;
  // Backed by the device's own map, which outlives the app and is shared if two players use one
  // device.
  vi.stubGlobal('localStorage', {
    getItem: (key: string) => storage.get(key) ?? null,
    setItem: (key: string, text: string) => storage.set(key, text),
    removeItem: (key: string) => storage.delete(key),
  });
  rendererLink.renderer = undefined;
  CurrentUser.init({});
  session.token = storage.get('csrftoken') ?? '';

  // The cast covers an object that is still incomplete: the lines below add the parts, each of
  // which is handed this same object.
  controller = {
    paths: new Paths(),
    mobile: true,
    alert: vi.fn(),
    navigation: { go: vi.fn() },
    pleaseWait: { show() {}, hide() {} },
    messageOverlay: { notify() {} },
    Renderer: {},
  } as unknown as ViewsAndUI;
  controller.dataProvider = new DataProvider(controller);
  controller.userData = new UserData(controller);
  controller.userData.setNotificationClass(Notification);
  controller.badgesController = new BadgesController(controller);
  controller.race = new RaceController(controller);
  controller.race.init();
  controller.gamedoniaCtl = new GamedoniaController(controller);
  controller.userData.changeYourBet(maxBet);
  const analytics = { data: { userLogin: {} }, report() {} };
  rendererLink.renderer = { controller, analytics } as unknown as typeof rendererLink.renderer;
  CurrentUser.getToken();
  await quiet();
  // On a shared device the other player may still be logged in. At the first opening of a phone
  // without a known userId, whoever is logged in has to leave.
  if (CurrentUser.isLoggedIn() && CurrentUser.id !== phone.userId) {
    CurrentUser.logout(() => {});
    await quiet();
  }
  if (!CurrentUser.isLoggedIn()) phone.logIn();
  await quiet();
}

function pass(milliseconds: number): void {
  // Both move together, so that the next opening starts after the time that has passed here.
  now += milliseconds;
  clock.advance(milliseconds);
}

/** The next look for news. */
async function wait(): Promise<void> {
  pass(settings.notificationIntervalDuration);
  await quiet();
}

/**
 * Gives 10 to 99 points. They count for the final sum only when book is called with them.
 */
function race(): RacePoints[] {
  const points = [{ pointsEarned: 10 + below(90) } as RacePoints];
  controller.race.saveRace(`[${random()}]`);
  return points;
}

function book(points: RacePoints[]): void {
  controller.race.updateRacePointsInfo(points);
  earned += points[0]!.pointsEarned;
}

function challenge(opponent: Phone, friendId?: string): void {
  pass(1000);
  // Otherwise the user tries again what has failed.
  if (random() < 0.7) {
    book(race());
    controller.userData.changeYourBet(1 + below(maxBet));
  }
  if (!friendId) {
    controller.race.sendChallengeViaEmail(emailOf(opponent));
    return;
  }
  // Takes the friend from the search result by way of the data provider and then sets up the
  // challenge. It runs when the answer arrives, which may be after the next action has begun.
  const callback = (friends: Parameters<typeof controller.dataProvider.setDataGameLeaderboardFriends>[0]) => {
    controller.dataProvider.setDataGameLeaderboardFriends(friends);
    const [friend] = controller.dataProvider.getDataGameLeaderboardFriends();
    const { userId, email, nameFirst, nameLast } = friend!;
    controller.race.setUpChallenge(
      { userId: userId!, email: email!, nameFirst: nameFirst!, nameLast: nameLast! },
      false,
    );
  };
  facebook.matchFBUsersWithGMD([{ id: friendId }], {
    callback,
    limit: 0,
    sort: '',
    excludeMe: true,
    searchTerm: '',
    sortOrder: '',
  });
}

function answerChallenges(): void {
  // Goes through a copy, because answering a challenge may change the list of notifications.
  for (const { type, data } of [...controller.userData.notifications]) {
    if (type !== 'challengeReceived') continue;
    controller.race.updateEnemyData((data as unknown as { challengeData: ChallengeRecord }).challengeData);
    if (random() < 0.7) controller.race.acceptChallenge();
    // Asks the controller instead of remembering the draw, so a challenge that it did not accept
    // is rejected as well.
    if (!controller.race.challengeAccepted) {
      controller.race.rejectChallenge();
      continue;
    }
    const points = race();
    controller.race.finishChallenge(random() < 0.5 ? 0 : 1, points);
    book(points);
  }
}

function buy(): void {
  // Who bets all they have may owe nothing later.
  if (controller.userData.data.userCredits < 5000) return;
  earned -= PRICE;
  // Price and part go into one booking, and each part has a number of its own. The final check
  // counts the parts against bought.
  controller.race.book({ userCredits: -PRICE, game: { parts: { tires: [++bought] } } });
}

function changeAddress(): void {
  const data = { firstName: 'Kim', lastName: 'Lee', emailAddress: `kim${now}@example.org` };
  const { firstName, lastName, emailAddress } = data;
  // Handed over as a callback, so the race's backend hears of the new address after
  // CurrentUser.update has reported back.
  const follow = () => controller.gamedoniaCtl!.updateUser(data);
  CurrentUser.update(firstName, lastName, emailAddress, '', follow, () => {});
}

host.facebookConnectPlugin = {
  getLoginStatus() {},
  login() {},
  api() {},
  logout() {},
} satisfies SocialPlugin;
/**
 * Imported here because static imports run before any statement of a module, and so before the
 * plugin above is set.
 */
const { facebook } = await import('../facebook');

test('whatever the network loses and whenever the apps are closed, no credit or part is lost or made', async () => {
  const password = 'a long road';
  const { id: userId } = server.app.users.add({
    email: 'ann@example.org',
    passwordHash: await hashPassword(password),
    firstName: 'Ann',
    lastName: 'Lee',
  })!;
  const ann: Phone = {
    userId,
    // The address is read at each login, as it may have changed since the last one.
    logIn: () => CurrentUser.login(emailOf(ann), password, () => {}),
    device: { cookie: '', storage: new Map([['user_fb_id', 'left by another user']]) },
  };
  const member = members[0]!;
  const ben: Phone = {
    logIn() {
      const { socialId: id, firstName, lastName } = member;
      let accessToken = '';
      const setHeader = (_name: string, cookie: string) => {
        accessToken = /=([^;]*)/.exec(cookie)![1]!;
      };
      server.app.social.logIn({ setHeader } as unknown as ServerResponse, member);
      CurrentUser.socialLogin({ platform: 'facebook', id, accessToken, firstName, lastName });
      controller.userData.setFacebookId(id);
    },
    // Both may play on the same one.
    device: random() < 0.5 ? ann.device : { cookie: '', storage: new Map() },
  };
  // The same user as Ann with an empty device, so two phones write to one profile.
  const tablet: Phone = { ...ann, device: { cookie: '', storage: new Map() } };
  const phones = [ann, ben];
  if (random() < 0.5) {
    phones.push(tablet);
    // Who has spent on one what is lost on the other owes nothing.
    maxBet = 20;
  }
  // Everyone logs in once while nothing gets lost, so that the accounts exist and each phone knows
  // its userId before the story begins.
  for (const each of phones) {
    await openApp(each);
    each.userId = Number(CurrentUser.id);
  }

  // Applies to each direction, so a request and its answer both get through in about 72 of 100
  // cases (0.85 × 0.85).
  network.lossRate = 0.15;
  for (let round = 0; round < ROUNDS; round++) {
    const own = phones[below(phones.length)]!;
    const other = own === ben ? ann : ben;
    // Half of the openings end by themselves, at the first answer at the earliest and at the
    // fortieth at the latest, if there are that many.
    await openApp(own, random() < 0.5 ? below(40) : undefined);
    const actions = [
      () => challenge(other),
      () => challenge(other, other === ben ? member.socialId : undefined),
      answerChallenges,
      buy,
      changeAddress,
      wait,
    ];
    for (let i = 0; i < 6 && network.isOpen && CurrentUser.isLoggedIn(); i++) {
      await actions[below(actions.length)]!();
      // In one of five cases the next action may start while requests of the last one are still on
      // their way.
      if (random() < 0.8) await quiet();
    }
  }

  network.lossRate = 0;
  const finals = new Map<Phone, Partial<GamedoniaProfile>>();
  // Several passes, since an answer given on one phone is news for another: what Ben settles in
  // the first, Ann may see in the second. The values kept for a phone are those of its third
  // opening, so another phone's later turn must not change them.
  for (const each of [...phones, ...phones, ...phones]) {
    await openApp(each);
    answerChallenges();
    await quiet();
    await wait();
    const {
      userId,
      totalPoints: points,
      userCredits,
      userWins: wins,
      userLosses: losses,
    } = controller.userData.data;
    expect(controller.race.isLogged(), `seed ${seed}`).toBe(true);
    finals.set(each, { userId, points, userCredits, wins, losses });
  }
  const { store } = server.app;
  const profiles = store
    .prepare<[], { profile: string }>('SELECT profile FROM game_profiles ORDER BY user_id')
    .all()
    .map(({ profile }) => JSON.parse(profile) as GamedoniaProfile);
  // The userId is among the compared fields, so each phone must show the stored profile of its own
  // user.
  for (const shown of finals.values())
    expect(profiles, `seed ${seed}`).toContainEqual(expect.objectContaining(shown));

  const parts = profiles.flatMap(({ gameData }) => gameData?.game?.parts?.tires ?? []);
  expect(parts, `seed ${seed}`).toHaveLength(bought);
  const badges = profiles.flatMap(({ gameData }) => gameData?.game?.badges ?? []);
  // Both start with 10,000. After a race for 50 points and one part for 7, 20,043 are expected,
  // plus the credits of badges. Bets are missing here because they merely move between the
  // players.
  const expected = badges.reduce((sum, { credits }) => sum + credits, 2 * CREDITS + earned);
  const credits = profiles.reduce((sum, { userCredits }) => sum + userCredits, 0);
  expect(credits, `seed ${seed}`).toBe(expected);

  const { RETURNED_CREDITS, DONE } = challengeStatus;
  // A challenge in any other state could still hold a bet, so none may be left.
  const open = store
    .prepare<[number, number], object>('SELECT id, status FROM game_challenges WHERE status NOT IN (?, ?)')
    .all(RETURNED_CREDITS, DONE);
  expect(open, `seed ${seed}`).toEqual([]);
});

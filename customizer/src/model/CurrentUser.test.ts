/*
 * Checks the account, its notifications, its position and the saving of the current car against a
 * faked server. The table of answers maps a fragment of an address to a reply, and a test changes
 * the table before it acts. Two clocks are at work: replies arrive in real time, which settle
 * waits for, while intervals and time limits pass only when a test advances the manual clock. The
 * models are shared by all the tests, so each test starts with a fresh token and ends with a
 * logout.
 */
import { host } from '@talvino/host/host';
import { ManualTime, useTimeSource } from '@talvino/time';
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { rendererLink } from '../rendererLink';
import { settings } from '../settings';
import { type Asked, answerFetch } from '../testing/answerFetch';
import { parseError } from './appServer';
import { CurrentCar } from './CurrentCar';
import { CurrentUser } from './CurrentUser';
import { NotificationData } from './NotificationData';
import { findPosition } from './position';

const user = { id: 7, first_name: 'Ann', last_name: 'Lee', email: 'ann@example.org' };
const down = new Error('the network is down');
let manual: ManualTime;
let asked: Asked[];
let answers: Record<string, unknown>;

/** Lets the answers that are on their way arrive. */
const settle = () => new Promise((resolve) => setTimeout(resolve));
const askedFor = (path: string) => asked.filter(({ url }) => url.includes(path));

beforeEach(async () => {
  for (const level of ['log', 'warn', 'error'] as const)
    vi.spyOn(console, level).mockImplementation(() => {});
  manual = new ManualTime();
  useTimeSource(manual);
  // Calls back neither way: a search for the position stays open until the manual clock ends it or
  // a test puts in a device of its own.
  host.geolocation.getCurrentPosition = () => {};
  answers = {
    startup: { csrftoken: 'token', sessionid: 'session', status: 'anonymous' },
    login: { status: 'success', user },
    register: { status: 'success', user },
    logout: { status: 'success' },
    update: { status: 'success', user },
    my_notification: { objects: [] },
  };
  // The first fragment found in the address decides, in the order in which the keys were added; an
  // address that fits none fails like a broken network. The table is looked up at each request, so
  // a test may also replace it whole.
  asked = answerFetch(({ url }) => Object.entries(answers).find(([path]) => url.includes(path))?.[1] ?? down);
  CurrentUser.getToken();
  await settle();
});
afterEach(async () => {
  // A test may have left these two failing. Startup gets no token here, so none is handed on to
  // the next test.
  Object.assign(answers, { logout: { status: 'success' }, startup: { status: 'anonymous' } });
  CurrentUser.logout(() => {});
  await settle();
  settings.androidLocationPermissionDenied = false;
  vi.restoreAllMocks();
});

const logIn = async () => {
  CurrentUser.login('ann@example.org', 'a long road', () => {});
  await settle();
};

describe('every failure reaches the form once, in words', () => {
  type Call = (done: (failure: unknown) => void) => void;
  const login: Call = (done) => CurrentUser.login('a@b.org', 'secret', done);
  // The same function takes success and failure, so a call too many on either side shows in the
  // list of calls.
  const register: Call = (done) => CurrentUser.register('A', '', 'a@b.org', 'secret', done, done);
  const reset: Call = (done) => CurrentUser.resetPassword('a@b.org', (_ok, reason) => done(reason));
  const refusal = (text: string) => new Response(text, { status: 400 });

  test.each<[name: string, call: Call, answer: Record<string, unknown>, failure: string]>([
    ['login, offline', login, { login: down }, 'Failed to login.'],
    ['login, without a user', login, { login: { status: 'success' } }, 'Failed to login.'],
    [
      'login, unreadable',
      login,
      { login: { status: 'success', user: { ...user, cars: 5 } } },
      'Failed to login.',
    ],
    ['login, refused', login, { login: { status: 'error', reason: 'Who are you?' } }, 'Who are you?'],
    ['login, refused without a word', login, { login: { status: 'error' } }, 'Failed to login.'],
    [
      'login, no password',
      (done) => CurrentUser.login('a@b.org', '', done),
      {},
      'Invalid email or password.',
    ],
    ['sign-up, offline', register, { register: down }, 'Failed to register.'],
    ['sign-up, refused', register, { register: { status: 'error', reason: 'Taken.' } }, 'Taken.'],
    [
      'sign-up, refused in a list',
      register,
      { register: refusal(`{"error":"{'email': [u'Already in use.']}"}`) },
      'Already in use.',
    ],
    ['login after the sign-up', register, { '/login': down }, 'Failed to login.'],
    ['password reset, offline', reset, { password_reset: down }, 'Failed to reset the password.'],
    [
      'profile, logged out',
      (done) => CurrentUser.update('A', 'B', 'a@b.org', '', () => done(undefined), done),
      {},
      'Not logged in!',
    ],
  ])('%s', async (_name, call, answer, failure) => {
    answers = { ...answers, ...answer };
    // The default entry was added earlier and would answer the same address first, so the row's
    // own entry would never be reached.
    if ('/login' in answer) delete answers.login;
    const done = vi.fn();
    call(done);
    await settle();
    // A failure may come as an Error or as plain text. Comparing the whole list of calls also
    // proves that there was exactly one.
    expect(done.mock.calls.map(([error]) => error?.message ?? error)).toEqual([failure]);
    expect([CurrentUser.loggedIn, CurrentUser.isLoggedIn()]).toEqual([false, false]);
  });
});

// The message runs from the opening mark to the last closing one, so a list of two keeps the marks
// between them. With nothing before the list, or with a line break ahead of it, the text comes
// back unchanged.
test.each([
  [`x [u'one', u'two'] y`, `one', u'two`],
  ['{"error": "[u\\"one\\"]"}', 'one'],
  ['no list', 'no list'],
  [`[u'at the start']`, `[u'at the start']`],
  [`two\nlines [u'one']`, `two\nlines [u'one']`],
])('the message in %j', (text, message) => expect(parseError(text)).toBe(message));

test('without a token the login fails, and the next try works', async () => {
  answers.startup = { status: 'anonymous' };
  CurrentUser.logout(() => {});
  await settle();
  // Only the login that fails can pick up this token: it sends nothing to the login address, but
  // after it the next try carries the new token in its header.
  answers.startup = { csrftoken: 'fresh', sessionid: 's', status: 'anonymous' };
  const done = vi.fn();
  CurrentUser.login('a@b.org', 'secret', done);
  expect(done).toHaveBeenCalledWith('Missing user token.');
  expect(askedFor('/login/')).toEqual([]);
  await settle();
  await logIn();
  expect(askedFor('/login/')[0]?.headers['X-CSRFToken']).toBe('fresh');
  expect(CurrentUser.loggedIn).toBe(true);
});

test('an earlier login that the server still knows needs no form', async () => {
  // Ids run from 1 to 55, more than the 40 that are kept. The first car has parts that cannot be
  // parsed, which must not stop the login.
  const cars = Array.from({ length: 55 }, (_, id) => ({ id: id + 1, parts: id ? '{}' : '{"broken' }));
  // JSON inside JSON: the value is a text that must be parsed twice to give the object.
  const game_custom_data = JSON.stringify('{"game":{}}');
  answers.startup = {
    ...(answers.startup as object),
    status: 'authenticated',
    user: { ...user, cars, game_custom_data },
  };
  const done = vi.fn();
  CurrentUser.getToken(done);
  await settle();
  expect(done).toHaveBeenCalledOnce();
  expect([CurrentUser.id, CurrentUser.loggedIn, CurrentUser.cars.length, CurrentUser.totalCars]).toEqual([
    7,
    true,
    40,
    40,
  ]);
});

test('a different user’s login takes the first one’s place whole', async () => {
  const messageData = { originalCar: { id: 1, name: 'Mine' }, sourceUser: { first_name: 'Cy' } };
  answers.my_notification = { objects: [{ id: 1, notificationType: 'car-copied', messageData }] };
  await logIn();
  await vi.waitFor(() => expect(NotificationData.notifications).toHaveLength(1));
  answers.my_notification = { objects: [] };
  answers.login = { status: 'success', user: { id: 8, first_name: 'Ben', cars: [null, { id: 3 }] } };
  const leave = vi.fn();
  // Reads the name at the moment of the signal: it has to be dispatched while the first user's
  // data still stands, or the listener would see Ben.
  CurrentUser.logoutSignal.addOnce(() => leave(CurrentUser.fname));
  await logIn();
  expect([CurrentUser.id, CurrentUser.fname, NotificationData.notifications]).toEqual([8, 'Ben', []]);
  // The race, which follows the account, lets go of the first one's.
  expect(leave).toHaveBeenCalledWith('Ann');
  // A broken record costs itself, not the login.
  expect(CurrentUser.cars.map(({ id }) => id)).toEqual([3]);
});

test('a login by e-mail leaves no user of the social network, who would take their place at the next start', async () => {
  const social = { isLoggedIn: () => true, login() {}, requestFriends() {}, leave: vi.fn() };
  rendererLink.social = social;
  answers.login = { status: 'error' };
  // A refused login must leave the social user alone; only the successful one below ends that
  // session.
  await logIn();
  expect(social.leave).not.toHaveBeenCalled();
  answers.login = { status: 'success', user };
  await logIn();
  expect(social.leave).toHaveBeenCalledOnce();
  // Restoring the mocks does not reach this shared link, so the stub is taken out by hand.
  rendererLink.social = undefined;
});

test('notifications are looked for from login to logout, also when loading them fails', async () => {
  answers.my_notification = down;
  await logIn();
  const extra = vi.fn();
  CurrentUser.extraNotificationCallback = extra;
  // The login has already asked once by itself, so only the requests after this point are counted.
  const before = askedFor('my_notification').length;
  manual.advance(settings.notificationIntervalDuration);
  expect([askedFor('my_notification').length - before, extra.mock.calls.length]).toEqual([1, 1]);
  CurrentUser.logout(() => {});
  // Ten intervals after the logout both counts must still be 1, which shows that the timer has
  // stopped.
  manual.advance(10 * settings.notificationIntervalDuration);
  expect([askedFor('my_notification').length - before, extra.mock.calls.length]).toEqual([1, 1]);
  CurrentUser.extraNotificationCallback = undefined;
});

test('a user who leaves before the notifications have come is not logged in by them', async () => {
  // The login waits for this load before it announces its success. The logout inside puts the user
  // out in just that gap, so the login has to end as a failure, without the signal.
  vi.spyOn(NotificationData, 'load').mockImplementationOnce((callback) => {
    CurrentUser.logout(() => {});
    callback?.();
  });
  const [loggedIn, done] = [vi.fn(), vi.fn()];
  CurrentUser.loginSuccessSignal.add(loggedIn);
  CurrentUser.login('ann@example.org', 'a long road', done);
  await settle();
  CurrentUser.loginSuccessSignal.remove(loggedIn);
  expect([loggedIn.mock.calls, done.mock.calls]).toEqual([[], [['Failed to login.']]]);
});

test('a logout that the server does not hear of still ends everything here', async () => {
  await logIn();
  answers.logout = down;
  const [done, left] = [vi.fn(), vi.fn()];
  CurrentUser.logoutSignal.addOnce(left);
  CurrentUser.logout(done);
  // Looked at before the server's answer can arrive: the local logout and the emptied token do not
  // wait for it.
  expect([CurrentUser.isLoggedIn(), host.storage.getItem('csrftoken')]).toEqual([false, '']);
  await settle();
  expect(done.mock.calls).toEqual([[new Error('failed to logout')]]);
  expect(left).toHaveBeenCalledOnce();
});

describe('the server learns where the user is', () => {
  const here = { latitude: 48, longitude: 11 };
  const sent = () => askedFor('/my_user/update/').map(({ body }) => [body.lat, body.lon]);

  test.each<[name: string, setUp: () => void, position: number[]]>([
    [
      'from the device',
      () => {
        host.geolocation.getCurrentPosition = (success) => success({ coords: here });
      },
      [48, 11],
    ],
    [
      'not, when it may not',
      () => {
        settings.androidLocationPermissionDenied = true;
      },
      [-999, -999],
    ],
    [
      'not, when the device is too slow',
      () => {
        // The device answers after 2500 ms, when the wait for it must already be over. The late
        // answer must not lead to a second request either, since exactly one position is expected.
        host.geolocation.getCurrentPosition = (success) =>
          void manual.setTimeout(() => success({ coords: here }), 2500);
      },
      [-999, -999],
    ],
  ])('%s', async (_name, setUp, position) => {
    setUp();
    await logIn();
    manual.advance(5000);
    expect(sent()).toEqual([position]);
  });

  test('services that the user has switched on no longer count as missing', () => {
    // A function, because the setting is read twice: a failed search sets it, and the next
    // successful one must clear it.
    const isMissing = () => settings.locationServicesErroredBecauseMaybeTheyLackPermission;
    host.geolocation.getCurrentPosition = (_success, failure) => failure(new Error('off'));
    findPosition(() => {});
    expect(isMissing()).toBe(true);
    host.geolocation.getCurrentPosition = (success) => success({ coords: here });
    findPosition(() => {});
    expect(isMissing()).toBe(false);
  });

  test('once for each login', async () => {
    await logIn();
    manual.advance(5000);
    CurrentUser.logout(() => {});
    await settle();
    // Nobody is logged in during this stretch, so a timer left over from the first login would
    // show up as a third request.
    manual.advance(5000);
    await logIn();
    manual.advance(5000);
    expect(sent()).toHaveLength(2);
  });
});

describe('the current car and its server', () => {
  // Both limits are included: 3 and 30 characters pass, 2 and 31 do not.
  test.each([
    ['AB', 'Name is an invalid length.'],
    ['A'.repeat(31), 'Name is an invalid length.'],
    ['A'.repeat(30), undefined],
    ['ABC', undefined],
  ])('saving as %s', async (name, failure) => {
    await logIn();
    // One reply serves two requests: the save reads the id, the reload of the garage that follows
    // reads the list.
    answers.my_car = { id: 5, objects: [] };
    CurrentCar.newCar('duxel');
    CurrentCar.name = name;
    const done = vi.fn();
    CurrentCar.save(done);
    // The first wait brings the answer to the save, the second that of the reloaded garage, after
    // which the callback comes.
    await settle();
    await settle();
    expect(done.mock.calls).toEqual([failure ? [failure] : []]);
    expect(askedFor('my_car').length > 0).toBe(!failure);
  });

  test('an answer about one car does not touch the next', async () => {
    await logIn();
    answers.my_car = { id: 5, objects: [] };
    CurrentCar.newCar('duxel');
    CurrentCar.name = 'First';
    CurrentCar.save(() => {});
    // Loaded while the save is still under way. The draft belongs to the earlier set of parts, so
    // the answer's id 5 must not replace 9.
    CurrentCar.load({ id: 9, name: 'Second', model: 'duxel' });
    await settle();
    expect(CurrentCar.id).toBe(9);
  });

  test('what is changed while the car is being saved still counts as unsaved', async () => {
    await logIn();
    answers.my_car = { id: 5, objects: [] };
    CurrentCar.newCar('duxel');
    CurrentCar.name = 'First';
    CurrentCar.save(() => {});
    // The hash was taken when the save began. The car is still the same one and gets its id 5, but
    // the new paint differs from that hash.
    CurrentCar.saveCarPaint({ paintName: 'red' });
    await settle();
    await settle();
    expect([CurrentCar.id, CurrentCar.hasCarChanged()]).toEqual([5, true]);
  });

  test('a list of cars that comes late fills no other garage', async () => {
    await logIn();
    answers.my_car = { objects: [{ id: 1 }] };
    CurrentUser.loadCars({});
    // The request is already on its way when the user leaves, so its one car arrives with nobody
    // to own it.
    CurrentUser.logout(() => {});
    await settle();
    expect(CurrentUser.cars).toEqual([]);
  });

  test('a deleted car does not come back when the list cannot be loaded again', async () => {
    answers.login = { status: 'success', user: { ...user, cars: [{ id: 1 }, { id: 2 }] } };
    await logIn();
    CurrentCar.load({ id: 2, model: 'duxel' });
    // Fits only the address of car 2, so the reload of the list finds no entry and fails. Car 1 is
    // then the last one left and becomes the current car. A response with status 204 may have no
    // body, hence null.
    answers['my_car/2'] = new Response(null, { status: 204 });
    const done = vi.fn();
    CurrentCar.deleteCar(done);
    await settle();
    await settle();
    expect(done).toHaveBeenCalledWith(true);
    expect([CurrentCar.id, CurrentUser.cars.map(({ id }) => id)]).toEqual([1, [1]]);
  });
});

test('notifications: each once, and none lost to a broken or unknown one', async () => {
  const originalCar = { id: 1, name: 'Mine' };
  const sourceUser = { first_name: 'Ben', last_name: 'Lee' };
  const message = vi.spyOn(host, 'message').mockImplementation(() => {});
  // Two of these survive: the null, the one without data, the repeated id 2 and the unknown type
  // drop out. The three extras of id 4 make it the kind that speaks of several cars, with their
  // number in its text.
  answers.my_notification = {
    objects: [
      null,
      { id: 1, notificationType: 'car-copied' },
      { id: 2, notificationType: 'car-copied', messageData: { originalCar, sourceUser } },
      { id: 2, notificationType: 'car-copied', messageData: { originalCar, sourceUser } },
      { id: 3, notificationType: 'news', messageData: {} },
      {
        id: 4,
        notificationType: 'car-dealership-nearby',
        messageData: { originalCar, extras: [{}, {}, {}] },
      },
    ],
  };
  await logIn();
  // Brings the same ids a second time; they must neither be listed twice nor cause another
  // message.
  NotificationData.load();
  await settle();
  expect(NotificationData.notifications.map(({ id, type, message: text }) => [id, type, text])).toEqual([
    [2, 'car-copied', expect.any(String)],
    [4, 'dealershipMatchMany', expect.stringContaining('There are 3 Talvinos')],
  ]);
  expect(message).toHaveBeenCalledOnce();

  // A list that was asked for before the user has read one still has it.
  answers = { mark_as_read: { status: 'success' }, ...answers };
  NotificationData.notifications[0]?.markAsRead();
  await settle();
  // The server's list still contains id 2, which was just read; only id 4 may remain.
  NotificationData.load();
  await settle();
  expect(NotificationData.notifications.map(({ id }) => id)).toEqual([4]);

  // The logout comes before the answer, so the late list must not fill the emptied notifications.
  NotificationData.load();
  CurrentUser.logout(() => {});
  await settle();
  expect(NotificationData.notifications).toEqual([]);
});

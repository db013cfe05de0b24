/*
 * Runs the model against a test server over HTTP, through a fetch that keeps cookies, can lose one
 * answer and can be cut off. The server, CurrentUser, CurrentCar and the switches lostPath and
 * isOnline are shared, so the tests depend on running one after another; beforeEach ends any login
 * that the last one left. Small helpers turn the model's callbacks into promises, while app lets a
 * test change the server's data without the model noticing.
 */
import { host } from '@talvino/host/host';
import type { TalvinoCustomizerRenderer } from '@talvino/renderer/Renderer';
import { TestServer } from '@talvino/stand-ins/testing/TestServer';
import { ManualTime, useTimeSource } from '@talvino/time';
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { rendererLink } from '../rendererLink';
import { settings } from '../settings';
import { allData } from '../testing/catalogue';
import { CarData } from './CarData';
import { CurrentCar, renewGarage } from './CurrentCar';
import { CurrentUser } from './CurrentUser';
import { DataLoader } from './DataLoader';
import { NotificationData } from './NotificationData';

const server = await TestServer.start();
/**
 * The server's own data, within reach of the tests without a request: this is how they play
 * another device.
 */
const { app } = server;

/** The server does what the next request to this path asks for, but its answer gets lost. */
let lostPath = '';

/**
 * Unlike lostPath, which empties itself once it has matched, this stays false until a test sets it
 * back.
 */
let isOnline = true;

/** Node keeps no cookies: this does what a browser would. */
function keepCookies(): void {
  // Taken before the stub replaces it; otherwise the stub would call itself without end.
  const send = globalThis.fetch;
  let cookie = '';
  vi.stubGlobal('fetch', async (url: string, { headers, ...options }: RequestInit) => {
    // Thrown before anything is sent, so the server never hears of the request. With lostPath it
    // has already acted on it.
    if (!isOnline) throw new Error('There is no connection.');
    // As in a browser, the cookie goes only with requests that ask for credentials.
    const isOwn = options.credentials === 'include';
    const answer = await send(url, { ...options, headers: { ...headers, ...(isOwn && { Cookie: cookie }) } });
    // Emptied before the throw, so that the next try gets through. The cookie of the lost answer
    // is lost with it, because it is taken over only further down.
    if (lostPath && url.includes(lostPath)) {
      lostPath = '';
      throw new Error('The connection broke.');
    }
    // Keeps the name and value before the first semicolon: "a=1; Path=/" becomes "a=1". An answer
    // that sets no cookie leaves the old one in place.
    cookie = answer.headers.get('set-cookie')?.split(';')[0] ?? cookie;
    return answer;
  });
}

beforeAll(async () => {
  settings.DB_URL = server.root;
  // A device that never finds itself, in a time that stands still, brings no dealers between the lines.
  host.geolocation.getCurrentPosition = () => {};
  useTimeSource(new ManualTime());
  // Has to happen before the first request, or the session's cookie would not be kept.
  keepCookies();
  CarData.init(allData());
});
// The logout needs the server, so it comes before the removal.
afterAll(async () => {
  await logOut();
  await server.remove();
});

/**
 * Gives "anonymous" when the server knows of no login.
 */
const ask = () => answerOf<string | Error>((done) => CurrentUser.getToken(done));
/**
 * The password is the one that register uses, so any address that register returns can log in.
 */
const login = (email: string) => answerOf<string>((done) => CurrentUser.login(email, 'a long road', done));

/** The first value that a callback gets. */
const answerOf = <T>(call: (callback: (value?: T) => void) => void) => new Promise<T | undefined>(call);
/**
 * Gives undefined when the logout worked and an error otherwise; a test that expects success has
 * to check for undefined.
 */
const logOut = () => answerOf<Error>((done) => CurrentUser.logout(done));
const save = () => answerOf<string>((done) => CurrentCar.save(done));

/**
 * The accounts stay on the shared server from test to test, so each one gets an address of its
 * own: driver1, driver2 and so on.
 */
let count = 0;
async function register(firstName: string): Promise<string> {
  const email = `driver${++count}@example.org`;
  // The same function serves as both callbacks, so the promise settles either way; a value means
  // that the registration failed.
  const failure = await answerOf<string | Error>((done) =>
    CurrentUser.register(firstName, 'Lee', email, 'a long road', done, done),
  );
  expect(failure).toBeUndefined();
  return email;
}

// Leaves each test with a session but without a login. CurrentCar is not reset, so a test that
// needs a fresh car calls newCar itself.
beforeEach(async () => {
  if (CurrentUser.loggedIn) await logOut();
  await ask();
});

test('an account is made, left and entered again; its cars are there', async () => {
  const email = await register('Ann');
  CurrentCar.newCar('duxel');
  CurrentCar.name = 'Mine';
  CurrentCar.saveCarPaint({ paintName: 'red' });
  expect(await save()).toBeUndefined();
  expect(CurrentCar.id).toBeGreaterThan(0);
  expect(CurrentCar.hasCarChanged()).toBe(false);
  CurrentCar.name = 'Still mine';
  expect(await save()).toBeUndefined();

  expect(await logOut()).toBeUndefined();
  expect([CurrentUser.id, CurrentUser.cars]).toEqual(['', []]);
  // Hides the outer helper, because this test has to try a wrong password with the same address.
  const login = (password: string) => answerOf<string>((done) => CurrentUser.login(email, password, done));
  expect(await login('a short road')).toBe('Invalid email or password.');
  expect(await login('a long road')).toBeUndefined();
  expect(CurrentUser.fname).toBe('Ann');
  // One car under the same id shows that the second save changed the first car instead of adding
  // another.
  expect(CurrentUser.cars.map(({ id, name }) => [id, name])).toEqual([[CurrentCar.id, 'Still mine']]);
  expect(CurrentUser.cars[0]?.parts.current.colors?.customData).toEqual({ paintName: 'red' });
});

test('somebody else’s car becomes one’s own with one’s changes, and its owner hears of it', async () => {
  const owner = await register('Ann');
  CurrentCar.newCar('duxel');
  CurrentCar.name = 'Hers';
  await save();
  const original = CurrentCar.id;
  const stored = app.cars.get(Number(original));
  // Gives the original a count that differs from a new car's, so that the 0 expected of the copy
  // below proves that the count was not copied along.
  app.cars.change(stored.id, { ...stored, shares: 5 });

  await logOut();
  await register('Ben');
  // answerOf would give the callback's first value, which is the error; the car is the second.
  const loaded = await new Promise<Parameters<typeof CurrentCar.load>[0]>((resolve) =>
    DataLoader.loadCar(original, (_error, car) => resolve(car!)),
  );
  CurrentCar.load(loaded);
  CurrentCar.name = 'His';
  CurrentCar.saveCarPaint({ paintName: 'red' });
  expect(await save()).toBeUndefined();
  // Saving a car that belongs to somebody else makes a new car, with an id of its own.
  expect(CurrentCar.id).not.toBe(original);
  expect(CurrentUser.cars).toMatchObject([{ id: CurrentCar.id, name: 'His', shares: 0 }]);
  expect(CurrentUser.cars[0]?.parts.current.colors?.customData).toEqual({ paintName: 'red' });

  await logOut();
  await answerOf<string>((done) => CurrentUser.login(owner, 'a long road', done));
  expect(NotificationData.notifications).toMatchObject([
    { type: 'car-copied', messageShort: '<span>Ben Lee</span> downloaded your <span>Hers</span>' },
  ]);
  // The listener is added before the notification is marked, so the signal cannot be missed.
  const read = new Promise((resolve) => NotificationData.readSignal.addOnce(resolve));
  NotificationData.notifications[0]?.markAsRead();
  await read;
  expect(NotificationData.notifications).toEqual([]);
});

test('a car that has gone since it was listed is not taken for a failing server', async () => {
  // Both failures come through the same call, and only the message tells them apart: the first is
  // the server's 404, the second the stub's error.
  const load = () => answerOf<Error>((done) => DataLoader.loadCar(987654, done));
  expect((await load())?.message).toBe('This car is no longer there.');
  isOnline = false;
  expect((await load())?.message).toBe('There is no connection.');
  isOnline = true;
});

test('a save and a copy whose answers were lost are done again, and make one car each', async () => {
  const owner = await register('Ann');
  CurrentCar.newCar('duxel');
  CurrentCar.name = 'Hers';
  // The server stores the car, but the app is told that the save failed and has no id from it.
  lostPath = '/my_car/';
  expect(await save()).toBe('Failed to save car.');
  // A change between the two tries: the second has to bring the new paint to the car that the
  // first one made.
  CurrentCar.saveCarPaint({ paintName: 'red' });
  expect(await save()).toBeUndefined();
  expect(CurrentUser.cars).toHaveLength(1);
  expect(CurrentUser.cars[0]?.parts.current.colors?.customData).toEqual({ paintName: 'red' });

  await logOut();
  await register('Ben');
  // The current car is still Ann's, so Ben's save goes through the copy request, and this time
  // that answer is lost.
  lostPath = '/car/copy/';
  expect(await save()).toBe('Failed to copy and save car.');
  expect(await save()).toBeUndefined();
  expect(CurrentUser.cars).toHaveLength(1);

  await logOut();
  await answerOf<string>((done) => CurrentUser.login(owner, 'a long road', done));
  // A single notification for the owner shows that the repeated request was not counted as a
  // second copy.
  expect(NotificationData.notifications).toHaveLength(1);
});

test('a saved car is in the garage as it was saved, also when the list cannot be loaded again', async () => {
  await register('Ann');
  CurrentCar.newCar('duxel');
  CurrentCar.name = 'Repainted';
  await save();
  CurrentCar.saveCarPaint({ paintName: 'red' });
  // The question mark matters: it matches the request for the list, which has a query, and lets
  // the save itself through.
  lostPath = '/my_car/?';
  expect(await save()).toBeUndefined();
  expect(CurrentUser.cars.map(({ parts }) => parts.current.colors?.customData)).toEqual([
    { paintName: 'red' },
  ]);
  lostPath = '/my_car/?';
  // Without an answer the garage cannot be renewed, and the current car has to keep its paint.
  await answerOf((done) => renewGarage(done));
  expect(CurrentCar.parts.current.colors?.customData).toEqual({ paintName: 'red' });
});

test('a car that was deleted on another device is saved as a new one, and can be deleted here, too', async () => {
  await register('Ann');
  CurrentCar.newCar('duxel');
  CurrentCar.name = 'Stubborn';
  await save();
  const { id } = CurrentCar;
  // Removed behind the model's back, so CurrentCar still has an id that the server no longer
  // knows.
  app.cars.remove(Number(id));
  expect(await save()).toBeUndefined();
  expect(CurrentUser.cars.map((car) => car.id)).toEqual([CurrentCar.id]);
  expect(CurrentCar.id).not.toBe(id);
  app.cars.remove(Number(CurrentCar.id));
  // That the car is already gone from the server counts as success, since the result is the one
  // that was wanted.
  expect(await answerOf<boolean>((done) => CurrentCar.deleteCar(done))).toBe(true);
  expect(CurrentUser.cars).toEqual([]);
});

test('the last car is deleted, and what stays on screen can be saved as a new one', async () => {
  await register('Ann');
  CurrentCar.newCar('duxel');
  CurrentCar.name = 'Short-lived';
  await save();
  const { id } = CurrentCar;
  expect(await answerOf<boolean>((done) => CurrentCar.deleteCar(done))).toBe(true);
  // The id and the garage's entry go, but the name stays: the car on screen is now an unsaved one.
  expect([CurrentCar.id, CurrentCar.name, CurrentUser.cars]).toEqual(['', 'Short-lived', []]);
  expect(await save()).toBeUndefined();
  expect(CurrentCar.id).not.toBe(id);
});

test('a saved car gets its pictures from the one that was taken', async () => {
  await register('Ann');
  CurrentCar.newCar('duxel');
  CurrentCar.name = 'Photogenic';
  await save();
  const picture = `data:image/jpeg;base64,${btoa('\xff\xd8\xff\xe0\xff\xd9')}`;
  // Answers at once with the ready picture, so the test needs no real renderer. The options are
  // recorded for the check of the offset.
  const captureImageData = vi.fn((_options: object, callback: (image: string) => void) => callback(picture));
  rendererLink.renderer = { captureImageData } as unknown as TalvinoCustomizerRenderer;
  const error = await answerOf<Error>((done) => CurrentCar.saveRender(done));
  rendererLink.renderer = undefined;
  expect(error).toBeUndefined();
  // Half a tile of 300 pixels: with another offset the car stands beside the picture's middle.
  expect(captureImageData.mock.lastCall![0]).toEqual({ tileOffset: { x: 150, y: 150 } });
  // The empty options are needed: the stub takes its second argument apart and would fail on
  // undefined. Without credentials, no cookie is sent for the picture.
  const answer = await fetch(settings.DB_URL + CurrentCar.images.medium, {});
  expect(answer.headers.get('content-type')).toBe('image/jpeg');
});

test('a print for which the phone had no room is not sent', () => {
  const onError = vi.fn();
  // "data:," is a data URL without content, which a canvas gives when it has no pixels. The
  // callback carries onError as a property, and it has to be called before rezeziRequest returns,
  // because the test does not wait.
  CurrentCar.rezeziRequest({ json: { carHash: 'data:,' } }, Object.assign(vi.fn(), { onError }));
  expect(onError).toHaveBeenCalledOnce();
});

test('who logs out without a connection stays logged out when there is one again', async () => {
  const email = await register('Ann');
  isOnline = false;
  expect(await logOut()).toEqual(new Error('failed to logout'));
  isOnline = true;
  // The server has not heard of the logout, so its session is still Ann's at this point. It has to
  // be told before it is asked who this is, or she would be logged in again.
  expect([await ask(), CurrentUser.loggedIn]).toEqual(['anonymous', false]);
  expect([await login(email), CurrentUser.loggedIn]).toEqual([undefined, true]);
});

test('a sign-up and a login whose answers were lost are done again', async () => {
  lostPath = '/register/';
  const email = 'lost@example.org';
  // The helper register takes a new address with each call, but here the second try has to repeat
  // the first.
  const signUp = () =>
    answerOf<string | Error>((done) => CurrentUser.register('Ann', '', email, 'a long road', done, done));
  expect(await signUp()).toEqual(new Error('Failed to register.'));
  // The account already exists from the first try, and the same details must still lead to
  // success, not to a complaint about a taken address.
  expect(await signUp()).toBeUndefined();
  await logOut();
  lostPath = '/login/';
  expect(await login(email)).toBe('Failed to login.');
  expect(await login(email)).toBeUndefined();
});

test('when another device ends the login, the car stays, and is saved after the next one', async () => {
  const email = await register('Ann');
  CurrentCar.newCar('duxel');
  CurrentCar.name = 'Patient';
  const lost = vi.fn();
  CurrentUser.loginLostSignal.addOnce(lost);
  // Ends the login on the server only; the model finds out with its next request.
  app.sessions.closeAllOf(Number(CurrentUser.id));
  expect(await save()).toBe('Failed to save car.');
  // The signal came once and the login is gone, but the unsaved car is untouched.
  expect([lost.mock.calls.length, CurrentUser.loggedIn, CurrentCar.name]).toEqual([1, false, 'Patient']);
  await login(email);
  expect(await save()).toBeUndefined();
  expect(CurrentUser.cars).toMatchObject([{ name: 'Patient' }]);

  // It stays the first user's when another one comes.
  const { id } = CurrentCar;
  app.sessions.closeAllOf(Number(CurrentUser.id));
  // Expected to fail, and not checked: it lets the model notice that the login has ended.
  await save();
  await register('Ben');
  expect(await save()).toBeUndefined();
  // A new id means that Ben got a copy and Ann's car was left alone.
  expect(CurrentCar.id).not.toBe(id);
});

test('a car is not saved for another user, who has logged in in another window', async () => {
  const other = await register('Ben');
  await logOut();
  await register('Ann');
  CurrentCar.newCar('duxel');
  CurrentCar.name = 'Hers';
  // Goes past the model but through the same stub, so it shares the cookie, as a second window of
  // one browser would.
  const ask = async (path: string, options: RequestInit = {}) => {
    const answer = await fetch(`${server.root}/api/v1/my_user/${path}/`, {
      credentials: 'include',
      ...options,
    });
    return answer.json();
  };
  await ask('logout');
  const { csrftoken } = await ask('startup');
  const body = JSON.stringify({ email: other, password: 'a long road' });
  // From here on the cookie belongs to Ben's login, while CurrentUser still holds Ann.
  const { user } = await ask('login', { method: 'POST', headers: { 'X-CSRFToken': csrftoken }, body });
  expect(await save()).toBe('Failed to save car.');
  // The failed save must not have left Ann's car in Ben's garage.
  expect(app.cars.list(new URLSearchParams(), { owner: user.id }).objects).toEqual([]);
  expect(CurrentUser.loggedIn).toBe(false);
});

test('requests that find their session gone together begin one new session', async () => {
  // Makes the session that the app still holds unknown to the server, for all three requests
  // below.
  app.store.exec('DELETE FROM sessions');
  const reset = () =>
    answerOf<boolean>((done) => CurrentUser.resetPassword('lee@example.org', done as () => void, true));
  expect(await Promise.all([reset(), reset(), reset()])).toEqual([true, true, true]);
  // Three rows would mean that each request had begun a session for itself.
  expect(app.store.prepare('SELECT * FROM sessions').all()).toHaveLength(1);
});

test('the garage opens with what another device has changed, but never over changes made here', async () => {
  await register('Ann');
  CurrentCar.newCar('duxel');
  CurrentCar.name = 'First name';
  await save();
  const car = app.cars.get(Number(CurrentCar.id));
  // Changes the name on the server, as another device would, renews the garage and gives the name
  // that the current car has afterwards.
  const renew = async (name: string) => {
    app.cars.change(car.id, { ...car, name });
    await answerOf((done) => renewGarage(done));
    return CurrentCar.name;
  };
  expect(await renew('Second name')).toBe('Second name');
  expect(CurrentCar.hasCarChanged()).toBe(false);
  CurrentCar.hashCar();
  // A car that its owner has hidden must not be shown again by the next save.
  car.public = 0;
  // The name is the same as before; what is new is public, which renew sends along because it
  // spreads car.
  await renew('Second name');
  expect(CurrentCar.public).toBe(false);
  CurrentCar.hashCar();
  CurrentCar.saveCarPaint({ paintName: 'red' });
  // The paint has not been saved, so the renewal must leave the car alone: "Third name" is on the
  // server, but the car keeps "Second name".
  expect(await renew('Third name')).toBe('Second name');
});

test('a password can be reset without a login', async () => {
  const email = await register('Ann');
  await logOut();
  // The session from before the logout is gone as a login, so only the address says whose password
  // is meant.
  expect(await answerOf<boolean>((done) => CurrentUser.resetPassword(email, done, true))).toBe(true);
});

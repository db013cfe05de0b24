/*
 * Checks the login object against a plugin made of mocks. Each test gets a freshly loaded object
 * from `connect`, so its fields start empty. The network's answers come either from a mock
 * implementation, at once, or from a recorded callback that the test calls by hand when it wants
 * the answer to arrive.
 */
import type { SocialPlugin } from '@talvino/host/socialPlugin';
import { beforeEach, expect, test, vi } from 'vitest';

const plugin = {
  getLoginStatus: vi.fn<SocialPlugin['getLoginStatus']>(),
  login: vi.fn<SocialPlugin['login']>(),
  api: vi.fn(),
  logout: vi.fn(),
  showDialog: vi.fn<NonNullable<SocialPlugin['showDialog']>>(),
};
const authResponse = { userID: '7', accessToken: 'token' };

/**
 * The modules are reset and the plugin is set before `./facebook` is loaded, because the object
 * picks its plugin once, when it is created. A later assignment would have no effect.
 */
async function connect(own: SocialPlugin | undefined) {
  vi.resetModules();
  (await import('@talvino/host/host')).host.facebookConnectPlugin = own;
  return (await import('./facebook')).facebook;
}

beforeEach(() => {
  vi.resetAllMocks();
  for (const method of ['log', 'error'] as const) vi.spyOn(console, method).mockReturnValue();
});

test.each<[name: string, login: SocialPlugin['login']]>([
  ['refuses', (_permissions, _success, failure) => failure(new Error('no'))],
  ['names nobody, as on web pages', (_permissions, success) => success({})],
])('a cancelled login calls back when the network %s', async (_name, login) => {
  const facebook = await connect(plugin);
  plugin.login.mockImplementation(login);
  const done = vi.fn();
  facebook.login(done);
  expect(done.mock.calls.map(([error]) => error)).toEqual(['Failed to login to Facebook:']);
  expect(facebook.isLoggedIn()).toBe(false);
});

test('who is logged in is found out by asking, and ends with the logout', async () => {
  const facebook = await connect(plugin);
  expect(facebook.isLoggedIn()).toBe(false);
  // The first `isLoggedIn` has only asked; this is the answer. The profile request stays
  // unanswered, yet the user counts as logged in, since `checkLogin` sets that before the profile
  // is read.
  plugin.getLoginStatus.mock.lastCall![0]({ status: 'connected', authResponse });
  expect(facebook.isLoggedIn()).toBe(true);
  facebook.logout();
  expect(facebook.isLoggedIn()).toBe(false);
  // The network has not answered: it would still name the user.
  plugin.getLoginStatus.mockClear();
  facebook.checkLogin();
  // The first logout is still noted in the storage, so `checkLogin` sends it a second time and
  // does not ask.
  expect([plugin.logout, plugin.getLoginStatus].map(({ mock }) => mock.calls.length)).toEqual([2, 0]);
});

test.each<[name: string, status: SocialPlugin['getLoginStatus'], logouts: number]>([
  ['has not said who is', (_success, failure) => failure(new Error('no')), 1],
  ['has said that nobody is', (success) => success({ status: 'unknown' }), 0],
])('who leaves while the network %s logged in is not logged in again', async (_name, status, logouts) => {
  const facebook = await connect(plugin);
  plugin.getLoginStatus.mockImplementation(status);
  facebook.checkLogin();
  facebook.leave();
  // The one question comes from `checkLogin`, none from `leave`. A failed answer leaves the state
  // unknown, so a logout is sent; a known "nobody" needs none.
  expect([plugin.getLoginStatus, plugin.logout].map(({ mock }) => mock.calls.length)).toEqual([1, logouts]);
});

test('a logout that is answered late does not take the next user for nobody', async () => {
  const facebook = await connect(plugin);
  const setFacebookId = vi.fn();
  const { rendererLink } = await import('@talvino/customizer/rendererLink');
  Object.assign(rendererLink, { renderer: { controller: { userData: { setFacebookId } } } });
  facebook.logout();
  expect(setFacebookId.mock.calls).toEqual([[null]]);
  // The late answer may only remove the note in the storage. Another `setFacebookId(null)` would
  // wipe the id of whoever has logged in since.
  plugin.logout.mock.lastCall![0]();
  expect(setFacebookId).toHaveBeenCalledOnce();
});

test('whoever is not known to the network is asked first, and may post after a failure, too', async () => {
  const facebook = await connect(plugin);
  plugin.getLoginStatus.mockImplementation((success) => success({ status: 'unknown' }));
  plugin.login.mockImplementation((_permissions, _success, failure) => failure(new Error('no')));
  plugin.showDialog.mockImplementation((_options, _success, failure) => failure(new Error('no')));
  const done = vi.fn();
  // The unknown status leads to a login, its failure still opens the dialog, and the dialog's own
  // failure is what `done` hears.
  facebook.facebookFeedDialog('/a.jpg', '/b', 'c', done);
  expect(plugin.showDialog.mock.lastCall![0]).toEqual({
    method: 'feed',
    picture: '/a.jpg',
    link: '/b',
    caption: 'c',
  });
  expect(done).toHaveBeenCalledWith('failed to share via facebook');
});

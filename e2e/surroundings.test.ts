/*
 * Withholds parts of the 3D scene and checks that the menu still opens and that the scene or the
 * race comes once the files can be had. Whether something stands behind the menu is judged by the
 * number of colours on the screen. The failures are routes set on the page, and removing a route
 * plays the return of the network.
 */
import { describe, expect, test } from 'vitest';
import { App, FAILURES } from './App';

/** The menu has some hundred colours; whatever stands behind it has thousands. */
const MENU_COLORS = 5000;
/** What the car and its surroundings are drawn from. */
const SCENERY = [
  'cars/talvino2015/geometry/**',
  'environments/**/*.dflr',
  'environments/cubemaps/**',
  'tonemaps/*',
];

// Two failures and four paths make eight tests.
describe.each(['is missing', 'never answers'] as const)('the customiser opens when it %s:', (failure) => {
  test.concurrent.each(SCENERY)('%s', async (path) => {
    const app = await App.open({
      query: '?initial=customizer',
      prepare: (page) => page.route(`**/assets/**/${path}`, FAILURES[failure]),
    });
    expect(await app.reaches('customizerUI')).toBe(true);
    expect(await app.countColors()).toBeGreaterThan(MENU_COLORS);
    await app.close();
  });
});

test('surroundings that could not be had come once the network is back', async () => {
  const path = '**/environments/*.json';
  const app = await App.open({
    query: '?initial=customizer',
    // Set before the page opens, or the surroundings could load before the route catches them.
    prepare: (page) => page.route(path, FAILURES['is missing']),
  });
  expect(await app.reaches('customizerUI')).toBe(true);
  expect(app.messages).toContain('These surroundings could not be loaded.');
  await app.page.unroute(path);
  const isOffline = (isAway: boolean) => app.page.context().setOffline(isAway);
  // Removing the route sends the page no signal. Going offline and back online does, through the
  // browser's own events.
  await isOffline(true);
  await app.pass(10_000);
  await isOffline(false);
  expect(await app.holds(async () => (await app.countColors()) > MENU_COLORS)).toBe(true);
  await app.close();
});

test.each([
  ['track', '**/environments/gameRaceTrack.json'],
  ['car', '**/cars/*-low-poly/parts.hierarchy.json'],
])('a race whose %s cannot be had leads back, and can be begun once it is there', async (_what, path) => {
  const app = await App.open({ query: '?initial=customizer' });
  expect(await app.reaches('customizerUI')).toBe(true);
  await app.page.route(path, FAILURES['brings error 500']);
  // Going to the race succeeds even though its files fail; the failure shows in the customiser
  // coming back.
  expect(await app.go('game')).toBe(true);
  expect(await app.reaches('customizerUI')).toBe(true);
  await app.page.unroute(path);
  expect(await app.go('game')).toBe(true);
  expect(await app.reaches('gameplay')).toBe(true);
  // The refused requests may be noted as problems too, so only entries that contain 'Error:'
  // count.
  expect([...app.problems.keys()].filter((problem) => problem.includes('Error:'))).toEqual([]);
  await app.close();
});

import { gzipSync } from 'node:zlib';
import type { Route } from 'playwright';
import { describe, expect, inject, test } from 'vitest';
import { App, staySilent } from './App';

const FAILURES: Record<string, (route: Route) => unknown> = {
  'is missing': (route) => route.fulfill({ status: 404 }),
  'brings error 500': (route) => route.fulfill({ status: 500 }),
  'never answers': staySilent,
};

/** What start-up asks for, and what the user is told when it cannot be had. */
const NEEDED: [path: string, message?: string][] = [
  ['cars/talvino2015/parts.hierarchy.json', 'Could not load the car. Please check your connection.'],
  ['data/all-data.json', 'Could not load car part data!'],
  ['data/viewsAndUISettings.json'],
  ['data/paints.json'],
  ['textures/*'],
  ['mobile/*.jpg'],
  ['{mobile,ui/fonts}/*.bin'],
  ['{mobile,ui/fonts}/*.png'],
  ['audio/**'],
  ['api/v1/my_user/startup/'],
  ['indexBackgroundThread.html', 'Could not start Analytics'],
];

describe.each(Object.entries(FAILURES))('the app starts when it %s:', (_failure, answer) => {
  test.concurrent.each(NEEDED)('%s', async (path, message) => {
    const app = await App.open({ prepare: (page) => page.route(`**/${path}`, answer) });
    expect(await app.reaches('disclaimerFirstVisit')).toBe(true);
    // Text and buttons have soft edges; without fonts there are fewer.
    expect(await app.countColors()).toBeGreaterThan(10);
    if (message) expect(await app.holds(() => app.messages.includes(message))).toBe(true);
    await app.close();
  });
});

/** The menu has some hundred colours; whatever stands behind it has thousands. */
const MENU_COLORS = 5000;
/** What the car and its surroundings are drawn from. */
const SCENERY = [
  'cars/talvino2015/geometry/**',
  'environments/**/*.dflr',
  'environments/cubemaps/**',
  'tonemaps/*',
];

describe.each(['is missing', 'never answers'])('the customiser opens when it %s:', (failure) => {
  test.concurrent.each(SCENERY)('%s', async (path) => {
    const app = await App.open({
      query: '?initial=customizer',
      prepare: (page) => page.route(`**/assets/**/${path}`, FAILURES[failure]!),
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
    prepare: (page) => page.route(path, FAILURES['is missing']!),
  });
  expect(await app.reaches('customizerUI')).toBe(true);
  expect(app.messages).toContain('These surroundings could not be loaded.');
  await app.page.unroute(path);
  const isOffline = (isAway: boolean) => app.page.context().setOffline(isAway);
  await isOffline(true);
  await app.pass(10_000);
  await isOffline(false);
  expect(await app.holds(async () => (await app.countColors()) > MENU_COLORS)).toBe(true);
  await app.close();
});

test("the page's script stays small", async () => {
  const load = async (path: string) => (await fetch(new URL(path, inject('address')))).text();
  const scripts = (await load('/')).match(/[^"]+\.js(?=")/g)!;
  const sizes = await Promise.all(scripts.map(async (path) => gzipSync(await load(path)).length));
  const total = sizes.reduce((sum, size) => sum + size, 0);
  expect(total).toBeGreaterThan(100_000);
  expect(total).toBeLessThan(500_000);
});

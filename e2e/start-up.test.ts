/*
 * Checks that the app starts, and recovers, when its requests fail. One group breaks a single path
 * in each of the ways listed in FAILURES and expects the first section all the same. Another test
 * breaks the assets as a whole, lifts that, and compares the result with an app that was never
 * disturbed. The last one bounds the size of the scripts.
 */
import { gzipSync } from 'node:zlib';
import { describe, expect, inject, test } from 'vitest';
import { App, FAILURES } from './App';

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
    // The route is set before the page opens, so the very first request for the path already
    // fails.
    const app = await App.open({ prepare: (page) => page.route(`**/${path}`, answer) });
    expect(await app.reaches('disclaimerFirstVisit')).toBe(true);
    // Text and buttons have soft edges; without fonts there are fewer.
    expect(await app.countColors()).toBeGreaterThan(10);
    if (message) expect(await app.holds(() => app.messages.includes(message))).toBe(true);
    await app.close();
  });
});

test('an app that could get nothing at its start is whole once the network is back', async () => {
  const path = '**/assets/**';
  const query = '?initial=customizer';
  const whole = await App.open({ query });
  const poor = await App.open({ query, prepare: (page) => page.route(path, FAILURES['brings error 500']) });
  for (const app of [whole, poor]) expect(await app.reaches()).toBe(true);
  // Without this check the comparison at the end would also pass if the failure had never taken
  // effect.
  expect(await poor.differsFrom(whole)).toBeGreaterThan(0.5);
  await poor.page.unroute(path);
  for (const app of [whole, poor]) {
    // What was lost last is asked for again after a minute.
    let steps = 0;
    // The condition only counts: it turns true at its 401st check, which lets the time of both
    // apps run on equally long.
    await app.holds(() => ++steps > 400);
    expect(await app.reaches('customizerUI')).toBe(true);
  }
  expect(await poor.differsFrom(whole)).toBeLessThan(0.02);
  for (const app of [whole, poor]) await app.close();
});

test("the page's script stays small", async () => {
  const load = async (path: string) => (await fetch(new URL(path, inject('address')))).text();
  // Takes what stands between quotes and ends in .js: src="/a/main.js" gives /a/main.js.
  const scripts = (await load('/')).match(/[^"]+\.js(?=")/g)!;
  const sizes = await Promise.all(scripts.map(async (path) => gzipSync(await load(path)).length));
  const total = sizes.reduce((sum, size) => sum + size, 0);
  // The lower bound shows that real scripts were weighed and not, say, short error pages.
  expect(total).toBeGreaterThan(100_000);
  expect(total).toBeLessThan(500_000);
});

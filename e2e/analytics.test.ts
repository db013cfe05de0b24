/*
 * Walks the app through its sections in a real page and reads back from the collector what that
 * visit has sent. The first test waits for the tag of one section before it goes to the next, then
 * compares the hits with the renderer's own tag table. The second lets the analytics requests fail
 * with 503 and expects the sections to open all the same.
 */
import { AnalyticsController } from '@talvino/renderer/controllers/analytics/AnalyticsController';
import { shortenName } from '@talvino/renderer/controllers/analytics/tagTable';
import type { CollectedHit } from '@talvino/stand-ins/analytics/collector';
import { expect, inject, test } from 'vitest';
import { App } from './App';

/** Hits of this app alone: others use the same collector. */
async function readHits({ page }: App): Promise<CollectedHit[]> {
  const visitor = await page.evaluate(() => /s_fid=([^;]+)/.exec(document.cookie)?.[1]);
  const response = await fetch(new URL('/analytics/hits', inject('address')));
  const hits = (await response.json()) as CollectedHit[];
  // Without the cookie nothing matches, so a caller that polls simply looks again. Once reversed,
  // the list begins with the visit's first hit, which the test below relies on.
  return hits.filter(({ others }) => visitor && others.prop60 === visitor).reverse();
}

test('whoever walks through the app leaves the hits that the tags describe', async () => {
  const app = await App.open();
  const outside: string[] = [];
  app.page.on('request', (request) => {
    if (/^http/.test(request.url()) && !request.url().startsWith(inject('address')))
      outside.push(request.url());
  });
  // Fetches the hits anew at each look, while the app's time goes on between looks.
  const arrives = (tag: string) =>
    app.holds(async () => (await readHits(app)).some(({ name }) => name && shortenName(name) === tag));

  expect(await app.reaches()).toBe(true);
  for (const [section, tag] of [
    ['splash', 'home'],
    ['dashboard', 'dashboard'],
    ['colors', 'customize:configure'],
    ['customizerGrid', 'all parts'],
    ['community', 'community'],
  ] as const) {
    expect(await app.go(section), section).toBe(true);
    expect(await arrives(tag), tag).toBe(true);
  }

  const hits = await readHits(app);
  const links = hits.filter(({ kind }) => kind === 'link').map(({ name }) => name);
  expect(
    links.filter((name) => name.includes('configure')),
    'colours are opened once',
  ).toHaveLength(1);
  const analytics = new AnalyticsController();
  for (const { kind, name, events, variables } of hits) {
    const tag = analytics.get(shortenName(name));
    expect(tag).toHaveProperty(kind === 'page' ? 'pageName' : 'pev2', name);
    // A hit may carry more events than its tag names, but none of the tag's may be absent.
    expect(events).toEqual(expect.arrayContaining(Object.keys(tag.events)));
    expect(variables).toMatchObject({ prop16: 'vosk talvino', prop54: 'ui:rad:app', channel: 'vehicle' });
  }
  // The first hit of the visit says where the user comes from.
  expect(hits[0]).toMatchObject({ others: { prop8: 'typed-bookmarked' } });
  expect(hits.filter(({ events }) => events.includes('event17'))).toHaveLength(1);
  expect(outside).toEqual([]);
  await app.close();
});

test('nobody notices that the collector is out of order', async () => {
  const app = await App.open({
    prepare: (page) => page.route('**/analytics/**', (route) => route.fulfill({ status: 503 })),
  });
  expect(await app.reaches()).toBe(true);
  for (const section of ['dashboard', 'community']) expect(await app.go(section), section).toBe(true);
  // The refused requests are noted with their address, so they are told from other problems by it.
  expect([...app.problems.keys()].filter((problem) => !problem.includes('/analytics/'))).toEqual([]);
  await app.close();
});

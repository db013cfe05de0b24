/*
 * Runs the analytics routes on a real local server and checks what they collect and show. The
 * tests share one list of hits that lives in the collector, so the second test relies on the first
 * having run.
 */
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { analyticsRoutes } from './routes';

const server = createServer((incoming, response) => {
  void analyticsRoutes.handle(incoming, response, new URL(incoming.url!, 'http://localhost'));
});
let root: string;
beforeAll(async () => {
  // Port 0 lets the system pick a free one, which is read back below.
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve));
  root = `http://127.0.0.1:${(server.address() as AddressInfo).port}`;
});
afterAll(() => {
  // Ends connections that are still open, which could otherwise keep the server from closing.
  server.closeAllConnections();
  server.close();
});

test('a hit shows on the open page at once and on the next one, as text whatever it holds', async () => {
  // Watching starts before the hit is posted, since the stream carries just what comes in
  // afterwards.
  const watching = (await fetch(`${root}/live`)).body!.getReader();
  const hit = {
    kind: 'link',
    name: '<i>a\nlink',
    events: 'event1,event2,',
    variables: { prop5: '', eVar5: 'x' },
  };
  const post = (body: object) => fetch(`${root}/hits`, { method: 'POST', body: JSON.stringify(body) });
  expect((await post({ ...hit, kind: 'other' })).status).toBe(400);
  expect((await post(hit)).status).toBe(204);
  const event = new TextDecoder().decode((await watching.read()).value);
  // The name's line break must turn into a blank, because a line break would end the event's data
  // line.
  expect(event).toMatch(/^data: <details data-kind="link">.*&lt;i&gt;a link.*event1 event2.*\n\n$/);
  await watching.cancel();
  // eVar5 is shown because it differs from prop5. An equal value would be left out as a
  // repetition.
  expect(await (await fetch(root)).text()).toContain('<dt>eVar5</dt><dd>x</dd>');
});

test('advertisers count what their addresses say', async () => {
  await fetch(`${root}/activityi;src=100;cat=visit;u2=A-B;ord=12.5?`);
  await fetch(`${root}/100/transaction?ev_vosk_t1_save=1`);
  // Newest first. The link is from the test above, whose refused hit left no trace.
  expect(await (await fetch(`${root}/hits`)).json()).toMatchObject([
    { service: 'Search ad', variables: { ev_vosk_t1_save: '1' } },
    { service: 'Ad network', name: 'visit', variables: { src: '100', u2: 'A-B', ord: '12.5' } },
    { kind: 'link' },
  ]);
});

import { afterAll, expect, test } from 'vitest';
import { TestServer } from '../testing/TestServer';

/**
 * Awaited at the top level because root must be known before read can build an address.
 */
const server = await TestServer.start();
afterAll(() => server.remove());
const { root } = server;

const read = async (path: string, options?: RequestInit) => (await fetch(root + path, options)).text();

test('what the sheet and the share pages send can be looked at, and is text wherever it is shown', async () => {
  const post = { network: 'email', text: '<script>1</script>', url: 'javascript:alert(1)' };
  await read('/outbox/', { method: 'POST', body: JSON.stringify(post) });
  const pin = '/corkle/pin/create/bookmarklet/?media=%2Fa.jpg&url=https%3A%2F%2Fx.org&description=old';
  expect(await read(pin)).toContain('src="/a.jpg"');
  // Sends the description alone: link and picture have to come from the query, and "mine" has to
  // replace "old".
  await read(pin, { method: 'POST', body: new URLSearchParams({ description: 'mine' }) });
  const page = await read('/outbox/');
  expect(page.indexOf('mine')).toBeLessThan(page.indexOf('&lt;script&gt;1'));
  expect(page).toContain('href="https://x.org"');
  expect(page).not.toMatch(/<script>1|href="javascript|>old</);
  expect((await fetch(`${root}/outbox/`, { method: 'POST', body: '{"network":"other"}' })).status).toBe(400);
});

test.each([
  ['style.css', 'text/css'],
  ['fonts/figtree-latin-wght-normal.woff2', 'font/woff2'],
  ['fonts/barlow-latin-400-normal.woff2', 'font/woff2'],
  ['fonts/../../package.json', undefined],
])('%s is served as %s', async (file, type) => {
  const response = await fetch(`${root}/stand-ins/${file}`);
  // A failed response makes the left side false, which is what an undefined type stands for.
  // Otherwise the charset is cut off before comparing.
  expect(response.ok && response.headers.get('content-type')?.split(';')[0]).toBe(type ?? false);
});

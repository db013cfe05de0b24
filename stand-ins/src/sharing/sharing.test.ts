import { mkdtempSync, rmSync } from 'node:fs';
import type { AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { AppServer } from '../app-server/AppServer';
import { serve } from '../server';

const folder = mkdtempSync(join(tmpdir(), 'sharing-'));
const app = new AppServer(folder);
const server = serve({
  app,
  assets: { folder, whenReady: async () => true },
  pages: (_incoming, response) => response.writeHead(404).end(),
});
let root: string;
beforeAll(async () => {
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve));
  root = `http://127.0.0.1:${(server.address() as AddressInfo).port}`;
});
afterAll(async () => {
  server.closeAllConnections();
  await new Promise((resolve) => server.close(resolve));
  app.close();
  rmSync(folder, { recursive: true });
});

const read = async (path: string, options?: RequestInit) => (await fetch(root + path, options)).text();

test('what the sheet and the share pages send can be looked at, and is text wherever it is shown', async () => {
  const post = { network: 'email', text: '<script>1</script>', url: 'javascript:alert(1)' };
  await read('/outbox/', { method: 'POST', body: JSON.stringify(post) });
  const pin = '/corkle/pin/create/bookmarklet/?media=%2Fa.jpg&url=https%3A%2F%2Fx.org&description=old';
  expect(await read(pin)).toContain('src="/a.jpg"');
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
  expect(response.ok && response.headers.get('content-type')?.split(';')[0]).toBe(type ?? false);
});

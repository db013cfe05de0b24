/*
 * Opens a JSON file against a stubbed server and checks which requests go out and which callback
 * ends the opening. The helper replaces the global location and fetch, records each method, and
 * resolves on the first callback; the globals come back after each test.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { JsonFileIO } from './index';

afterEach(() => vi.unstubAllGlobals());

function open(status: number, body = '') {
  const calls: string[] = [];
  vi.stubGlobal('location', { protocol: 'http:', hostname: 'localhost' });
  vi.stubGlobal('fetch', async (_path: string, { method = 'GET' } = {}) => {
    calls.push(method);
    // A PUT succeeds whatever status is being tested, so a 404 on loading can still end in
    // onReady.
    return new Response(body, { status: method === 'PUT' ? 200 : status });
  });
  return new Promise<{ calls: string[]; data?: object; error?: Error }>((resolve) => {
    const file: JsonFileIO<object> = new JsonFileIO(
      '/data/paints.json',
      {},
      () => resolve({ calls, data: file.data }),
      (error) => resolve({ calls, error }),
    );
  });
}

test('only a file that is not there is written when it is opened', async () => {
  expect(await open(404)).toEqual({ calls: ['GET', 'PUT'], data: {} });
  expect(await open(500, '{"a": 1}')).toMatchObject({ calls: ['GET'], error: expect.any(Error) });
  expect(await open(200, 'half a fi')).toMatchObject({ calls: ['GET'], error: expect.any(Error) });
  expect(await open(200, '{"a": 1}')).toEqual({ calls: ['GET'], data: { a: 1 } });
});

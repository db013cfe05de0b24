/*
 * Checks how often a file is asked for and what the caller hears in the end. A stubbed fetch deals
 * out answers from a list, and a hand-moved clock replaces the real pauses.
 */
import { ManualTime, useTimeSource } from '@talvino/time';
import { afterEach, expect, test, vi } from 'vitest';
import { fetchFile, PAUSE } from './fetchFile';

afterEach(() => {
  useTimeSource();
  vi.unstubAllGlobals();
});

test.each([
  ['what comes when asked again', [500, 0, 200], 'ok'],
  ['what is not there is asked for once', [404, 200], 'a.json: http status code 404'],
  ['a server that stays broken', [500, 500, 503, 200], 'a.json: http status code 503'],
])('%s', async (_name, statuses, outcome) => {
  const clock = new ManualTime();
  useTimeSource(clock);
  // A zero, or a list that has run out, becomes a failed connection.
  vi.stubGlobal('fetch', async () => {
    const status = statuses.shift();
    if (!status) throw new TypeError('Failed to fetch');
    return new Response('', { status });
  });
  let result = '';
  fetchFile('a.json').then(
    () => (result = 'ok'),
    (error: Error) => (result = error.message),
  );
  // The pause begins only once an answer is in, so the clock is moved on at each poll.
  await vi.waitFor(() => {
    clock.advance(PAUSE);
    expect(result).toBe(outcome);
  });
});

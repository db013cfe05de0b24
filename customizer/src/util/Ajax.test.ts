/*
 * Runs Ajax against a stubbed fetch and pins down what its callback receives: the status, the
 * body, an error thrown by the callback itself, and the time-out, which is measured on a clock
 * moved by hand.
 */
import { ManualTime, useTimeSource } from '@talvino/time';
import { afterEach, expect, test, vi } from 'vitest';
import { answerFetch } from '../testing/answerFetch';
import { Ajax, type AjaxCallback } from './Ajax';

afterEach(() => useTimeSource());

const call = (...options: Parameters<typeof Ajax>[0][]) =>
  new Promise<Parameters<AjaxCallback<unknown>>>((resolve) =>
    Ajax<unknown>(options[0]!, (...result) => resolve(result)),
  );

// The empty text of a 204 is no valid JSON, so it arrives as the text it is.
test.each<[answer: Response, message: string | undefined, body: unknown]>([
  [Response.json({ reason: 'none' }, { status: 404 }), 'invalid status code 404', { reason: 'none' }],
  [new Response(null, { status: 204 }), undefined, ''],
  [new Response('no JSON'), undefined, 'no JSON'],
])('an answer counts by its status, and its body always arrives', async (answer, message, expected) => {
  answerFetch(() => answer);
  const [error, response, body] = await call({ url: '/x', json: {} });
  expect([error?.message, response?.statusCode, body]).toEqual([message, answer.status, expected]);
});

test('a caller that stumbles over an answer is told of a failure', async () => {
  answerFetch(() => ({ cars: null }));
  vi.spyOn(console, 'error').mockImplementation(() => {});
  // The first run has no failure and throws on the null list. Ajax catches that and calls again
  // with the TypeError, which settles the promise.
  const error = await new Promise((resolve) =>
    Ajax<{ cars: unknown[] }>({ url: '/x', json: {} }, (failure, _response, body) =>
      resolve(failure ?? body!.cars.length),
    ),
  );
  expect(error).toBeInstanceOf(TypeError);
});

test('a server that does not answer is given up after the time-out', async () => {
  const manual = new ManualTime();
  useTimeSource(manual);
  // This fetch settles only when its signal aborts.
  vi.stubGlobal(
    'fetch',
    (_url: string, { signal }: { signal: AbortSignal }) =>
      new Promise((_resolve, reject) => signal.addEventListener('abort', () => reject(signal.reason))),
  );
  const done = vi.fn();
  Ajax('/x', done);
  // One millisecond short of the default 30,000, so nothing may have been reported yet.
  manual.advance(29_999);
  await Promise.resolve();
  expect(done).not.toHaveBeenCalled();
  manual.advance(1);
  // The rejection passes through several promise steps before it reaches the callback.
  await vi.waitFor(() => expect(done).toHaveBeenCalledOnce());
  expect(done.mock.calls[0]?.[0]).toBeInstanceOf(Error);
});

/*
 * Runs the real XMLHttpRequest of GeometryRequests against a blob in the browser's memory.
 */
import { expect, test } from 'vitest';
import { GeometryRequests } from './index';

const requests = new GeometryRequests();
/**
 * Resolves on failure too, with the error's message first, so that each outcome can be compared as
 * a pair.
 */
const fetchFile = (uri: string, meanwhile?: (request: ReturnType<typeof requests.request>) => void) =>
  new Promise<[string | undefined, unknown]>((resolve) => {
    const request = requests.request(
      { uri, responseType: 'arraybuffer', parser: (body) => (body as ArrayBuffer).byteLength },
      () => {},
      (error, value) => resolve([error?.message, value]),
    );
    meanwhile?.(request);
  });

test('files come from the network once; what fails or is stopped gives its slot back', async () => {
  const url = URL.createObjectURL(new Blob([new Uint8Array(5)]));
  // The abort has to come before the first success: after that the answer is kept, and request
  // returns no transfer to stop.
  expect(await fetchFile(url, (request) => requests.abort(request!))).toEqual([
    expect.stringContaining('Aborted'),
    undefined,
  ]);
  expect(await fetchFile(url)).toEqual([undefined, 5]);
  expect(await fetchFile(url, (request) => expect(request).toBeUndefined())).toEqual([undefined, 5]);
  // The error comes only after a second try, half a second later.
  expect(await fetchFile('blob:nothing')).toEqual([expect.stringContaining('cannot reach'), undefined]);
  expect(requests.inFlight).toBe(0);
});

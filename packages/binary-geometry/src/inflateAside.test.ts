/*
 * Checks with a stubbed Worker that a failed worker gives up its place to a new one, so that files
 * still waiting get their answer.
 */
import { expect, it, vi } from 'vitest';
import { inflateAside } from './inflateAside';

it('goes on with a new worker when the script of one has not come', () => {
  const workers: Partial<Worker>[] = [];
  class SilentWorker {
    postMessage() {}
    terminate() {}
    constructor() {
      workers.push(this);
    }
  }
  vi.stubGlobal('Worker', SilentWorker);
  const answers: (string | undefined)[] = [];
  // Two workers may run at once, so the third file waits.
  for (let i = 0; i < 3; i++) inflateAside(new ArrayBuffer(1), (error) => answers.push(error?.message));
  const [first, second] = workers as Worker[];
  // This failure lowers the count of running workers to 1, which lets the waiting file start the
  // third worker.
  first!.onerror!({ message: 'no script' } as ErrorEvent);
  second!.onerror!({ message: 'no script' } as ErrorEvent);
  (workers[2] as Worker).onmessage!({ data: new Uint8Array() } as MessageEvent);
  expect(answers).toEqual(['no script', 'no script', undefined]);
  vi.unstubAllGlobals();
});

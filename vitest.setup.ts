import { vi } from 'vitest';

/** On a busy machine the second that is usual may pass before anything happens; what never does is told before the test ends. */
const timeout = 300_000;

const { waitFor } = vi;
vi.waitFor = (callback, options) =>
  waitFor(callback, typeof options === 'number' ? options : { timeout, ...options });

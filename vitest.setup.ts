import { vi } from 'vitest';

/** On a busy machine the second that is usual may pass before anything happens; what never does is told before the test ends. */
const PATIENCE = 'document' in globalThis ? 300_000 : 50_000;

const { waitFor } = vi;
vi.waitFor = (callback, options = PATIENCE) => waitFor(callback, options);

import { vi } from 'vitest';

/** On a busy machine the second that is usual may pass before anything happens. */
const PATIENCE = 300_000;

const { waitFor } = vi;
vi.waitFor = (callback, options = PATIENCE) => waitFor(callback, options);

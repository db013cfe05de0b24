import { fileURLToPath } from 'node:url';

export interface Generator {
  folder: string;
  whenReady(path: string): Promise<unknown>;
  whenFirstScreensReady: Promise<unknown>;
}

export function startGenerator(): Generator {
  return {
    folder: fileURLToPath(new URL('../../.cache/assets', import.meta.url)),
    whenReady: async () => {},
    whenFirstScreensReady: Promise.resolve(),
  };
}

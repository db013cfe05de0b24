import { playwright } from '@vitest/browser-playwright';
import { defineConfig } from 'vitest/config';
import { CHROMIUM_ARGS, findChromium } from './scripts/chromium.mjs';

const exclude = ['**/node_modules/**', '**/dist/**'];

/** Only what hangs ever runs out of time, however busy the machine is: drawing may take long. */
const PATIENCE = 3_600_000;
/** Without a browser tests take milliseconds, and those of two players and their servers seconds. */
const LITTLE_PATIENCE = 600_000;

export default defineConfig({
  test: {
    testTimeout: PATIENCE,
    hookTimeout: PATIENCE,
    // Read here only, not in the project that has the browser.
    browser: { connectTimeout: PATIENCE },
    projects: [
      {
        extends: true,
        test: {
          name: 'node',
          testTimeout: LITTLE_PATIENCE,
          hookTimeout: LITTLE_PATIENCE,
          include: ['**/*.test.ts'],
          exclude: [...exclude, '**/*.browser.test.ts', 'e2e/**'],
          setupFiles: 'vitest.setup.ts',
        },
      },
      {
        extends: true,
        test: {
          name: 'e2e',
          include: ['e2e/**/*.test.ts'],
          exclude,
          globalSetup: 'e2e/serve-app.ts',
          // The whole app needs the machine to itself: the other tests come first.
          sequence: { groupOrder: 1 },
        },
      },
      {
        extends: true,
        test: {
          name: 'browser',
          include: ['**/*.browser.test.ts'],
          exclude,
          setupFiles: 'vitest.setup.ts',
          browser: {
            enabled: true,
            headless: true,
            screenshotFailures: false,
            provider: playwright({ launchOptions: { executablePath: findChromium(), args: CHROMIUM_ARGS } }),
            instances: [{ browser: 'chromium', viewport: { width: 667, height: 375 } }],
          },
        },
      },
    ],
  },
});

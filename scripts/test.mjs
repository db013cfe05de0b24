/*
 * Arguments narrow the vitest run and skip the type check and lint that otherwise come first.
 */
import { requireChromium } from './chromium.mjs';
import { run, setUp } from './setup.mjs';

const only = process.argv.slice(2);

setUp();
const chromium = requireChromium();
if (!only.length) {
  run('npx', ['tsc']);
  run('npx', ['biome', 'check', '--error-on-warnings']);
}
run('npx', ['vitest', 'run', ...only], { CHROMIUM_PATH: chromium });

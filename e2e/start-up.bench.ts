/** What it takes to reach the first section: `npm run bench`. */
import { openBenchPage } from '../scripts/bench-page';
import { serveApp } from './serve-app';

const app = await serveApp();
const { page, devTools, readMetric, close } = await openBenchPage();
// The events counted below are sent only once this is enabled, so it has to come before the page
// is opened.
await devTools.send('Network.enable');

let requests = 0;
let bytes = 0;
devTools.on('Network.loadingFinished', ({ encodedDataLength }) => {
  requests++;
  bytes += encodedDataLength;
});
await page.goto(app.address);
await page.waitForFunction(() => {
  const controller = globalThis.Renderer?.controller;
  // The check also runs before the app exists; the empty object then gives undefined instead of an
  // error.
  const { navigation } = controller ?? {};
  return navigation?.getCurrentSectionName() === 'disclaimerFirstVisit' && !navigation.isAnimating;
});
/**
 * Seconds, read while the page is still open.
 */
const seconds = await readMetric('ScriptDuration');
await close();
await app.stop();
console.log(
  `Until the first section: ${requests} requests, ${Math.round(bytes / 1000)} kB, ${Math.round(seconds * 1000)} ms of script`,
);

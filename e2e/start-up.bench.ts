/** What it takes to reach the first section: `npm run bench`. */
import { chromium } from 'playwright';
import { CHROMIUM_ARGS, requireChromium } from '../scripts/chromium.mjs';
import { serveApp } from './serve-app';

const app = await serveApp();
const browser = await chromium.launch({ executablePath: requireChromium(), args: CHROMIUM_ARGS });
const page = await browser.newPage({ viewport: { width: 667, height: 375 }, hasTouch: true });
const devTools = await page.context().newCDPSession(page);
await devTools.send('Performance.enable', { timeDomain: 'threadTicks' });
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
  const { navigation } = controller ?? {};
  return navigation?.getCurrentSectionName() === 'disclaimerFirstVisit' && !navigation.isAnimating;
});
const { metrics } = await devTools.send('Performance.getMetrics');
const seconds = metrics.find(({ name }) => name === 'ScriptDuration')!.value;
await browser.close();
await app.stop();
console.log(
  `Until the first section: ${requests} requests, ${Math.round(bytes / 1000)} kB, ${Math.round(seconds * 1000)} ms of script`,
);

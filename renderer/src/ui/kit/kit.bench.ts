/**
 * How much work the script of a frame is while two hundred labels and buttons move; it should be less than 4 ms:
 *
 *     npm run bench
 */
import { fileURLToPath } from 'node:url';
import { chromium } from 'playwright';
import { createServer } from 'vite';
import { CHROMIUM_ARGS, requireChromium } from '../../../../scripts/chromium.mjs';

const WARM_UP = 120;
const FRAMES = 600;
const LIMIT = 4;
const root = fileURLToPath(new URL('../../../../', import.meta.url));

const server = await createServer({ configFile: `${root}vite.config.ts`, server: { port: 0, hmr: false } });
await server.listen();
const address = `${server.resolvedUrls!.local[0]}bench`;
const browser = await chromium.launch({ executablePath: requireChromium(), args: CHROMIUM_ARGS });
const page = await browser.newPage({ viewport: { width: 667, height: 375 } });
await page.route(address, (route) => route.fulfill({ contentType: 'text/html', body: '<body>' }));
await page.goto(address);

const devTools = await page.context().newCDPSession(page);
// Time in which the script really runs: other programs, and waiting for the drawing, do not count.
await devTools.send('Performance.enable', { timeDomain: 'threadTicks' });
const secondsOfWork = async () => {
  const { metrics } = await devTools.send('Performance.getMetrics');
  return metrics.find(({ name }) => name === 'ThreadTime')!.value;
};

const module = `/@fs${fileURLToPath(new URL('animateMany.ts', import.meta.url))}`;
const frame = await page.evaluateHandle<() => void, string>(
  (path) => import(path).then(({ animateMany }) => animateMany()),
  module,
);
const run = (count: number) =>
  frame.evaluate((draw, frames) => {
    for (let i = 0; i < frames; i++) draw();
  }, count);
await run(WARM_UP);
const before = await secondsOfWork();
await run(FRAMES);
const milliseconds = (1000 * ((await secondsOfWork()) - before)) / FRAMES;
await browser.close();
await server.close();
console.log(`${milliseconds.toFixed(2)} ms of script a frame; the limit is ${LIMIT} ms`);

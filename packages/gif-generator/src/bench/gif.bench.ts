/**
 * Our GIFs beside those of a ready encoder, which learns a palette for every frame, on the same pictures:
 *
 *     npm run bench
 */
import { fileURLToPath } from 'node:url';
import { chromium } from 'playwright';
import { createServer } from 'vite';
import { CHROMIUM_ARGS, requireChromium } from '../../../../scripts/chromium.mjs';
import type { Bench, Gif } from './makeFilms';

const root = fileURLToPath(new URL('../../../../', import.meta.url));
const assets = `/@fs${root}.cache/assets/assets/`;

const server = await createServer({ configFile: `${root}vite.config.ts`, server: { port: 0, hmr: false } });
await server.listen();
const address = `${server.resolvedUrls!.local[0]}bench`;
const browser = await chromium.launch({ executablePath: requireChromium(), args: CHROMIUM_ARGS });
const page = await browser.newPage();
await page.route(address, (route) => route.fulfill({ contentType: 'text/html', body: '<body>' }));
await page.goto(address);

const devTools = await page.context().newCDPSession(page);
// Time in which the script really runs: other programs, and waiting for the drawing, do not count.
await devTools.send('Performance.enable', { timeDomain: 'threadTicks' });
const secondsOfWork = async () => {
  const { metrics } = await devTools.send('Performance.getMetrics');
  return metrics.find(({ name }) => name === 'ThreadTime')!.value;
};

const bench = await page.evaluateHandle<Bench, string[]>(
  ([module, photo, table]) => import(module!).then(({ makeFilms }) => makeFilms(photo, table)),
  [
    `/@fs${fileURLToPath(new URL('makeFilms.ts', import.meta.url))}`,
    `${assets}images/carthumbnails/0.jpg`,
    `${assets}tonemaps/original.png`,
  ],
);
for (const [name, maker] of [
  ['ours', 'makeOurs'],
  ['gifenc', 'makeTheirs'],
] as const) {
  const make = () =>
    bench.evaluateHandle<Gif, 'makeOurs' | 'makeTheirs'>((films, method) => films[method](), maker);
  // The first film warms the script up.
  await (await make()).dispose();
  const before = await secondsOfWork();
  const gif = await make();
  const seconds = (await secondsOfWork()) - before;
  const { frames, bytes, colorError } = await bench.evaluate(
    async (films, film) => ({ frames: films.frames, ...(await films.judge(film)) }),
    gif,
  );
  console.log(
    `${name}: ${((1000 * seconds) / frames).toFixed(1)} ms of script and ${(bytes / 1000 / frames).toFixed(1)} kB a frame, colour error ${colorError.toFixed(2)}`,
  );
}
await browser.close();
await server.close();

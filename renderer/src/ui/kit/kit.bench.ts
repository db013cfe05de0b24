/**
 * How much work the script of a frame is while two hundred labels and buttons move; it should be less than 4 ms:
 *
 *     npm run bench
 */
import { fileURLToPath } from 'node:url';
import { openSourcePage } from '../../../../scripts/bench-page';

const WARM_UP = 120;
const FRAMES = 600;
const LIMIT = 4;

const { page, millisecondsOfScript, close } = await openSourcePage();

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
const before = await millisecondsOfScript();
await run(FRAMES);
const milliseconds = ((await millisecondsOfScript()) - before) / FRAMES;
await close();
console.log(`${milliseconds.toFixed(2)} ms of script a frame; the limit is ${LIMIT} ms`);

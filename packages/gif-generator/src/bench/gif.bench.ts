/**
 * Our GIFs beside those of a ready encoder, which learns a palette for every frame, on the same pictures:
 *
 *     npm run bench
 */
import { fileURLToPath } from 'node:url';
import { openSourcePage } from '../../../../scripts/bench-page';
import type { Bench, Gif } from './makeFilms';

const assets = `/@fs${fileURLToPath(new URL('../../../../.cache/assets/assets/', import.meta.url))}`;

const { page, millisecondsOfScript, close } = await openSourcePage();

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
  const before = await millisecondsOfScript();
  const gif = await make();
  const milliseconds = (await millisecondsOfScript()) - before;
  const { frames, bytes, colorError } = await bench.evaluate(
    async (films, film) => ({ frames: films.frames, ...(await films.judge(film)) }),
    gif,
  );
  console.log(
    `${name}: ${(milliseconds / frames).toFixed(1)} ms of script and ${(bytes / 1000 / frames).toFixed(1)} kB a frame, colour error ${colorError.toFixed(2)}`,
  );
}
await close();

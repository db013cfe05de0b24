/**
 * What a list costs while it is scrolled, however long it is; a frame should take less than 4 ms of script:
 *
 *     npm run bench
 */
import { openBenchPage } from '../scripts/bench-page';
import { serveApp } from './serve-app';

/**
 * The limit is only printed next to the measured figure; a slower run does not fail.
 */
const LIMIT = 4;
const FRAMES = 300;

const app = await serveApp();
const { page, millisecondsOfScript, close } = await openBenchPage();

await page.goto(`${app.address}?initial=dashboard`);
await page.waitForFunction(() => globalThis.Renderer?.controller?.grid?.isInteractive());

// The same measurement with 10 and with 2000 items shows whether the cost of a frame grows with
// the length.
for (const count of [10, 2000]) {
  await page.evaluate((length) => {
    const { grid, paths } = Renderer.controller;
    const items = Array.from({ length }, (_, i) => ({
      cellDecorator: 'jpeg' as const,
      labels: [`CAR ${i}`],
      url: `${paths.assets}mobile/car-select-duxel.jpg?${i}`,
    }));
    return new Promise<void>((done) => {
      // The grid gets the promise's resolver as its last callback, so the evaluation ends when the
      // grid reports back.
      grid.show({ items, CellClass: 'LabelledCellClass' }, `${length} cars`, 9, () => {}, done);
    });
  }, count);
  const scroll = () =>
    page.evaluate(
      ({ frames, range }) => {
        const { grid, onEnterFrameSignal, view } = Renderer.controller;
        let calls = 0;
        for (let i = 0; i < frames; i++) {
          // Ten units a frame, wrapped at 20 per item: 10 items wrap at 200, after 20 frames,
          // while 2000 items only get to 2990 of 40000.
          grid.setScroll((i * 10) % range);
          onEnterFrameSignal.dispatch();
          // Without the reset here, counts of earlier frames could add up, and the maximum would
          // not be that of one frame.
          view.renderer.info.reset();
          view.render();
          calls = Math.max(calls, view.renderer.info.render.calls);
        }
        const { geometries, textures } = view.renderer.info.memory;
        return { cells: grid.gridView.cells.length, calls, geometries, textures };
      },
      { frames: FRAMES, range: count * 20 },
    );
  // This first pass is not measured, so what is created or compiled once does not count.
  await scroll();
  const before = await millisecondsOfScript();
  const { cells, calls, geometries, textures } = await scroll();
  // Two readings of a running total are subtracted and shared among the frames: 900 ms more over
  // 300 frames make 3.00.
  const milliseconds = ((await millisecondsOfScript()) - before) / FRAMES;
  console.log(
    `A list of ${count}: ${milliseconds.toFixed(2)} ms of script a frame (the limit is ${LIMIT} ms), ${cells} cells, at most ${calls} draw calls, ${geometries} geometries, ${textures} textures`,
  );
}
await close();
await app.stop();

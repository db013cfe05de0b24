import { expect, test } from 'vitest';
import { App } from './App';

test('a still car is not drawn again', async () => {
  const app = await App.open({
    query: '?initial=customizer',
    prepare: (page) =>
      page.addInitScript(() => {
        globalThis.drawCalls = 0;
        const { prototype } = WebGL2RenderingContext;
        for (const name of [
          'drawArrays',
          'drawElements',
          'drawArraysInstanced',
          'drawElementsInstanced',
        ] as const) {
          const draw = prototype[name] as (...values: unknown[]) => void;
          Object.assign(prototype, {
            [name](...values: unknown[]) {
              globalThis.drawCalls++;
              draw.apply(this, values);
            },
          });
        }
      }),
  });
  expect(await app.reaches('customizerUI')).toBe(true);
  const countDuring = (frames: number) =>
    app.page.evaluate((count) => {
      const before = drawCalls;
      pageTime.frame(count);
      return drawCalls - before;
    }, frames);
  // Messages, and what is still loading, come to rest first.
  expect(await app.holds(async () => (await countDuring(60)) === 0)).toBe(true);
  await app.drag([240, 100], [340, 100]);
  expect(await countDuring(6)).toBeGreaterThan(0);
  await app.close();
});

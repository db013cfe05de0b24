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
  expect(await app.reaches('customizerUI', 60)).toBe(true);
  const countDuring = async (milliseconds: number) => {
    const before = await app.page.evaluate(() => drawCalls);
    await app.page.clock.runFor(milliseconds);
    return (await app.page.evaluate(() => drawCalls)) - before;
  };
  // Messages, and what is still loading, come to rest first.
  expect(await app.holds(async () => (await countDuring(1000)) === 0, 60)).toBe(true);
  await app.drag([240, 100], [340, 100]);
  expect(await countDuring(100)).toBeGreaterThan(0);
  await app.close();
});

/*
 * Counts WebGL draw calls while the page's time is moved by hand: none may come while the car
 * rests, and some must come after a drag.
 */
import { expect, test } from 'vitest';
import { App } from './App';
import { countDrawCalls } from './inPage';

test('a still car is not drawn again', async () => {
  const app = await App.open({
    query: '?initial=customizer',
    prepare: (page) => page.addInitScript(countDrawCalls),
  });
  expect(await app.reaches('customizerUI')).toBe(true);
  const countDuring = (frames: number) =>
    app.page.evaluate((count) => {
      const before = drawCalls;
      // Time moves by exactly this many frames, so the difference belongs to them alone.
      pageTime.frame(count);
      return drawCalls - before;
    }, frames);
  // Messages, and what is still loading, come to rest first.
  expect(await app.holds(async () => (await countDuring(60)) === 0)).toBe(true);
  await app.drag([240, 100], [340, 100]);
  expect(await countDuring(6)).toBeGreaterThan(0);
  await app.close();
});

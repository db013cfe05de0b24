/*
 * Checks the frame loop and the adaptive resolution without a display. The loop runs on a
 * hand-driven clock, which is taken out again after each test, and the resolution manager gets a
 * fixed frame rate.
 */
import { ManualTime, useTimeSource } from '@talvino/time';
import { afterEach, expect, test } from 'vitest';
import { AdaptiveResolutionManager } from './AdaptiveResolutionManager';
import { RenderManager } from './RenderManager';

afterEach(() => useTimeSource());

test('a loop that was stopped draws one last frame, or goes on when it is started before that', () => {
  const clock = new ManualTime();
  useTimeSource(clock);
  let drawn = 0;
  const manager = new RenderManager({ render: () => drawn++ });
  manager.start();
  clock.frame(2);
  manager.stop();
  manager.start();
  manager.start();
  // Restarting while a frame is pending must not ask for a second one, so 2 + 3 frames draw 5
  // times.
  clock.frame(3);
  expect(drawn).toBe(5);
  manager.stop();
  clock.frame(3);
  expect(drawn).toBe(6);
});

// Each row gives the frame rate, the denominator before, and then the announced scale with the
// denominator after.
test.each([
  ['slow at first', 10, 1, [0.8, 1.25]],
  ['slow at the coarsest', 5, 8, [undefined, 8]],
  ['fast again', 24, 1.25, [1, 1]],
  ['fast at the finest', 60, 1, [undefined, 1]],
])('%s', (_name, fps, denominator, [scale, after]) => {
  const manager = new AdaptiveResolutionManager({}, { fps });
  manager.denominator = denominator;
  let announced: number | undefined;
  manager.onChange.add((value) => {
    announced = value;
  });
  manager.update();
  expect([announced, manager.denominator]).toEqual([scale, after]);
});

/*
 * Checks that a new set of keys waits until the old one is hidden, and that keys and hit areas
 * then grow or shrink together.
 */
import { createPixelCamera } from '@talvino/engine';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { InteractiveRenderRegion } from '../../region/InteractiveRenderRegion';
import { useTestFonts } from '../../testing/font';
import { useTestTime } from '../../testing/time';
import { Keyboard, keySets } from './Keyboard';

const clock = useTestTime();
beforeEach(() => {
  vi.spyOn(console, 'log').mockReturnValue();
  useTestFonts();
});
afterEach(() => vi.restoreAllMocks());

test('changes its keys while it is hidden, and fills its rows', () => {
  const keyboard = new Keyboard({
    camera: createPixelCamera(400, 100),
    renderRegion: new InteractiveRenderRegion(400, 100),
  });
  keyboard.setSize(400, 100);
  const space = keyboard.keys[30]!;
  // Index 30 is the space, after rows of 10, 9 and 9 keys and two more keys; its row weighs 1.3 +
  // 1 + 4 + 1 + 1.3 = 8.6.
  expect(space.width).toBeCloseTo(((400 - 6 * 4) * 4) / 8.6);

  const counts = () => [keyboard.keys.length, keyboard.hitAreas.length];
  const half = () => clock.frame(42, 10);
  half();
  keyboard.setKeyboard(keySets.numeric);
  // Still the 33 old keys, because the change waits for the hide.
  expect(counts()).toEqual([33, 33]);
  half();
  expect(counts()).toEqual([34, 34]);
  half();
  keyboard.setKeyboard(keySets.textUpperCase);
  half();
  expect(counts()).toEqual([33, 33]);
});

import { ManualTime, useTimeSource } from '@talvino/time';
import { afterAll } from 'vitest';
import { makeTestFont, useTestFonts } from '../../testing/font';
import { startTweenClocks } from '../../util/tween-clocks';
import { createKitController } from './createKitController';

const WEIGHTS = 'semibold light regular bold extralight extralightitalic vellisscript condensed';

/** For tests of whole screens: the kit's controller, in a time that goes on from one test of a file to the next. */
export function startTestKit({ isTouch = true } = {}) {
  const clock = new ManualTime();
  useTestFonts(makeTestFont(`Test ${WEIGHTS}`));
  useTimeSource(clock);
  startTweenClocks();
  afterAll(() => useTimeSource());
  return {
    controller: createKitController(isTouch),
    frames: (count: number) => clock.frame(count),
    seconds: (count: number) => clock.frame(Math.round(60 * count)),
  };
}

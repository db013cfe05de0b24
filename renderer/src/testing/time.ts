import { ManualTime, useTimeSource } from '@talvino/time';
import { afterEach, beforeEach } from 'vitest';
import { tweenerRaf } from '../util/tween-clocks';

/** Gives each test of a file a time of its own, which stands still until the test moves it and all tweens with it. */
export function useTestTime() {
  let clock: ManualTime;
  beforeEach(() => {
    clock = new ManualTime();
    useTimeSource(clock);
    tweenerRaf.start();
  });
  afterEach(() => {
    tweenerRaf.stop();
    // The tweener's last frame, which it has asked for already.
    clock.frame();
    useTimeSource();
  });
  return {
    advance: (milliseconds: number) => clock.advance(milliseconds),
    frame: (count?: number, milliseconds?: number) => clock.frame(count, milliseconds),
    /** At a hundred frames a second. */
    pass: (milliseconds: number) => clock.frame(milliseconds / 10, 10),
  };
}

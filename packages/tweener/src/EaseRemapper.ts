/*
 * Builds a function that rescales time to a window and, if given, applies an ease to the result.
 * Its reinit changes the variables that this function reads, so whoever holds it gets the new
 * window without fetching another.
 */
import type { Ease } from '@talvino/eases';

export interface TimeRemapper {
  (t: number): number;
  reinit(delay?: number, duration?: number, ease?: Ease): void;
}

/** Sums like 0.7 + 0.3 may come out a hair above 1. */
const ROUNDING = 1e-9;

/** Maps a window of 0..1 to the whole of it: 0 before the window, 1 behind it. */
export function EaseRemapper(delay = 0, duration = 1, ease?: Ease): TimeRemapper {
  // With a delay of 0.25 and a duration of 0.5, a t of 0.5 gives 0.5.
  const ratio = (t: number) => Math.min(1, Math.max(0, (t - delay) / duration));
  let curve = ease;
  const remap = ease ? (t: number) => curve!(ratio(t)) : ratio;

  // Left out, delay and duration fall back to 0 and 1, while the ease stays as it was.
  const reinit = (newDelay = 0, newDuration = 1, newEase?: Ease) => {
    delay = newDelay;
    duration = newDuration;
    if (newEase) {
      if (!ease) {
        console.warn(
          "You reinited a timeRemapper with an ease that didn't have one to begin with. This will not work.",
        );
      }
      curve = newEase;
    }
    if (delay < 0 || delay > 1) throw new Error('Delay must be between 0 and 1');
    if (duration <= 0 || duration > 1) throw new Error('Duration must be between 0 and 1, including 1');
    if (delay + duration > 1 + ROUNDING)
      throw new Error('Delay and duration must be less than or equal to 1.');
  };

  return Object.assign(remap, { reinit });
}

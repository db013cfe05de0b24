import { time } from '@talvino/time';

/** The first screen of a list starts within this time, or later if its length is no whole number. */
const SPREAD = 500;
/** Starts that lie this far apart do not belong together, in milliseconds. */
const SAME_TIME = 50;

/** Lets cells that would start together start one after the other. */
export class Stagger {
  private length = 1;
  private started = 0;
  private lastStart = Number.NEGATIVE_INFINITY;

  readonly reset = (count: number): void => {
    this.length = count + Math.trunc(count / 2);
    this.started = 0;
  };

  start(begin: () => void): void {
    const now = time.now();
    // Cells that scroll in later need not wait for all that came before them.
    if (now - this.lastStart > SAME_TIME) this.started = 0;
    this.lastStart = now;
    if (this.started === this.length) {
      begin();
      return;
    }
    time.setTimeout(begin, (SPREAD * this.started) / this.length);
    this.started++;
  }
}

import { time } from '@talvino/time';
import { RawTweener } from './RawTweener';

/** A clock driven by the display frames: by the time that passed, or in whole steps of a fixed length. */
export class RafTweener extends RawTweener {
  private snapshot = 0;
  private ticking = false;
  private stopRequested = false;
  paused = false;

  constructor(private readonly fixedStep?: number) {
    super();
  }

  start(): void {
    const now = time.now();
    this.snapshot = this.fixedStep ? now - (now % this.fixedStep) : now;
    this.now = this.snapshot;
    if (this.ticking) return;
    this.ticking = true;
    time.requestFrame(this.onFrame);
  }

  stop(): void {
    if (!this.ticking || this.stopRequested) return;
    this.stopRequested = true;
    this.ticking = false;
  }

  pause(): void {
    this.paused = true;
  }

  unpause(): void {
    this.paused = false;
  }

  override toString(): string {
    return '[object RafTweener]';
  }

  private readonly onFrame = (): void => {
    if (this.stopRequested) {
      this.stopRequested = false;
      return;
    }
    const wallClock = time.now();
    const elapsed = this.paused ? 0 : wallClock - this.snapshot;
    const before = this.now;
    try {
      if (!this.paused) this.advance(elapsed);
    } finally {
      // Also after an error in a callback: one broken widget must not freeze all others.
      // An overshoot of the fixed steps is taken off the next frame.
      this.snapshot = wallClock - (this.fixedStep ? elapsed - (this.now - before) : 0);
      time.requestFrame(this.onFrame);
    }
  };

  private advance(elapsed: number): void {
    if (!this.fixedStep) {
      this.tick(elapsed);
      return;
    }
    const end = this.now + elapsed;
    while (this.now < end) this.tick(this.fixedStep);
  }
}

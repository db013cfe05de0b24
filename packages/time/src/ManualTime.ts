/*
 * Keeps a clock, a list of timers and a map of frame callbacks, and runs the callbacks
 * synchronously inside the calls that move the clock. A frame first advances the time, so timers
 * that are due fire before the frame callbacks. Timers and frames draw their handles from one
 * counter.
 */
import type { TimeSource } from './index';

interface Timer {
  handle: number;
  at: number;
  every: number;
  callback: () => void;
}

/** A time source that stands still until a test moves it. */
export class ManualTime implements TimeSource {
  private timers: Timer[] = [];
  private frames = new Map<number, () => void>();
  private lastHandle = 0;

  constructor(private clock = 1_000_000) {}

  now = () => this.clock;

  requestFrame = (callback: () => void) => {
    this.frames.set(++this.lastHandle, callback);
    return this.lastHandle;
  };

  cancelFrame = (handle: number) => void this.frames.delete(handle);

  setTimeout = (callback: () => void, milliseconds: number) => this.addTimer(callback, milliseconds, 0);
  setInterval = (callback: () => void, milliseconds: number) => {
    // With a period of 0 the moment would never pass the end, and advance would loop for ever.
    const every = Math.max(1, milliseconds);
    return this.addTimer(callback, every, every);
  };
  clearTimeout = (handle: number) => {
    this.timers = this.timers.filter((timer) => timer.handle !== handle);
  };
  /**
   * Fields are initialised in order, so clearTimeout has to stand above this one.
   */
  clearInterval = this.clearTimeout;

  /** Lets the time pass without a display frame; timers fire in order, each at its own moment. */
  advance(milliseconds: number): void {
    const end = this.clock + milliseconds;
    for (let timer = this.nextTimer(end); timer; timer = this.nextTimer(end)) {
      this.clock = Math.max(this.clock, timer.at);
      // Done before the callback, so that an interval can clear itself from within and a single
      // timer is already gone.
      if (timer.every) timer.at += timer.every;
      else this.clearTimeout(timer.handle);
      timer.callback();
    }
    this.clock = end;
  }

  /** Shows display frames, each after the given time. */
  frame(count = 1, milliseconds = 1000 / 60): void {
    for (let i = 0; i < count; i++) {
      this.advance(milliseconds);
      // The copy leaves callbacks added meanwhile to the next frame; delete returns false for one
      // that an earlier callback has cancelled.
      const due = [...this.frames];
      for (const [handle, callback] of due) if (this.frames.delete(handle)) callback();
    }
  }

  private addTimer(callback: () => void, milliseconds: number, every: number): number {
    const handle = ++this.lastHandle;
    this.timers.push({ handle, at: this.clock + Math.max(0, milliseconds), every, callback });
    return handle;
  }

  private nextTimer(end: number): Timer | undefined {
    let next: Timer | undefined;
    // The strict comparison lets the timer added first win when two share a moment.
    for (const timer of this.timers) if (timer.at <= end && (!next || timer.at < next.at)) next = timer;
    return next;
  }
}

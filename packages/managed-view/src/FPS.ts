import { time } from '@talvino/time';

const IDEAL_FRAME = 1000 / 60;
/** A longer gap, as after a switch of tabs, says nothing about the frame rate. */
const MAX_FRAME = 100;

/** Measures the frame rate, smoothed over about this many frames. */
export class FPS {
  readonly filterStrength = 20;
  readonly idealFrameDuration = IDEAL_FRAME;
  frameTime = 0;
  fps = 0;
  /** By how much to stretch a step of a movement made for the ideal frame. */
  animSpeedCompensation = 1;
  private lastUpdate?: number;

  start(): void {
    if (this.lastUpdate !== undefined) return;
    this.lastUpdate = time.now();
    const loop = () => {
      this.update();
      time.requestFrame(loop);
    };
    time.requestFrame(loop);
  }

  update(): void {
    const now = time.now();
    const elapsed = now - (this.lastUpdate ?? now);
    this.lastUpdate = now;
    this.animSpeedCompensation = elapsed / IDEAL_FRAME;
    this.frameTime += (Math.min(elapsed, MAX_FRAME) - this.frameTime) / this.filterStrength;
    this.fps = 1000 / this.frameTime;
  }
}

export const fps = new FPS();

import { tweenerRaf } from '../../../util/tween-clocks';
import { AnimatedQuadFade } from '../AnimatedQuad';

const SIZE = 408;
/** The square's middle runs so far outside the window: a band as wide as the rest of it stays in sight. */
const OUTSIDE = 200;
const LOOP_SECONDS = 1.5;

/** Goes to one end, rests there, comes back and rests at the other. */
const backAndForth = (t: number) => Math.min(1, Math.max(0, 2 * Math.abs(1 - 2 * t) - 0.5));

/** A white band that runs round the window's edges: shows whether all of the screen is drawn. */
export class EdgeSweep extends AnimatedQuadFade {
  private readonly loop = { progress: 0 };
  private isRunning = false;
  private isToStop = false;

  constructor() {
    super(
      { width: SIZE, height: SIZE, color: 0xffffff, opacity: 1 },
      { animationDuration: 0.25, detachedAnimation: true },
    );
    this.position.set(-300, -300, 0);
  }

  start(): void {
    this.show();
    if (this.isRunning) return;
    this.isRunning = true;
    this.runLoop();
  }

  /** Once the loop that is running has ended. */
  stop(): void {
    this.isToStop = true;
  }

  private runLoop(): void {
    this.loop.progress = 0;
    tweenerRaf.to(this.loop, LOOP_SECONDS, {
      progress: 1,
      onUpdate: () => this.place(1 - this.loop.progress),
      onComplete: () => this.endLoop(),
    });
  }

  private endLoop(): void {
    this.hide();
    this.isRunning = !this.isToStop;
    this.isToStop = false;
    if (!this.isRunning) return;
    this.show();
    this.runLoop();
  }

  private place(around: number): void {
    const along = (share: number, length: number) => backAndForth(share) * (length + 2 * OUTSIDE) - OUTSIDE;
    this.position.x = along(around, window.innerWidth);
    this.position.y = along((around + 0.25) % 1, window.innerHeight);
    this._changed = true;
  }
}

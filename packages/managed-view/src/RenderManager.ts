import { Signal } from '@talvino/signal';
import { time } from '@talvino/time';

/** The frame loop: tells that a frame begins, draws it, tells that it ends. */
export class RenderManager {
  readonly onEnterFrame = new Signal();
  readonly onExitFrame = new Signal();
  running = false;
  /** How many display frames pass between two that are drawn. */
  skipFrames = 0;
  skipFramesCounter = 0;
  private request?: number;

  constructor(readonly view: { render(): void }) {}

  start(): void {
    if (this.running) return;
    this.running = true;
    this.request = time.requestFrame(this.renderLoop);
  }

  stop(): void {
    if (!this.running) return;
    this.running = false;
    if (this.request !== undefined) time.cancelFrame(this.request);
  }

  render(): void {
    this.onEnterFrame.dispatch();
    this.view.render();
    this.onExitFrame.dispatch();
  }

  readonly renderLoop = (): void => {
    // Asked for first: an error in one frame must not end the loop.
    this.request = time.requestFrame(this.renderLoop);
    if (this.skipFramesCounter < this.skipFrames) {
      this.skipFramesCounter++;
      return;
    }
    this.skipFramesCounter = 0;
    this.render();
  };
}

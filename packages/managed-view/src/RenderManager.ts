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
  private isFrameAhead = false;

  constructor(readonly view: { render(): void }) {}

  start(): void {
    if (this.running) return;
    this.running = true;
    if (!this.isFrameAhead) this.requestFrame();
  }

  /** The frame that was asked for still comes, as the last one. */
  stop(): void {
    this.running = false;
  }

  render(): void {
    this.onEnterFrame.dispatch();
    this.view.render();
    this.onExitFrame.dispatch();
  }

  readonly renderLoop = (): void => {
    try {
      if (this.skipFramesCounter < this.skipFrames) {
        this.skipFramesCounter++;
      } else {
        this.skipFramesCounter = 0;
        this.render();
      }
    } finally {
      // An error in one frame must not end the loop.
      this.isFrameAhead = false;
      if (this.running) this.requestFrame();
    }
  };

  private requestFrame(): void {
    this.isFrameAhead = true;
    time.requestFrame(this.renderLoop);
  }
}

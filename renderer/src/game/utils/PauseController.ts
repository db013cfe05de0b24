import { host } from '@talvino/host/host';
import { time } from '@talvino/time';
import type { ViewsAndUI } from '../../controllers/ViewsAndUI';
import { smoothly } from '../../util/smoothly';
import { tweenerGameRaf, tweenerPhysics } from '../../util/tween-clocks';

type PauseCallback = (isPaused: boolean) => void;

declare module '../../controllers/ViewsAndUI' {
  interface ViewsAndUI {
    /** There is one while the race track is open. */
    pauseController?: PauseController;
  }
}

/** Milliseconds. */
const CHECK_INTERVAL = 1000;

function pauseClocks(isPaused: boolean): void {
  for (const clock of [tweenerGameRaf, tweenerPhysics]) {
    if (isPaused) clock.pause();
    else clock.unpause();
  }
}

/** Stops the race when the player wants it, or has left the app. */
export class PauseController {
  /** Only a race that runs can be paused. */
  active = false;
  readonly pauseCallbacks: PauseCallback[] = [];
  /** Paused until the first check. */
  private state = true;
  private desiredPause = false;
  private backgroundPause = false;
  private tracking = false;
  /** Frames of the race, now and at the last check. */
  private lastRafId = 0;
  private lastVerifiedRafId = -1;
  private readonly intervalId = time.setInterval(() => this.checkBackground(), CHECK_INTERVAL);
  private readonly stopListening: () => void;

  constructor(
    private readonly controller: ViewsAndUI,
    callback?: PauseCallback,
  ) {
    controller.pauseController = this;
    if (callback) this.addCallback(callback);
    this.addCallback(pauseClocks);
    // A host may freeze the timers together with the screen; then the check would come too late.
    this.stopListening = host.listenForHiding(() => {
      if (this.tracking) this.setDesire(true);
    });
  }

  /** Called with true when a pause begins, with false when it is over. */
  addCallback(callback: PauseCallback): void {
    this.pauseCallbacks.push(callback);
  }

  setDesire(isPaused: boolean): void {
    this.desiredPause = isPaused;
    this.apply();
  }

  toggleDesire(isPaused = !this.desiredPause): void {
    this.setDesire(isPaused);
  }

  /** Counts the frames of a race. */
  onEnterFrame(): void {
    this.lastRafId++;
  }

  startTracking(): void {
    this.tracking = true;
    // Frames count from here on: the next check must not find a race still that has just begun.
    this.lastVerifiedRafId = -1;
  }

  stopTracking(): void {
    this.tracking = false;
  }

  isPaused(): boolean {
    return this.state;
  }

  isNotPaused(): boolean {
    return !this.state;
  }

  dispose(): void {
    time.clearInterval(this.intervalId);
    this.stopListening();
    pauseClocks(false);
    if (this.controller.pauseController === this) this.controller.pauseController = undefined;
  }

  /** An app that draws no frames is in the background, whether the host says so or not. */
  private checkBackground(): void {
    const isStill = this.lastRafId === this.lastVerifiedRafId;
    this.lastVerifiedRafId = this.lastRafId;
    this.backgroundPause = isStill && this.tracking && !this.controller.preloaderVisible();
    if (this.backgroundPause) this.desiredPause = true;
    else if (!this.active) this.desiredPause = false;
    this.apply();
  }

  private apply(): void {
    const wanted = this.desiredPause || this.backgroundPause;
    if (wanted === this.state) return;
    this.state = wanted && this.active;
    const { guiPauseMenu } = this.controller;
    if (this.state) {
      this.tell(true);
      guiPauseMenu.showPauseMenu(smoothly);
    } else {
      guiPauseMenu.hide(() => {
        // Meanwhile the next pause may have begun.
        if (!this.state) this.tell(false);
      });
    }
  }

  private tell(isPaused: boolean): void {
    for (const callback of this.pauseCallbacks) callback(isPaused);
  }
}

/*
 * Turns a measured frame rate into a denominator for the resolution and tells listeners the
 * matching scale. The owner calls update() once per frame; a change there goes through
 * makeDirty(), which dispatches and starts a countdown that blocks further changes until it is
 * back at zero.
 */
import { Signal } from '@talvino/signal';
import { fps } from './FPS';

/** Draws fewer pixels while the frame rate is low. */
export class AdaptiveResolutionManager {
  readonly onChange = new Signal<[scale: number]>();
  denominator = 1;
  denominatorSquared = 1;
  dirty = 0;
  /** Frames per second at which the picture gets coarser, and finer again. */
  degradeWhen = 10;
  upgradeWhen = 24;
  denominatorMax = 8;
  changeFactor = 1.25;
  /** Updates to wait after a change. */
  updateFrequency = 5;

  constructor(
    settings: AdaptiveResolutionSettings = {},
    private readonly meter: { fps: number } = fps,
  ) {
    Object.assign(this, settings);
  }

  update(): void {
    const { degradeWhen, upgradeWhen, denominatorMax, changeFactor } = this;
    if (this.dirty === 0) {
      if (this.meter.fps <= degradeWhen) {
        this.denominator *= changeFactor;
        // From 1, a slow frame gives 1 * 1.25 = 1.25, and listeners hear 1 / 1.25 = 0.8.
        if (this.denominator <= denominatorMax) this.makeDirty();
        else this.denominator = denominatorMax;
      } else if (this.meter.fps >= upgradeWhen) {
        this.denominator /= changeFactor;
        // Not exactly 1, because rounding can leave a way back slightly below it.
        if (this.denominator >= 0.99) this.makeDirty();
        else this.denominator = 1;
      }
    }
    this.denominatorSquared = this.denominator ** 2;
    if (this.dirty > 0) this.dirty--;
  }

  makeDirty(): void {
    this.onChange.dispatch(1 / this.denominator);
    // The same update() already takes one off, so 5 makes the next four updates wait.
    this.dirty = this.updateFrequency;
  }
}

export type AdaptiveResolutionSettings = Partial<
  Pick<
    AdaptiveResolutionManager,
    'degradeWhen' | 'upgradeWhen' | 'denominatorMax' | 'changeFactor' | 'updateFrequency'
  >
>;

/*
 * Puts up a transparent square that is its own hit area and button. A selection plays an engine
 * sound, calls onStart at once and onEnd after DURATION; an owner may replace both callbacks,
 * which do nothing by default.
 */
import { time } from '@talvino/time';
import { Engine } from '../../../audio/Engine';
import type { ButtonOwner, HitArea } from '../../controllers/button-protocol';
import { withDefaults } from '../../controllers/visibility';
import { AnimatedQuadFade, type AnimatedQuadOptions } from '../AnimatedQuad';

const DURATION = 2000;

/** An unseen square that plays an engine: a hidden test of the sound. */
export class SoundTestButton2 extends AnimatedQuadFade implements ButtonOwner {
  readonly engine: Engine;
  readonly hitArea: HitArea = this;
  readonly button: ButtonOwner = this;
  onStart = (): void => {};
  onEnd = (): void => {};
  private timer?: number;

  constructor({
    assetsPath = '/pathToAssets/',
    ...options
  }: AnimatedQuadOptions & { assetsPath?: string } = {}) {
    super(withDefaults(options, { width: 80, height: 80, opacity: 0, color: 0xffffff }));
    this.engine = new Engine(assetsPath);
  }

  onOver(): void {}

  onOut(): void {}

  onPress(): void {}

  onSelect(): void {
    console.log('TEST SOUND');
    this.engine.play('pelso');
    this.onStart();
    // A second press restarts the wait: after presses at 0 and 1500, onEnd runs once, at 3500.
    if (this.timer !== undefined) time.clearTimeout(this.timer);
    this.timer = time.setTimeout(() => this.onEnd(), DURATION);
  }
}

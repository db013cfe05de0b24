/*
 * Shows two half rings that stand opposite each other and turn while the widget is visible. The
 * animation value opens and closes them through `animationUpdate`, while `onEnterFrame` sets their
 * angles from the clock and that same value. The owner must therefore call `onEnterFrame` in each
 * frame, or the rings open without turning.
 */
import { expoOut } from '@talvino/eases';
import { InterfaceObject3D } from '@talvino/engine';
import { time } from '@talvino/time';
import type { Color } from 'three';
import {
  animatedMeshVisibilityStateCallbacksMixin2,
  type VisibilitySettings,
  type Widget,
  withDefaults,
} from '../../controllers/visibility';
import { Ring, type RingOptions } from '../Ring';

export interface DualRingOptions extends RingOptions {
  color2?: Color | number;
}

const TURN = Math.PI * 2;
const RADIANS_PER_MILLISECOND = 0.006;
/** Radians that coming in adds to the steady turn. */
const WHIRL = 40;

/** Two half rings of two colours that chase each other. */
export class DualRing extends InterfaceObject3D {
  readonly ringLeft: Ring;
  readonly ringRight: Ring;

  constructor(options: DualRingOptions = {}, own?: VisibilitySettings) {
    super();
    const { color = 0xdd1212, color2 = 0x1b88d5 } = options;
    const ring = {
      maxOpen: 0.5,
      segments: 12,
      animationDurationOut: 0.5,
      ...options,
      // The rings play their parent's value as it is: the window is the parent's own.
      timeRemapDelay: 0,
      timeRemapDuration: 1,
    };
    this.ringLeft = new Ring({ ...ring, color });
    this.ringRight = new Ring({ ...ring, color: color2 });
    this.add(this.ringLeft, this.ringRight);
    this.visible = false;
    animatedMeshVisibilityStateCallbacksMixin2(
      this,
      withDefaults(options, { animationDurationIn: 0.5, animationDurationOut: 0.5 }),
      own,
    );
  }

  animationUpdate(): void {
    const { value } = this.animationValue;
    this.visible = value !== 0;
    // Set before the early return, so that the step to 0 counts as a change as well.
    this._changed = true;
    if (!this.visible) return;
    this.ringLeft.setAnimationValue(value);
    this.ringRight.setAnimationValue(value);
  }

  /**
   * The steady turn takes 2π / 0.006, about 1047 ms. The whirl adds 40 radians, some 6.4 turns,
   * and stands still once the value is 1. The angle is worked out afresh from the clock, so
   * dropped frames do not slow it.
   */
  onEnterFrame(): void {
    const phase =
      ((time.now() * RADIANS_PER_MILLISECOND) % TURN) + WHIRL * expoOut(this.animationValue.value);
    this.ringRight.angle = phase;
    this.ringLeft.angle = phase + Math.PI;
  }
}

export interface DualRing extends Widget {}

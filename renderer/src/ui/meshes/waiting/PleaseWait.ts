import type { Color } from 'three';
import { colors } from '../../colors';
import { withDefaults } from '../../controllers/visibility';
import { AnimatedQuadFade } from '../AnimatedQuad';
import { Ring } from '../Ring';
import { Blocker, type BlockerOptions } from './Blocker';

export interface PleaseWaitOptions extends BlockerOptions {
  thickness?: number;
  /** Veils what lies behind. */
  curtain?: boolean;
  colorRing?: Color | number;
  colorRingFill?: Color | number;
}

/** Radians in each frame; more while the widget comes or goes. */
const SPIN = 0.1;
const EXTRA_SPIN = 0.5;

/** A turning arc: something takes its time. */
export class PleaseWait extends Blocker {
  readonly curtain?: AnimatedQuadFade;
  readonly ring: Ring;
  readonly ringFill: Ring;

  constructor(options: PleaseWaitOptions) {
    super(withDefaults(options, { animationDurationIn: 1.5, animationDurationOut: 0.5 }), 'PleaseWait');
    const { renderRegion, radius = 30, thickness = 4, curtain = true } = options;
    const { colorRing = colors.darkGray, colorRingFill = colors.preloaderRingFill } = options;
    if (curtain) {
      this.curtain = new AnimatedQuadFade({ color: 0xffffff, opacity: 0.75, timeRemapDuration: 0.5 });
      this.curtain.position.z = 1;
      this.add(this.curtain);
    }
    const ring = {
      renderRegion,
      radius,
      radius2: radius - thickness,
      timeRemapDelay: 0.4,
      timeRemapDuration: 0.25,
    };
    // At the same depth the one made first is drawn first: the arc lies on the closed ring.
    this.ringFill = new Ring({ ...ring, color: colorRingFill, opacity: 0.75 });
    this.ring = new Ring({ ...ring, color: colorRing, maxOpen: 0.75 });
    this.ring.position.z = 2;
    this.ringFill.position.z = 2;
    this.add(this.ringFill, this.ring);
  }

  override setSize(width: number, height: number): void {
    super.setSize(width, height);
    this.curtain?.scale.set(width, height, 1);
  }

  override onEnterFrame(): void {
    super.onEnterFrame();
    if (this.visible) this.ring.angle += SPIN + EXTRA_SPIN * (1 - this.animationValue.value);
  }
}

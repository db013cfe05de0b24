/*
 * Stretches a half-transparent white quad over the region and turns it a step further on each
 * frame.
 */
import type { ViewOptions } from '../controllers/GuiManager';
import { AnimatedObject3D } from '../meshes/AnimatedObject3D';
import { AnimatedQuadFade } from '../meshes/AnimatedQuad';

/**
 * Radians per frame, not per second: at 60 frames a second that makes 15 radians, a little over
 * two turns.
 */
const STEP = 0.25;

/** A white sheet that whirls over everything. */
export class Busy extends AnimatedObject3D {
  private readonly sheet = new AnimatedQuadFade({ color: 0xffffff, opacity: 0.5 });

  constructor(options: ViewOptions) {
    super(options, { animationDuration: 0.25 });
    this.add(this.sheet);
  }

  override onEnterFrame(): void {
    this.sheet.rotation.z += STEP;
    this._changed = true;
  }

  onResize(_x: number, _y: number, width: number, height: number): void {
    // The sheet turns about its own origin, so this makes it whirl around the region's middle.
    this.sheet.position.set(width / 2, height / 2, 0);
    this.sheet.scale.set(width, height, 1);
    this._changed = true;
  }
}

/*
 * Covers the region with a black quad at an opacity of 0.8 and fits it to each new size.
 */
import type { ViewOptions } from '../controllers/GuiManager';
import { AnimatedObject3D } from '../meshes/AnimatedObject3D';
import { AnimatedQuadFade } from '../meshes/AnimatedQuad';

/** Darkens the race while it stands still. */
export class PauseOverlay extends AnimatedObject3D {
  private readonly sheet = new AnimatedQuadFade({ color: 0x000000, opacity: 0.8, timeRemapDuration: 0.5 });

  constructor(options: ViewOptions) {
    super(options);
    this.add(this.sheet);
  }

  onResize(x: number, y: number, width: number, height: number): void {
    this.sheet.position.set(x, y, 0);
    this.sheet.scale.set(width, height, 1);
    // Set by hand, since moving and scaling the sheet doesn't touch this flag.
    this._changed = true;
  }
}

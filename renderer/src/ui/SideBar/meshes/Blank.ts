/*
 * Draws nothing and ignores the width it is given, so a layout can size it like a visible widget.
 */
import type { WidgetOptions } from '../../controllers/visibility';
import { AnimatedObject3D } from '../../meshes/AnimatedObject3D';

/** Nothing, which comes and goes at once. */
export class Blank extends AnimatedObject3D {
  constructor(options: WidgetOptions = {}) {
    super(options, { animationDuration: 0.05, animationDurationIn: 0.05, animationDurationOut: 0.05 });
  }

  setWidth(_width: number): void {}
}

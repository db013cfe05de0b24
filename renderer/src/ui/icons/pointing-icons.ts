/*
 * Makes two icons for pointing: a round touch mark, and an arrow built from two ArrowLong meshes,
 * one on top of the other. Their constructors do all the work, and the base class animates them.
 */
import type { Color } from 'three';
import type { WidgetOptions } from '../controllers/visibility';
import { AnimatedObject3D } from '../meshes/AnimatedObject3D';
import { ArrowLong } from '../meshes/ArrowLong';
import { Dot2 } from '../meshes/Dot2';
import type { PixelShapeOptions } from '../meshes/pixel-shape';

/** Where a finger touches. */
export class TapIcon extends AnimatedObject3D {
  constructor(
    options: WidgetOptions &
      PixelShapeOptions & { radius?: number; thickness?: number; color?: Color | number } = {},
  ) {
    super(options);
    const { renderRegion, radius = 10, thickness = 2, color = 0x4f4f4f } = options;
    // The radii are 10, 8 and 4 by default; radius must exceed three thicknesses to keep the last
    // above 0.
    this.add(
      new Dot2({ renderRegion, radius, radius2: radius - thickness, radius3: radius - 3 * thickness, color }),
    );
  }
}

const POINTING = -0.625 * Math.PI;
const HEAD = { arrowBaseCorners: 3.5, arrowHeadThicknessScale: 3, arrowHeadAspectRatio: 0.5, opacity: 1 };

/** The mouse's pointer, with its tip at the origin. */
export class ClickIcon extends AnimatedObject3D {
  constructor(options: WidgetOptions & { color?: Color | number; color2?: Color | number } = {}) {
    super(options);
    const { color = 0xffffff, color2 = 0x000000 } = options;
    this.addArrow(new ArrowLong({ ...HEAD, color, size: 18, thickness: 5, length: 15 }), -25, 0);
    // Smaller and 5 nearer in depth, so the first arrow shows around it as an outline.
    this.addArrow(new ArrowLong({ ...HEAD, color: color2, size: 13, thickness: 3, length: 13 }), -23, 5);
  }

  private addArrow(arrow: ArrowLong, along: number, depth: number): void {
    arrow.rotation.z = POINTING;
    // A negative distance moves the arrow back from where it points: -25 gives about (9.6, 23.1).
    arrow.position.set(Math.cos(POINTING) * along, Math.sin(POINTING) * along, depth);
    this.add(arrow);
  }
}

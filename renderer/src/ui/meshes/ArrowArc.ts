/*
 * Joins a ring and an arrow head into one curved arrow. The angle is kept in the ring alone;
 * setting it also moves the head to that place on the circle and turns it along the curve.
 */
import type { Color } from 'three';
import type { WidgetOptions } from '../controllers/visibility';
import { AnimatedObject3D } from './AnimatedObject3D';
import { Arrow2 } from './Arrow';
import type { PixelShapeOptions } from './pixel-shape';
import { Ring } from './Ring';

export interface ArrowArcOptions extends WidgetOptions, PixelShapeOptions {
  size?: number;
  radius?: number;
  thickness?: number;
  opacity?: number;
  color?: Color | number;
  angle?: number;
}

/** An arrow that has come round a part of a circle. */
export class ArrowArc extends AnimatedObject3D {
  private readonly radius: number;
  private readonly head: Arrow2;
  private readonly ring: Ring;

  constructor(options: ArrowArcOptions = {}) {
    super(options);
    const { size = 5, radius = 7.5, thickness = 1.5, opacity = 0.5, color = 0xffffff, angle = 0 } = options;
    this.radius = radius;
    // The head is scaled by `size` afterwards, so the thickness is divided by it: 1.5 / 5 = 0.3,
    // and 0.3 × 5 is 1.5 again.
    this.head = new Arrow2({ thickness: thickness / size, opacity, color });
    this.head.scale.setScalar(size);
    // The stroke lies evenly about the radius: 7.5 with thickness 1.5 runs from 6.75 to 8.25.
    this.ring = new Ring({
      renderRegion: options.renderRegion,
      radius: radius + thickness / 2,
      radius2: radius - thickness / 2,
      maxOpen: 0.4,
      strokeIn: true,
      color,
      opacity,
    });
    this.add(this.head, this.ring);
    // The setter uses the radius, the head and the ring, so it comes after all three.
    this.angle = angle;
  }

  get angle(): number {
    return this.ring.angle;
  }

  set angle(angle: number) {
    this.ring.angle = angle;
    this.head.position.set(Math.cos(angle) * this.radius, Math.sin(angle) * this.radius, 0);
    // The quarter turn makes the head follow the circle instead of pointing outwards: at angle 0
    // it sits at (radius, 0) and points along positive y.
    this.head.rotation.z = angle + Math.PI / 2;
  }
}

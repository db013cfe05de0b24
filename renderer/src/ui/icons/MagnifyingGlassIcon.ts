/*
 * Joins a Ring and a straight handle into a magnifying glass. Both get the same angle, thickness
 * and colour, which keeps them looking like one piece, and the constructor fixes the layout for
 * good.
 */
import type { Color } from 'three';
import type { WidgetOptions } from '../controllers/visibility';
import { AnimatedObject3D } from '../meshes/AnimatedObject3D';
import { AnimatedQuad } from '../meshes/AnimatedQuad';
import type { PixelShapeOptions } from '../meshes/pixel-shape';
import { Ring } from '../meshes/Ring';

export interface MagnifyingGlassIconOptions extends WidgetOptions, PixelShapeOptions {
  radius?: number;
  thickness?: number;
  color?: Color | number;
  handleLength?: number;
  angle?: number;
}

export class MagnifyingGlassIcon extends AnimatedObject3D {
  readonly ring: Ring;
  readonly handle: AnimatedQuad;

  constructor(options: MagnifyingGlassIconOptions = {}) {
    super(options);
    const { renderRegion, radius = 5, thickness = 1.5, color = 0x4f4f4f } = options;
    const { handleLength = 6, angle = 2.4 } = options;
    const inner = radius - thickness;
    this.ring = new Ring({
      renderRegion,
      radius,
      radius2: inner,
      maxOpen: 0.93,
      strokeIn: true,
      angle,
      color,
    });
    this.handle = new AnimatedQuad({ width: handleLength, height: thickness, color, opacity: 1, alignX: 0 });
    // The handle begins at the ring's inner edge, so that no gap shows between them. By default it
    // runs from 5 - 1.5 = 3.5 to 9.5 from the centre, along the angle.
    this.handle.position.set(Math.cos(angle) * inner, Math.sin(angle) * inner, 0);
    this.handle.rotation.z = angle;
    this.add(this.ring, this.handle);
  }
}

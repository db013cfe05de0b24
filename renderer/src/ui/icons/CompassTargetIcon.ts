/*
 * Builds a round target out of one Dot2 and four AnimatedQuad ticks at quarter turns around it.
 * The constructor works out the whole layout from the options, and nothing here changes it
 * afterwards.
 */
import type { Color } from 'three';
import type { WidgetOptions } from '../controllers/visibility';
import { AnimatedObject3D } from '../meshes/AnimatedObject3D';
import { AnimatedQuad } from '../meshes/AnimatedQuad';
import { Dot2 } from '../meshes/Dot2';
import type { PixelShapeOptions } from '../meshes/pixel-shape';

export interface CompassTargetIconOptions extends WidgetOptions, PixelShapeOptions {
  radius?: number;
  thickness?: number;
  color?: Color | number;
  quadLength?: number;
}

/** A target with four ticks: "find me". */
export class CompassTargetIcon extends AnimatedObject3D {
  readonly dot: Dot2;
  readonly quads: AnimatedQuad[];
  readonly quadStart: number;

  constructor(options: CompassTargetIconOptions = {}) {
    super(options);
    const { renderRegion, radius = 4, thickness = 0.5, color = 0x4f4f4f, quadLength = 4 } = options;
    this.quadStart = radius - thickness;
    // The third radius is three thicknesses in, so radius has to stay above 3 * thickness. The
    // defaults give 4, 3.5 and 2.5.
    this.dot = new Dot2({
      renderRegion,
      radius,
      radius2: radius - thickness,
      radius3: radius - 3 * thickness,
      color,
      color2: color,
    });
    this.quads = [0, 1, 2, 3].map((quarter) => {
      const tick = new AnimatedQuad({ width: quadLength, height: thickness, color, opacity: 1, alignX: 0 });
      const angle = (quarter * Math.PI) / 2;
      // With alignX 0 a tick runs outwards from this point: by default from 3.5 to 7.5, so it
      // overlaps the outer band.
      tick.position.set(Math.cos(angle) * this.quadStart, Math.sin(angle) * this.quadStart, 0);
      tick.rotation.z = angle;
      return tick;
    });
    this.add(this.dot, ...this.quads);
  }
}

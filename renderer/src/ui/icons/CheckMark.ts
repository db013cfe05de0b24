/*
 * Builds a two-stroke line centred on its origin and reveals it through the line material's mask
 * as the animation value rises.
 */
import type { Color, ShaderMaterial } from 'three';
import { createLine, type Point2 } from '../2d/create-line';
import { colors } from '../colors';
import type { WidgetOptions } from '../controllers/visibility';
import { AnimatedObject3D } from '../meshes/AnimatedObject3D';

export interface CheckMarkOptions extends WidgetOptions {
  size?: number;
  /** How much longer the second stroke is. */
  tailScale?: number;
  thickness?: number;
  color?: Color | number;
}

/** A tick that is drawn in along its length. */
export class CheckMark extends AnimatedObject3D {
  readonly line: ReturnType<typeof createLine>;
  readonly material: ShaderMaterial;

  constructor(options: CheckMarkOptions = {}) {
    super(options);
    const { size = 10, tailScale = 2.5, thickness = 1.5, color = colors.red } = options;
    // Both strokes run at 45 degrees and together span the size. With size 10 and tailScale 4 the
    // bend is at 2 and the end at 4 - 10 = -6, so the strokes are 2 and 8 wide.
    const bend = size / (tailScale + 1);
    const end = 2 * bend - size;
    // Half of the highest plus the lowest y. Here (2 - 6) / 2 = -2, which puts the points at y =
    // 2, 4 and -4. A tail shorter than the first stroke ends above 0, and then the start is the
    // lowest.
    const middle = (bend + Math.min(0, end)) / 2;
    const points: Point2[] = [
      [-size / 2, -middle],
      [bend - size / 2, bend - middle],
      [size / 2, end - middle],
    ];
    this.line = createLine(points, { thickness, color, transparent: true });
    this.material = this.line.material;
    this.add(this.line);
    this.animationUpdate();
  }

  override animationUpdate(): void {
    super.animationUpdate();
    const { value } = this.animationValue;
    this.material.uniforms.mask!.value = value;
    // The mask leaves a speck where the line begins.
    this.line.visible = value > 0;
  }
}

/*
 * Builds a dot of three nested radii whose second colour is the sample and whose first is a fixed
 * pale grey. The constructor's radii are only a start: whoever lays the dots out calls setRadius,
 * which resizes shape and hit area together.
 */
import type { Color } from 'three';
import type { HitArea } from '../../controllers/button-protocol';
import type { VisibilitySettings } from '../../controllers/visibility';
import { createHitArea } from '../../meshes/createHitArea';
import type { PixelShapeOptions } from '../../meshes/pixel-shape';
import { TouchyDot } from '../../meshes/TouchyDot';
import { addHairline } from '../meshes/addHairline';

export interface SwatchCircleOptions extends VisibilitySettings, PixelShapeOptions {
  color: Color | number;
  swatchIconParams?: { lineThickness?: number };
}

/** A round sample of a colour, in a pale ring. */
export class SwatchCircle extends TouchyDot {
  override readonly hitArea: HitArea;
  readonly lineThickness: number;

  constructor({ color, swatchIconParams, ...options }: SwatchCircleOptions) {
    super({
      ...options,
      radius: 10,
      radius2: 8,
      radius3: 8,
      color: 0xf5f5f5,
      color2: color,
      radiusGrowth: 0.15,
    });
    this.lineThickness = swatchIconParams?.lineThickness ?? 2;
    this.hitArea = createHitArea(this);
    this.add(this.hitArea);
    addHairline(this, 'radius3');
  }

  /**
   * Sets all three radii before updateRadius, which takes no arguments. A radius of 20 with a line
   * of 3 gives 17 for both inner ones and a hit area scaled to 44; the radius must exceed
   * lineThickness, or the inner ones are not positive.
   */
  setRadius(radius: number): void {
    this.hitArea.scale.set(2.2 * radius, 2.2 * radius, 1);
    this.radius = radius;
    this.radius2 = radius - this.lineThickness;
    this.radius3 = this.radius2;
    this.updateRadius();
  }
}

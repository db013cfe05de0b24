/*
 * Wraps a stroked rectangle as an animated widget. The animation value goes into the stroke's
 * mask, while setWidth and setHeight resize it one side at a time, taking the other side from the
 * border's last size.
 */
import type { Color } from 'three';
import { type StrokeRect, strokeRect } from '../2d/create-line';
import { colors } from '../colors';
import type { WidgetOptions } from '../controllers/visibility';
import { AnimatedObject3D } from './AnimatedObject3D';

export interface RectangularBorderOptions extends WidgetOptions {
  width?: number;
  height?: number;
  thickness?: number;
  color?: Color | number;
  opacity?: number;
  border?: StrokeRect;
}

/** An outline that is drawn in along its length. */
export class RectangularBorder extends AnimatedObject3D {
  readonly border: StrokeRect;

  constructor(options: RectangularBorderOptions = {}) {
    super(options);
    const { width = 100, height = 100, thickness = 10, color = colors.white, opacity = 1 } = options;
    // A border that is passed in keeps its own thickness, colour and opacity, but is still resized
    // to width and height, 100 each by default.
    this.border =
      options.border ?? strokeRect({ thickness: thickness * window.devicePixelRatio, color, opacity });
    this.border.updateSize(width, height);
    this.add(this.border);
    this.animationUpdate();
  }

  setWidth(width: number): void {
    this.border.updateSize(width, this.border.lastHeight);
    this._changed = true;
  }

  setHeight(height: number): void {
    this.border.updateSize(this.border.lastWidth, height);
    this._changed = true;
  }

  override animationUpdate(): void {
    super.animationUpdate();
    const { value } = this.animationValue;
    this.visible = value > 0;
    // The check covers an update that arrives before the constructor has set the border.
    if (this.border) this.border.material.uniforms.mask!.value = value;
  }
}

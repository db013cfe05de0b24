/*
 * Builds straight arrows from a quad and a chevron, and rings of such arrows. Nothing here
 * animates by itself: the parts get windows of the parent's value through their remap options, and
 * the base class pushes the value down. In a spread the windows nest, since an arrow divides its
 * own window again between shaft and head.
 */
import type { Color } from 'three';
import type { WidgetOptions } from '../controllers/visibility';
import { AnimatedObject3D } from './AnimatedObject3D';
import { AnimatedQuad } from './AnimatedQuad';
import { Arrow2 } from './Arrow';

export interface ArrowLongOptions extends WidgetOptions {
  length?: number;
  size?: number;
  thickness?: number;
  arrowHeadAspectRatio?: number;
  arrowHeadThicknessScale?: number;
  arrowBaseCorners?: number;
  opacity?: number;
  color?: Color | number;
}

/** The share of the coming in that belongs to the shaft. */
const SHAFT = 0.75;

/** Its shaft grows, then its head swells at the end. */
export class ArrowLong extends AnimatedObject3D {
  constructor(options: ArrowLongOptions = {}) {
    super(options);
    const { length = 30, size = 10, thickness = 1.5, opacity = 0.5, color = 0xffffff } = options;
    // Plays in the last quarter, from 0.75 to 1, when the shaft has its full length. The thickness
    // is divided by the size because the scale below multiplies it again.
    const head = new Arrow2({
      aspectRatio: options.arrowHeadAspectRatio,
      thickness: (thickness / size) * (options.arrowHeadThicknessScale ?? 1),
      arrowBaseCorners: options.arrowBaseCorners,
      opacity,
      color,
      timeRemapDelay: SHAFT,
      timeRemapDuration: 1 - SHAFT,
    });
    head.scale.setScalar(size);
    head.position.x = length;
    // Aligned at its start, so it grows from 0 towards the head instead of out of its middle.
    const shaft = new AnimatedQuad({
      width: length,
      height: thickness,
      alignX: 0,
      opacity,
      color,
      timeRemapDuration: SHAFT,
    });
    this.add(head, shaft);
  }
}

export interface ArrowSpreadOptions extends WidgetOptions {
  radiusInner?: number;
  radiusOuter?: number;
  arrowsTotal?: number;
  arrowsAngle?: number;
  color?: Color | number;
}

/** Arrows that point away from a middle, one after another. */
export class ArrowSpread extends AnimatedObject3D {
  constructor(options: ArrowSpreadOptions = {}) {
    super(options);
    const {
      radiusInner = 20,
      radiusOuter = 45,
      arrowsTotal = 4,
      arrowsAngle = 0,
      color = 0xffffff,
    } = options;
    for (let i = 0; i < arrowsTotal; i++) {
      // The delays spread from 0 to 0.5. Four arrows start at 0, 0.167, 0.333 and 0.5 and take
      // 0.25 each, so neighbours overlap and the last is done at 0.75.
      const arrow = new ArrowLong({
        length: radiusOuter - radiusInner,
        color,
        timeRemapDelay: (i / (arrowsTotal - 1)) * 0.5,
        timeRemapDuration: 0.25,
      });
      // Divided by the full count, so that the last arrow does not land on the first: four stand
      // at 0, 90, 180 and 270 degrees.
      const angle = (i / arrowsTotal) * Math.PI * 2 + arrowsAngle;
      arrow.position.set(Math.cos(angle) * radiusInner, Math.sin(angle) * radiusInner, 0);
      arrow.rotation.z = angle;
      this.add(arrow);
    }
  }
}

/*
 * Draws a ring of rays in which dashes and dots play outwards, driven by one animation value from
 * 0 to 1. The ring hands its value to the rays in `animationUpdate`, and the delay given to a ray
 * shifts its part in time. A ray turns its value into positions, a dash width and the values of
 * its dot and dash. The visibility mixin adds the animation value at run time, and the interfaces
 * merged with the classes declare it to the compiler.
 */
import { quartOut } from '@talvino/eases';
import { InterfaceObject3D } from '@talvino/engine';
import type { Color } from 'three';
import { eases } from '../../controllers/eases';
import {
  animatedMeshVisibilityStateCallbacksMixin2,
  type Widget,
  type WidgetOptions,
  withDefaults,
} from '../../controllers/visibility';
import { AnimatedQuadFade } from '../AnimatedQuad';
import { Dot2 } from '../Dot2';
import type { PixelShapeOptions } from '../pixel-shape';

export interface DashDotRayOptions extends WidgetOptions, PixelShapeOptions {
  /** Of the dot. */
  radius?: number;
  length?: number;
  thickness?: number;
  spacingLeft?: number;
  spacingRight?: number;
  color?: Color | number;
}

/** How far the dot travels, as a share of the ray. */
const DOT_TRAVEL = 0.2;

/** A dash that slides outwards, and a dot that swells at its end. */
export class DashDotRay extends InterfaceObject3D {
  readonly dot: Dot2;
  readonly dash: AnimatedQuadFade;
  private readonly length: number;
  private readonly dashLength: number;
  private readonly spacingLeft: number;

  constructor(options: DashDotRayOptions = {}) {
    super();
    const { radius = 2, length = 80, thickness = 2, spacingLeft = 20, spacingRight = 5 } = options;
    const { renderRegion, color = 0xffffff } = options;
    this.length = length;
    this.spacingLeft = spacingLeft;
    // What is left for the dash once both gaps and the dot are taken off: 80 - 20 - 5 - 2 = 53 by
    // default. The length must exceed that sum, or the width turns negative.
    this.dashLength = length - spacingLeft - spacingRight - radius;
    this.dot = new Dot2({ renderRegion, color, radius });
    this.dash = new AnimatedQuadFade({ color, width: this.dashLength, height: thickness });
    this.add(this.dot, this.dash);
    animatedMeshVisibilityStateCallbacksMixin2(
      this,
      withDefaults(options, { timeRemapEase: eases.QUART_OUT }),
    );
    this.animationUpdate();
  }

  animationUpdate(): void {
    const { value } = this.animationValue;
    // Rises from 0 to 1 at half time and falls back, so 0.25 gives 0.5, 0.5 gives 1 and 1 gives 0:
    // the ray is empty at both ends of its run.
    const swell = 1 - Math.abs(2 * value - 1);
    this.dot.setAnimationValue(quartOut(swell));
    this.dot.position.x = this.length * (1 - DOT_TRAVEL * (1 - value));
    this.dash.setAnimationValue(swell);
    this.dash.position.x = this.spacingLeft + value * this.dashLength;
    this.dash.scale.x = swell * this.dashLength;
    this._changed = true;
  }
}

export interface DashDotRay extends Widget {}

export interface DashDotRingOptions extends WidgetOptions, PixelShapeOptions {
  radius?: number;
  count?: number;
}

const STAGGER = 0.125;

/** Rays that shoot outwards all round, one after another. */
export class DashDotRing extends InterfaceObject3D {
  readonly dashDots: DashDotRay[] = [];

  constructor(options: DashDotRingOptions = {}) {
    super();
    const { renderRegion, radius = 100, count = 20 } = options;
    for (let i = count - 1; i >= 0; i--) {
      // With 20 rays the delays run from 0 to 0.95 * 0.125 = 0.119, and a ray lasts 0.875, so the
      // last one ends at 0.994, just before the ring's own value reaches 1.
      const ray = new DashDotRay({
        renderRegion,
        radius: 1,
        thickness: 2,
        length: radius,
        timeRemapDelay: (i / count) * STAGGER,
        timeRemapDuration: 1 - STAGGER,
      });
      ray.rotation.z = (i / count) * Math.PI * 2 - Math.PI / 2;
      this.dashDots.push(ray);
      this.add(ray);
    }
    animatedMeshVisibilityStateCallbacksMixin2(this, withDefaults(options, { animationDuration: 1.5 }));
  }

  animationUpdate(): void {
    for (const ray of this.dashDots) ray.setAnimationValue(this.animationValue.value);
    this._changed = true;
  }
}

export interface DashDotRing extends Widget {}

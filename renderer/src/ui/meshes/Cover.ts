/*
 * Two full-area covers built on a quad. Cover fades its material in up to a chosen opacity, while
 * OpaqueCover leaves opacity to changeColor and grows in width instead. In both, the animation
 * value decides visibility, and a value of exactly 0 hides the mesh. Colour changes run on a clock
 * of their own, apart from the appearing and disappearing.
 */
import { BOTH_SIDES, makeMaterial } from '@talvino/engine';
import { type Color, type Material, MeshBasicMaterial } from 'three';
import { tweenerRaf } from '../../util/tween-clocks';
import { eases } from '../controllers/eases';
import {
  animatedMeshVisibilityStateCallbacksMixin2,
  type Widget,
  type WidgetOptions,
  withDefaults,
} from '../controllers/visibility';
import { Quad } from './Quad';

export interface CoverOptions<Surface extends Material = Material> extends WidgetOptions {
  opacity?: number;
  material?: Surface;
  alignX?: number;
  alignY?: number;
}

/** Dims what lies behind it. */
export class Cover<Surface extends Material = Material> extends Quad<Surface> {
  /**
   * The opacity when fully shown: 0.7 at an animation value of 0.5 gives the material 0.35. A
   * material passed in is overwritten this way, so sharing it would fade its other users too.
   */
  opacity: number;

  constructor(options: CoverOptions<Surface> = {}) {
    super(options.material, options.alignX, options.alignY);
    this.opacity = options.opacity ?? 0.7;
    this.visible = false;
    animatedMeshVisibilityStateCallbacksMixin2(
      this,
      withDefaults(options, { timeRemapEase: eases.QUART_OUT }),
    );
  }

  animationUpdate(): void {
    const { value } = this.animationValue;
    this.material.opacity = value * this.opacity;
    this.visible = value !== 0;
    this._changed = true;
  }
}

// biome-ignore lint/correctness/noUnusedVariables: it must repeat the class's own parameters
export interface Cover<Surface extends Material = Material> extends Widget {}

export interface OpaqueCoverOptions extends CoverOptions<MeshBasicMaterial> {
  color: Color;
  width?: number;
}

const CHANGE_DURATION = 0.5;

/** A page's background, which grows in from the right; what it hides need not be drawn. */
export class OpaqueCover extends Cover<MeshBasicMaterial> {
  width: number;
  readonly originalColor: Color;
  readonly originalOpacity: number;
  /** What the material is on its way to. */
  private readonly target: { r: number; g: number; b: number; opacity: number };
  /**
   * The colour and opacity now on screen, as one plain object, so that a single tween can move all
   * four numbers.
   */
  private readonly shown: { r: number; g: number; b: number; opacity: number };

  constructor(options: OpaqueCoverOptions) {
    const { color, opacity = 1, width = 100 } = options;
    const material =
      options.material ??
      makeMaterial(MeshBasicMaterial, { ...BOTH_SIDES, color: color.clone(), transparent: true, opacity: 1 });
    super({ ...withDefaults(options, { alignX: 1, alignY: 0.5 }), opacity, material });
    this.width = width;
    this.originalColor = color.clone();
    this.originalOpacity = opacity;
    const { r, g, b } = material.color;
    this.shown = { r, g, b, opacity: material.opacity };
    // Both start from what the material really holds, not from the options, so the first
    // changeColor compares with the true state.
    this.target = { ...this.shown };
  }

  isOpaque(): boolean {
    // Exact comparisons on purpose: while the cover is still growing or its opacity is fading,
    // something behind it can be seen.
    return this.animationValue.value === 1 && this.material.opacity === 1;
  }

  setWidth(width: number): void {
    // Stored only; the scale takes it up at the next animationUpdate.
    this.width = width;
  }

  override animationUpdate(): void {
    const { value } = this.animationValue;
    this.scale.x = value * this.width;
    this.visible = value !== 0;
    this._changed = true;
  }

  /** Without arguments the cover's own colour comes back. */
  changeColor(color: Color = this.originalColor, opacity = this.originalOpacity): void {
    const { target, shown } = this;
    const { r, g, b } = color;
    // Compares with the goal rather than with what is shown, so repeating a call in the middle of
    // a fade does not restart it.
    if (target.r === r && target.g === g && target.b === b && target.opacity === opacity) return;
    Object.assign(target, { r, g, b, opacity });
    // Without this an older tween would go on writing into the same object and fight the new one.
    tweenerRaf.killTweensOf(shown);
    const update = () => {
      this.material.color.setRGB(shown.r, shown.g, shown.b);
      this.material.opacity = shown.opacity;
      this._changed = true;
    };
    // From hidden, the colour is set at once: fading from the last one would flash.
    if (!this.visible) {
      Object.assign(shown, target);
      update();
      return;
    }
    tweenerRaf.to(shown, CHANGE_DURATION, { ...target, onUpdate: update, onComplete: update });
  }
}

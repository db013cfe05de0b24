/*
 * Draws a rectangle whose length follows the animation value while its thickness stays the same. A
 * subclass supplies the full length, and the constructor takes the axis and the factor with which
 * it is applied. The length is computed afresh on each update, so a changed full length takes
 * effect at the next one.
 */
import { BOTH_SIDES, makeMaterial } from '@talvino/engine';
import { type Color, type Material, MeshBasicMaterial } from 'three';
import { colors } from '../../colors';
import type { WidgetOptions } from '../../controllers/visibility';
import { AnimatedObject3D } from '../../meshes/AnimatedObject3D';
import { Quad } from '../../meshes/Quad';

export interface RuleOptions extends WidgetOptions {
  /** 0 draws nothing. */
  thickness?: number;
  color?: Color | number;
  transparent?: boolean;
  opacity?: number;
  material?: Material;
  /** Has a plane of its own. */
  unique?: boolean;
}

/** A line that grows from its middle as it is shown. */
export abstract class Rule extends AnimatedObject3D {
  readonly quad?: Quad;
  readonly material?: Material;

  constructor(
    { thickness = 1, unique, material, ...options }: RuleOptions,
    private readonly along: 'x' | 'y',
    private readonly scaleFactor: number,
  ) {
    super(options);
    if (!thickness) return;
    // These count only where no material is passed in.
    const { color = colors.darkGray, transparent = true, opacity = 0.35 } = options;
    this.material =
      material ?? makeMaterial(MeshBasicMaterial, { ...BOTH_SIDES, color, transparent, opacity });
    this.quad = new Quad(this.material, 0.5, 0.5, unique);
    this.quad.scale.set(thickness, thickness, 1);
    this.quad.visible = false;
    this.add(this.quad);
  }

  override animationUpdate(): void {
    this._changed = true;
    // Holds for a rule without thickness, and also before the constructor has made the quad.
    if (!this.quad) return;
    const length = this.fullLength * this.scaleFactor * this.animationValue.value;
    this.quad.visible = length !== 0;
    // A full length of 100, a factor of 0.5 and a value of 0.5 give 25. At 0 the quad is hidden
    // and keeps its last scale, so it is not flattened to nothing.
    if (length) this.quad.scale[this.along] = length;
  }

  protected abstract get fullLength(): number;
}

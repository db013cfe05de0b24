/*
 * Draws a line icon that answers touches by changing two opacities: its own material's and its hit
 * area's. The button callbacks go through light, which stops running tweens and sets both values
 * at once; onPress then tweens them back to rest. Showing and hiding run through animationUpdate,
 * which writes the same line opacity.
 */
import { type BufferGeometry, type Color, Line, type LineBasicMaterial, type Material } from 'three';
import { tweenerRaf } from '../../../util/tween-clocks';
import type { ButtonOwner, HitArea } from '../../controllers/button-protocol';
import {
  animatedMeshVisibilityStateCallbacksMixin2,
  type Widget,
  type WidgetOptions,
} from '../../controllers/visibility';
import { getHitArea, type HitAreaOptions } from './getHitArea';
import { getLineMaterial } from './getLineMaterial';

/** What owners of a line icon may choose. */
export interface LineIconOptions extends WidgetOptions, Partial<HitAreaOptions> {
  color?: Color | number;
  material?: LineBasicMaterial;
}

export interface LineButtonOptions extends LineIconOptions {
  geometry: BufferGeometry;
  size: number;
}

/** Seconds in which the flash of a press is over. */
const FLASH = 0.5;

/** An icon of thin lines that dims, on a ground that lights up, when it is touched. */
export class LineButton extends Line<BufferGeometry, LineBasicMaterial> implements ButtonOwner {
  readonly hitArea: HitArea;
  onSelect?: () => void;

  constructor({ geometry, size, color, material, ...options }: LineButtonOptions) {
    // The clone gives this button an opacity of its own. A material passed in is used as it is, so
    // its other users would fade along with the icon.
    super(geometry, material ?? getLineMaterial(color).clone());
    this.scale.setScalar(size / 2);
    this.hitArea = getHitArea(geometry, { ...options, size });
    this.hitArea.button = this;
    this.add(this.hitArea);
    this.visible = false;
    animatedMeshVisibilityStateCallbacksMixin2(this, options);
  }

  animationUpdate(): void {
    const { value } = this.animationValue;
    this.visible = value !== 0;
    this.material.opacity = value;
    this._changed = true;
  }

  onOver(): void {
    this.light(0.5, 0.2);
  }

  onOut(): void {
    this.light(0, 1);
  }

  onPress(): void {
    this.light(1, 0.1);
    const onUpdate = () => {
      this._changed = true;
    };
    tweenerRaf.to<Material>(this.ground, FLASH, { opacity: 0, onUpdate });
    tweenerRaf.to<Material>(this.material, FLASH, { opacity: 1, onUpdate });
  }

  onEnterFrame(): void {}

  private get ground(): Material {
    return this.hitArea.material as Material;
  }

  /**
   * Tweens are killed first, or a flash still running would overwrite the values set here on its
   * next tick.
   */
  private light(ground: number, line: number): void {
    tweenerRaf.killTweensOf(this.ground);
    tweenerRaf.killTweensOf(this.material);
    this.ground.opacity = ground;
    this.material.opacity = line;
    this._changed = true;
  }
}

/**
 * The mixin adds these members at run time; the merged interface only makes them known to the type
 * checker.
 */
export interface LineButton extends Widget {}

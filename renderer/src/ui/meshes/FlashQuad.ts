/*
 * Covers its region with a quad whose opacity follows animationValue. flash shows it quickly, runs
 * the callback given to it and then lets it fade ten times more slowly.
 */
import { BOTH_SIDES, makeMaterial } from '@talvino/engine';
import { MeshBasicMaterial } from 'three';
import { smoothly } from '../../util/smoothly';
import {
  animatedMeshVisibilityStateCallbacksMixin2,
  type Widget,
  type WidgetOptions,
} from '../controllers/visibility';
import { Quad } from './Quad';

const DEPTH = 5;

/** The flash of a camera. */
export class FlashQuad extends Quad<MeshBasicMaterial> {
  /**
   * A material handed in must be transparent, or the changing opacity will not show.
   */
  constructor(options: WidgetOptions & { material?: MeshBasicMaterial } = {}) {
    super(
      options.material ??
        makeMaterial(MeshBasicMaterial, { ...BOTH_SIDES, color: 0xffffff, transparent: true, opacity: 0 }),
    );
    this.visible = false;
    animatedMeshVisibilityStateCallbacksMixin2(this, options, {
      animationDurationIn: 0.05,
      animationDurationOut: 0.5,
    });
  }

  flash(callback: () => void): void {
    this.show(() => {
      // If the callback throws, hide is not reached and the quad stays lit.
      callback();
      this.hide(smoothly);
    });
  }

  readonly onResize = (_x: number, _y: number, width: number, height: number): void => {
    this.position.set(width / 2, height / 2, DEPTH);
    this.scale.set(width, height, 1);
  };

  animationUpdate(): void {
    const { value } = this.animationValue;
    this.material.opacity = value;
    this.visible = value > 0;
    this._changed = true;
  }
}

/**
 * Tells the type checker about the members that the mixin adds at run time.
 */
export interface FlashQuad extends Widget {}

/*
 * Makes a quad whose shown value drives its width, its height or its opacity. The mode picks one
 * function from a table, and `animationUpdate` runs it, then hides the quad at 0. The size setters
 * store the full size and run the same update again, so a resize in mid-animation keeps the
 * current value. The subclasses fix options and add no behaviour of their own.
 */
import { BOTH_SIDES, makeMaterial, setMaterialOpacity } from '@talvino/engine';
import { type Color, type Material, MeshBasicMaterial } from 'three';
import {
  animatedMeshVisibilityStateCallbacksMixin2,
  type VisibilitySettings,
  type Widget,
  type WidgetOptions,
} from '../controllers/visibility';
import { Quad } from './Quad';

export interface AnimatedQuadOptions extends WidgetOptions {
  width?: number;
  height?: number;
  /** When fully shown. */
  opacity?: number;
  color?: Color | number;
  wireframe?: boolean;
  material?: Material;
  alignX?: number;
  alignY?: number;
  unique?: boolean;
  /** What the quad does when it comes and goes. */
  animationMode?: AnimationMode;
}

type AnimationMode = 'scaleX' | 'scaleY' | 'fade';

/**
 * The scale is the size, so the scaling modes multiply the full size by the value: width 40 at
 * 0.25 gives a `scale.x` of 10. Axes that a mode does not name stay as they are.
 */
const UPDATES: Record<AnimationMode, (quad: AnimatedQuad, value: number) => void> = {
  scaleX: (quad, value) => {
    quad.scale.x = quad.width * value;
  },
  scaleY: (quad, value) => {
    quad.scale.y = quad.height * value;
  },
  fade: (quad, value) => setMaterialOpacity(quad.material, quad.opacity * value),
};

/** A quad that grows or fades as it is shown. */
export class AnimatedQuad extends Quad {
  width: number;
  height: number;
  opacity: number;
  private readonly mode: AnimationMode;

  constructor(options: AnimatedQuadOptions = {}, own: VisibilitySettings = {}) {
    const { color = 0x7f7f7f, opacity = 0.5, wireframe = false, animationMode = 'scaleX' } = options;
    const material =
      options.material ??
      makeMaterial(MeshBasicMaterial, { ...BOTH_SIDES, color, opacity, wireframe, transparent: true });
    super(material, options.alignX, options.alignY, options.unique);
    if (!(animationMode in UPDATES)) throw new Error(`unknown animationMode: ${animationMode}`);
    this.mode = animationMode;
    this.width = options.width ?? 10;
    this.height = options.height ?? 10;
    this.opacity = opacity;
    // Both axes start at full size, because an update writes one of them at most, and none when
    // fading.
    this.scale.set(this.width, this.height, 1);
    animatedMeshVisibilityStateCallbacksMixin2(this, options, own);
    // Has to come last: it reads the mode, the sizes and the opacity set above.
    this.animationUpdate();
  }

  animationUpdate(): void {
    const { value } = this.animationValue;
    UPDATES[this.mode](this, value);
    this.visible = value !== 0;
    this._changed = true;
  }

  setWidth(width: number): void {
    this.width = width;
    // Needed for `scaleY` and `fade`, whose update leaves x alone; `scaleX` overwrites it at once.
    this.scale.x = width;
    this.animationUpdate();
  }

  setHeight(height: number): void {
    this.height = height;
    this.scale.y = height;
    this.animationUpdate();
  }
}

export interface AnimatedQuad extends Widget {}

export class AnimatedQuadFade extends AnimatedQuad {
  constructor(options: AnimatedQuadOptions = {}, own?: VisibilitySettings) {
    super({ ...options, animationMode: 'fade' }, own);
  }
}

export class AnimatedQuadScaleX extends AnimatedQuad {
  constructor(options: AnimatedQuadOptions = {}, own?: VisibilitySettings) {
    // An undefined material makes the base class build one from the colour and opacity.
    super({ ...options, animationMode: 'scaleX', material: undefined }, own);
  }
}

/** Fades, and has texture coordinates of its own. */
export class AnimatedUVQuadFade extends AnimatedQuadFade {
  constructor(options: AnimatedQuadOptions = {}, own?: VisibilitySettings) {
    super({ ...options, unique: true }, own);
  }
}

/*
 * Draws the pictures on keys as strokes that appear one after another. The constructors of the
 * icons add their parts through stroke and chevron, and animationUpdate hands one common animation
 * value to each part. The parts' own delays and durations, as shares of that value, make the
 * sequence. Measures follow size and thickness, and y counts downwards.
 */
import { BOTH_SIDES, InterfaceObject3D, makeMaterial } from '@talvino/engine';
import { Color, MeshBasicMaterial } from 'three';
import {
  animatedMeshVisibilityStateCallbacksMixin2,
  type Widget,
  type WidgetOptions,
} from '../controllers/visibility';
import { AnimatedQuad } from '../meshes/AnimatedQuad';
import { Arrow2 } from '../meshes/Arrow';

export interface KeyIconOptions extends WidgetOptions {
  color?: Color | number;
  size?: number;
  thickness?: number;
}

interface Stroke {
  x?: number;
  y?: number;
  width: number;
  height: number;
  /** The end that it grows from. */
  from: 'left' | 'top' | 'bottom' | 'middle';
  delay: number;
  duration: number;
}

/**
 * The align values say which point of the quad lies at its position, and that point stays put
 * while the quad grows.
 */
const ORIGINS = {
  left: { alignX: 0, alignY: 0.5, animationMode: 'scaleX' },
  middle: { alignX: 0.5, alignY: 0.5, animationMode: 'scaleX' },
  top: { alignX: 0.5, alignY: 0, animationMode: 'scaleY' },
  bottom: { alignX: 0.5, alignY: 1, animationMode: 'scaleY' },
} as const;

/** A picture on a key, drawn stroke by stroke. */
export class KeyIcon extends InterfaceObject3D {
  protected readonly size: number;
  protected readonly thickness: number;
  private readonly color: Color;
  private readonly material: MeshBasicMaterial;
  /**
   * A part added here gets its value at the next animationUpdate, not at once.
   */
  private readonly strokes: (AnimatedQuad | Arrow2)[] = [];

  constructor({ color = 0, size = 24, thickness = 5, ...options }: KeyIconOptions = {}) {
    super();
    this.size = size;
    this.thickness = thickness;
    // A Color that is passed in is kept as it is, so the icon shares it with its owner.
    this.color = color instanceof Color ? color : new Color(color);
    this.material = makeMaterial(MeshBasicMaterial, { ...BOTH_SIDES, color: this.color });
    this.visible = false;
    animatedMeshVisibilityStateCallbacksMixin2(this, options);
  }

  animationUpdate(): void {
    const { value } = this.animationValue;
    this.visible = value !== 0;
    for (const stroke of this.strokes) stroke.setAnimationValue(value);
    this._changed = true;
  }

  protected stroke({ x = 0, y = 0, width, height, from, delay, duration }: Stroke): void {
    const quad = new AnimatedQuad({
      ...ORIGINS[from],
      width,
      height,
      material: this.material,
      timeRemapDelay: delay,
      timeRemapDuration: duration,
    });
    quad.position.set(x, y, 0);
    this.strokes.push(quad);
    this.add(quad);
  }

  protected chevron(x: number, y: number, turn = 0): void {
    const { size, thickness, color } = this;
    // The arrow is scaled up by size below, so its thickness is divided by it first: 5 / 24 * 24
    // is 5 again, as thick as the strokes.
    const arrow = new Arrow2({
      direction: 'left',
      thickness: thickness / size,
      color,
      timeRemapDuration: 0.4,
    });
    arrow.scale.setScalar(size);
    arrow.position.set(x, y, 0);
    arrow.rotation.z = turn;
    this.strokes.push(arrow);
    this.add(arrow);
  }
}

/**
 * Merges the members of Widget into the class's type. It has no code of its own; the mixin called
 * in the constructor works on the object itself.
 */
export interface KeyIcon extends Widget {}

export class IconBackspace extends KeyIcon {
  constructor(options?: KeyIconOptions) {
    super(options);
    const { size, thickness } = this;
    this.chevron(-0.75 * size - 0.5 * thickness, 0);
    // By default the bar runs from -18 to 18, and starts at 0.4, when the chevron's duration is
    // over.
    this.stroke({
      x: -0.75 * size,
      width: 1.5 * size,
      height: thickness,
      from: 'left',
      delay: 0.4,
      duration: 0.3,
    });
  }
}

export class IconReturn extends IconBackspace {
  constructor(options?: KeyIconOptions) {
    super(options);
    const { size, thickness } = this;
    // Stands on the bar's right end, with its outer edge flush at 18. It starts at the bar's upper
    // edge, -2.5, and grows up to -14.5 once the bar is done at 0.7.
    this.stroke({
      x: 0.75 * size - 0.5 * thickness,
      y: -0.5 * thickness,
      width: thickness,
      height: 0.5 * size,
      from: 'bottom',
      delay: 0.7,
      duration: 0.3,
    });
  }
}

export class IconShift extends KeyIcon {
  constructor(options?: KeyIconOptions) {
    super(options);
    const { size, thickness } = this;
    // A quarter turn takes left, (-1, 0), to (0, -1), which is up here.
    this.chevron(0, -0.5 * size - 0.5 * thickness, Math.PI / 2);
    this.stroke({ y: -0.5 * size, width: thickness, height: size, from: 'top', delay: 0.4, duration: 0.3 });
  }
}

export class IconSpace extends KeyIcon {
  constructor(options?: KeyIconOptions) {
    // Placed after the spread, so that a missing or undefined thickness becomes 3 and not the base
    // class's 5.
    super({ ...options, thickness: options?.thickness ?? 3 });
    const { size, thickness } = this;
    this.stroke({
      y: 0.5 * size - 0.5 * thickness,
      width: 2 * size,
      height: thickness,
      from: 'middle',
      delay: 0,
      duration: 0.75,
    });
    // Two short ends rise from the bar when it is complete at 0.75. By default they stand at -22.5
    // and 22.5, flush with its ends, and reach from 9 up to 6.
    for (const side of [-1, 1]) {
      this.stroke({
        x: side * (size - 0.5 * thickness),
        y: 0.5 * size - thickness,
        width: thickness,
        height: thickness,
        from: 'bottom',
        delay: 0.75,
        duration: 0.25,
      });
    }
  }
}

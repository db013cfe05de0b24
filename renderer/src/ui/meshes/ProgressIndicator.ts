/*
 * Draws a progress line over a background line, with optional dots at the start, at the end and at
 * the tip of the progress. The parts appear in sequence as the animation value rises: start dot,
 * background, end dot, then progress. The end dot hangs on the background and the middle dot on
 * the progress line, so the latter travels with the tip. setProgress changes the length shown,
 * independently of that entrance.
 */
import type { Color } from 'three';
import { colors } from '../colors';
import { eases } from '../controllers/eases';
import type { WidgetOptions } from '../controllers/visibility';
import { AnimatedObject3D } from './AnimatedObject3D';
import { AnimatedQuad } from './AnimatedQuad';
import { Dot2 } from './Dot2';
import type { PixelShapeOptions } from './pixel-shape';

export interface ProgressIndicatorOptions extends WidgetOptions, PixelShapeOptions {
  color?: Color | number;
  colorBg?: Color | number;
  /** A radius of 0 leaves a dot out. */
  dotStartRadius?: number;
  dotMiddleRadius?: number;
  dotEndRadius?: number;
  thickness?: number;
  length?: number;
  progress?: number;
  unique?: boolean;
  progressTimeRemapDelay?: number;
  /** Grows from the right. */
  invert?: boolean;
}

/** A line of unit length that shows progress; its owner scales it to its length. */
export class ProgressIndicator extends AnimatedObject3D {
  readonly thickness: number;
  readonly length: number;
  readonly bgQuad: AnimatedQuad;
  readonly progressQuad: AnimatedQuad;
  readonly dotEnd?: Dot2;
  readonly dotMiddle?: Dot2;

  constructor(options: ProgressIndicatorOptions = {}) {
    super(options);
    const { renderRegion, color = colors.redDark, colorBg = 0xffffff, invert = false, unique } = options;
    const { dotStartRadius = 3, dotMiddleRadius = 0, dotEndRadius = 0 } = options;
    this.thickness = options.thickness ?? 2;
    // Only stored here: the scale along x is left to the owner, while the thickness goes straight
    // into scale.y.
    this.length = options.length ?? 30;
    const dot = (
      radius: number,
      dotColor: Color | number,
      delay: number,
      parent: AnimatedObject3D | AnimatedQuad,
    ) => {
      if (!radius) return undefined;
      const made = new Dot2({
        renderRegion,
        radius,
        color: dotColor,
        timeRemapDelay: delay,
        timeRemapDuration: 1 / 6,
      });
      made.position.z = 3;
      parent.add(made);
      return made;
    };
    // With its origin at the left end, a line grows to the right when its x scale does.
    const line = { opacity: 1, width: 1, height: 1, alignX: 0, unique };

    const dotStart = dot(dotStartRadius, color, 0, this);
    if (dotStart) dotStart.position.x = invert ? 1 : 0;
    this.bgQuad = new AnimatedQuad({
      ...line,
      color: colorBg,
      timeRemapDelay: 1 / 6,
      timeRemapDuration: 1 / 6,
      timeRemapEase: eases.QUART_OUT,
    });
    this.dotEnd = dot(dotEndRadius, colorBg, 1 / 3, this.bgQuad);
    if (this.dotEnd) this.dotEnd.position.x = 1;
    // With the default of 2/3, a full animation value gives (1 - 2/3) / 0.5, which is two thirds
    // of the way through the ease. A delay of 0.5 or less lets it finish.
    const delay = options.progressTimeRemapDelay ?? 2 / 3;
    this.progressQuad = new AnimatedQuad({
      ...line,
      color,
      // It may run past the end of the indicator's own coming in, and then stays a little short.
      timeRemapEase: (share: number) => eases.EXPO_OUT(Math.min(1, Math.max(0, (share - delay) / 0.5))),
    });
    this.progressQuad.position.z = 1;
    if (invert) {
      this.progressQuad.position.x = 1;
      // Half a turn about the right end makes the line grow leftwards: a progress of 0.25 covers
      // 0.75 to 1.
      this.progressQuad.rotation.z = Math.PI;
    }
    this.dotMiddle = dot(dotMiddleRadius, color, 2 / 3, this.progressQuad);
    if (this.dotMiddle) this.dotMiddle.position.x = 1;
    this.add(this.bgQuad, this.progressQuad);
    this.scale.y = this.thickness;
    this.setProgress(options.progress ?? 0.5);
  }

  /**
   * Takes a share of the line and does not clamp it, so a value above 1 runs past the end. Scale
   * and width are written together to keep them in step.
   */
  setProgress(progress: number): void {
    this.progressQuad.scale.x = progress;
    this.progressQuad.width = progress;
    this._changed = true;
  }

  override animationUpdate(): void {
    super.animationUpdate();
    // The lines do not pass their value on to the dots that sit on them.
    this.dotEnd?.setAnimationValue(this.animationValue.value);
    this.dotMiddle?.setAnimationValue(this.animationValue.value);
  }
}

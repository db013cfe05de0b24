/*
 * Draws a cross as a line button and turns it with actionValue, which runs from 0 to 1 under the
 * pointer and back when it leaves. Each step of that value calls animationUpdate, where it becomes
 * an angle of up to half a turn.
 */
import { GsapValue } from '../../controllers/GsapValue';
import { geometryCache } from '../../meshes/pixel-shape';
import { createLineIconGeometry } from './createLineIconGeometry';
import { LineButton, type LineIconOptions } from './LineButton';

export interface CloseButtonOptions extends LineIconOptions {
  /** In pixels. */
  lineThickness?: number;
}

/**
 * The centre and four corners; PATH joins the centre to each corner.
 */
const POINTS = [0, 0, -1, -1, 1, -1, 1, 1, -1, 1];
const PATH = [0, 1, 0, 2, 0, 3, 0, 4];

const cross = geometryCache((thickness: number) => createLineIconGeometry(POINTS, PATH, thickness));

/** A cross that makes half a turn under the pointer. */
export class CloseButton extends LineButton {
  readonly actionValue = new GsapValue({
    durationIn: 0.5,
    easeIn: 'easeInOutCubic',
    durationOut: 0.5,
    easeOut: 'easeInOutCubic',
    onUpdate: () => this.animationUpdate(),
  });

  constructor({ size = 12, lineThickness = 1, ...options }: CloseButtonOptions = {}) {
    // Callers can replace the paddings and the colour, but not the geometry. Its thickness is
    // relative to the size: 1 / 12 by default, so that scaling by 12 gives one pixel.
    super({
      hitAreaPaddingX: 50,
      hitAreaPaddingY: 34,
      color: 0xff0000,
      ...options,
      size,
      geometry: cross(lineThickness / size),
    });
  }

  override animationUpdate(): void {
    super.animationUpdate();
    this.rotation.z = this.actionValue.value * Math.PI;
  }

  override onOver(): void {
    this.actionValue.animateIn();
  }

  override onOut(): void {
    this.actionValue.animateOut();
  }

  override onPress(): void {
    this.actionValue.animateIn();
  }

  /**
   * Puts the cross upright at once, without the turn back.
   */
  reset(): void {
    this.actionValue.setValue(0);
  }

  override toString(): string {
    return '[object CloseButton]';
  }
}

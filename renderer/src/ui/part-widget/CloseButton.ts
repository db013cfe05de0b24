/*
 * Draws a cross from two thin quads and gives it a square hit area. The pointer callbacks move
 * rollValue, whose updates come back to animationUpdate, and that turns both lines.
 */
import type { ButtonOwner, HitArea } from '../controllers/button-protocol';
import type { GsapValue } from '../controllers/GsapValue';
import type { WidgetOptions } from '../controllers/visibility';
import { AnimatedObject3D } from '../meshes/AnimatedObject3D';
import { AnimatedQuad } from '../meshes/AnimatedQuad';
import { createHitArea } from '../meshes/createHitArea';
import { createRollValue } from '../meshes/TouchyDot';

export interface CloseButtonOptions extends WidgetOptions {
  size?: number;
  thickness?: number;
  color?: number;
  /** Added to its size on either side. */
  hitAreaPadding?: number;
}

/** Two crossed lines that turn under the pointer. */
export class CloseButton extends AnimatedObject3D implements ButtonOwner {
  readonly hitArea: HitArea;
  readonly rollValue: GsapValue;
  onSelect?: () => void;
  private readonly lines: AnimatedQuad[];

  constructor(options: CloseButtonOptions = {}) {
    super(options);
    const { size = 20, thickness = 2, color = 0xffffff, hitAreaPadding = 0 } = options;
    // A line of size 20 is about 28.3 long, the diagonal of a 20 by 20 square, so the turned cross
    // fills that square.
    this.lines = [0, 1].map(
      () => new AnimatedQuad({ width: size * Math.SQRT2, height: thickness, color, opacity: 1 }),
    );
    this.hitArea = createHitArea(this, size + 2 * hitAreaPadding);
    this.rollValue = createRollValue(() => this.animationUpdate());
    this.add(...this.lines, this.hitArea);
    this.animationUpdate();
  }

  override animationUpdate(): void {
    super.animationUpdate();
    // The fields are unset until the constructor assigns them, hence the optional chaining. The
    // lines rest at 45 and 135 degrees; a full roll adds 90 to both, so the cross ends up looking
    // as it began.
    this.lines?.forEach((line, i) => {
      line.rotation.z = Math.PI * (0.25 + 0.5 * i + 0.5 * (this.rollValue?.value ?? 0));
    });
  }

  onOver(): void {
    this.rollValue.animateIn();
  }

  onOut(): void {
    this.rollValue.animateOut();
  }

  /**
   * Rolls back on a press, even while the pointer is still over the button.
   */
  onPress(): void {
    this.rollValue.animateOut();
  }
}

/*
 * Adds a pointer reaction to the target icon: rolling over widens the outer ring, shrinks the disc
 * inside it and moves the four quads outwards. The pointer handlers only start rollValue, whose
 * updates run animationUpdate, and that derives all sizes afresh from the stored original radii.
 */
import type { ButtonOwner, HitArea } from '../controllers/button-protocol';
import { GsapValue } from '../controllers/GsapValue';
import { CompassTargetIcon, type CompassTargetIconOptions } from '../icons/CompassTargetIcon';
import { createHitArea } from './createHitArea';

/** A target that opens up under the pointer. */
export class CompassTargetButton extends CompassTargetIcon implements ButtonOwner {
  readonly rollAmount: number;
  readonly originalRadius: number;
  readonly originalRadius2: number;
  readonly originalRadius3: number;
  readonly rollValue: GsapValue;
  readonly hitArea: HitArea;

  constructor(options: CompassTargetIconOptions & { rollAmount?: number } = {}) {
    super(options);
    // These defaults serve only the sums below; super receives the options unfilled. They have to
    // agree with the icon's own, or the first update would change its size at rest.
    const { radius = 4, thickness = 0.5, quadLength = 4, rollAmount = 2 } = options;
    this.rollAmount = rollAmount;
    this.originalRadius = radius;
    this.originalRadius2 = radius - thickness;
    this.originalRadius3 = radius - 3 * thickness;
    this.rollValue = new GsapValue({
      durationIn: 0.3,
      easeIn: 'easeOutQuint',
      durationOut: 0.5,
      easeOut: 'easeInOutQuad',
      onUpdate: () => this.animationUpdate(),
    });
    this.hitArea = createHitArea(this, 2 * radius + 4 * quadLength);
    this.add(this.hitArea);
  }

  onOver(): void {
    this.rollValue.animateIn();
  }

  onOut(): void {
    this.rollValue.animateOut();
  }

  onPress(): void {
    this.rollValue.animateOut();
  }

  onSelect(): void {
    console.log('Nobody listens to this button.');
  }

  override animationUpdate(): void {
    super.animationUpdate();
    if (!this.visible || !this.rollValue) return;
    const opening = this.rollValue.value * this.rollAmount;
    const { dot } = this;
    dot.radius = this.originalRadius + opening;
    dot.radius2 = this.originalRadius2 + opening;
    // With the defaults the radii go from 4, 3.5 and 2.5 to 6, 5.5 and 0.5. A rollAmount above 2.5
    // would take this one below zero.
    dot.radius3 = this.originalRadius3 - opening;
    dot.updatePrecomputedRadiuses();
    dot.animationUpdate();
    this.quads.forEach(({ position }, quarter) => {
      // Quads 0 to 3 lie along +x, +y, -x and -y.
      const angle = (quarter * Math.PI) / 2;
      const distance = this.quadStart + opening;
      position.set(Math.cos(angle) * distance, Math.sin(angle) * distance, 0);
    });
  }
}

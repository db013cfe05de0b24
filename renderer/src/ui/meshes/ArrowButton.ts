/*
 * Puts an arrow and its hit area together and moves the arrow by two animated values, one for
 * hovering and one for being chosen. The pointer handlers merely start these; both report to
 * `animationUpdate`, which mixes them with the widget's own value into a position and a shown
 * value for the arrow.
 */
import { InterfaceObject3D } from '@talvino/engine';
import type { ButtonOwner, HitArea } from '../controllers/button-protocol';
import { GsapValue } from '../controllers/GsapValue';
import { animatedMeshVisibilityStateCallbacksMixin2, type Widget } from '../controllers/visibility';
import { Arrow, type ArrowOptions } from './Arrow';
import { createHitArea } from './createHitArea';

const HOVER_DISTANCE = 0.025;
const HIT_SIZE = 1.75;

/** An arrow that leans forward under the pointer, and darts away and back when it is chosen. */
export class ArrowButton extends InterfaceObject3D implements ButtonOwner {
  readonly arrow: Arrow;
  readonly hitArea: HitArea;
  readonly hoverDistance: number;
  readonly hoverAnimationValue: GsapValue;
  readonly flipAnimationValue: GsapValue;

  constructor(options: ArrowOptions & { size?: number } = {}) {
    super();
    this.arrow = new Arrow(options);
    this.hitArea = createHitArea(this, HIT_SIZE * (options.size ?? 1));
    this.add(this.arrow, this.hitArea);
    // The sign makes the arrow lean the way it points.
    this.hoverDistance = options.direction === 'left' ? -HOVER_DISTANCE : HOVER_DISTANCE;
    const onUpdate = () => this.animationUpdate();
    this.hoverAnimationValue = new GsapValue({
      durationIn: 0.15,
      easeIn: 'easeOutExpo',
      durationOut: 0.3,
      easeOut: 'easeInOutQuart',
      onUpdate,
    });
    this.flipAnimationValue = new GsapValue({ durationIn: 0.4, easeIn: 'easeOutQuart', onUpdate });
    animatedMeshVisibilityStateCallbacksMixin2(this, options);
  }

  onOver(): void {
    this.hoverAnimationValue.animateIn();
  }

  onOut(): void {
    this.hoverAnimationValue.animateOut();
  }

  onDown(): void {}

  onUp(): void {}

  onSelect(): void {
    const { flipAnimationValue: flip } = this;
    // Back to the start first, so that choosing it again replays the whole flight.
    flip.valueRaw = 0;
    flip.targetValue = 0;
    flip.animateIn();
  }

  animationUpdate(): void {
    let flip = this.flipAnimationValue.value % 1;
    // The second half of the flight becomes negative, so the arrow jumps from ahead of its place
    // to behind it. At 0.25 the doubled flip is 0.5 and the arrow's value is down to 0; at 0.75 it
    // is -0.5 and the value rises from 0 again. The jump at 0.5 falls in between, while the arrow
    // is hidden. At 1 the remainder is 0 and it is home.
    if (flip > 0.5) flip -= 1;
    flip *= 2;
    this.arrow.position.x = this.hoverDistance * (this.hoverAnimationValue.value + flip);
    this.arrow.setAnimationValue(Math.min(this.animationValue.value, 1 - 2 * Math.abs(flip)));
    this._changed = true;
  }
}

export interface ArrowButton extends Widget {}

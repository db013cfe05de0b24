import type { Object3D } from 'three';
import { rolloverAudio } from '../../audio/rolloverAudio';
import type { ButtonOwner, HitArea } from '../controllers/button-protocol';
import { GsapValue } from '../controllers/GsapValue';
import type { VisibilitySettings, Widget } from '../controllers/visibility';
import { Dot2, type Dot2Options } from './Dot2';

/** What a dot can carry: it comes, goes and grows with the dot. */
export type DotIcon = Object3D & Pick<Widget, 'setAnimationValue'> & { setGrow(factor: number): void };

export interface TouchyDotOptions<IconOptions = never> extends Dot2Options {
  /** The share by which the dot grows under the pointer. */
  radiusGrowth?: number;
  /** The disc inside the ring is there only under the pointer. */
  bounceMiddle?: boolean;
  iconClass?: new (options: IconOptions) => DotIcon;
  iconParams?: IconOptions;
}

/** How much more than its dot an icon grows. */
export const ICON_GROWTH = 1.5;

/** Goes to 1 while the pointer is on a button. */
export const createRollValue = (onUpdate: () => void): GsapValue =>
  new GsapValue({
    durationIn: 0.3,
    easeIn: 'easeOutQuart',
    durationOut: 0.3,
    easeOut: 'easeInOutQuart',
    onUpdate,
  });

/** A dot that swells under the pointer; its rings keep their width. */
export class TouchyDot<IconOptions = never> extends Dot2 implements ButtonOwner {
  hitArea?: HitArea;
  onSelect?: () => void;
  /** Told where the dot has been dragged to, in its parent's frame. */
  update?: (localY: number) => void;
  originalRadius: number;
  deltaRadius2 = 0;
  deltaRadius3 = 0;
  deltaRadius4 = 0;
  over = false;
  readonly rollValue: GsapValue;
  readonly rollBehaviour: () => void;
  readonly icon?: DotIcon;
  private readonly radiusGrowth: number;

  constructor(options: TouchyDotOptions<IconOptions> = {}, own?: VisibilitySettings) {
    super(options, own);
    const { radiusGrowth, iconClass, iconParams } = options;
    this.radiusGrowth = typeof radiusGrowth === 'number' ? radiusGrowth : 5;
    this.originalRadius = this.radius;
    this.measureBands();
    this.rollBehaviour = options.bounceMiddle ? this.rollAndBounce : this.roll;
    if (options.bounceMiddle) {
      if (this.radius3 !== undefined) this.radius3 = 0;
      if (this.radius4 !== undefined) this.radius4 = 0;
    }
    this.rollValue = createRollValue(() => this.rollBehaviour());
    if (iconClass) {
      this.icon = new iconClass(iconParams as IconOptions);
      this.add(this.icon);
    }
  }

  override animationUpdate(): void {
    super.animationUpdate();
    if (!this.icon) return;
    this.icon.visible = this.visible;
    this.icon.setAnimationValue(this.animationValue.value);
  }

  onOver(): void {
    if (!this.over) rolloverAudio.play('rollover1', 0.6);
    this.over = true;
    this.rollValue.animateIn();
  }

  onOut(): void {
    this.over = false;
    this.rollValue.animateOut();
  }

  onPress(): void {
    this.rollValue.animateOut();
  }

  /** Takes radii that were set by hand for those at rest. */
  updateRadius(): void {
    this.originalRadius = this.radius;
    this.measureBands();
    this.rollBehaviour();
  }

  private measureBands(): void {
    const { radius, radius2 = 0, radius3 = 0, radius4 = 0 } = this;
    this.deltaRadius2 = radius - radius2;
    this.deltaRadius3 = radius - radius3;
    this.deltaRadius4 = radius - radius4;
  }

  private readonly roll = (): void => this.grow(1, 0);

  private readonly rollAndBounce = (): void => this.grow(this.rollValue.value, 0.1);

  private grow(middle: number, less: number): void {
    this.radius = this.originalRadius * (1 + this.rollValue.value * this.radiusGrowth);
    if (this.radius2 !== undefined) this.radius2 = this.radius - this.deltaRadius2;
    if (this.radius3 !== undefined) this.radius3 = (this.radius - this.deltaRadius3) * middle - less;
    if (this.radius4 !== undefined) this.radius4 = (this.radius - this.deltaRadius4) * middle - less;
    this.updatePrecomputedRadiuses();
    this.icon?.setGrow(1 + ICON_GROWTH * (this.radius / this.originalRadius - 1));
    this.animationUpdate();
  }
}

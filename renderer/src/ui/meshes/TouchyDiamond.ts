/*
 * A rounded square, turned by an eighth of a circle, grows with a roll value that runs towards 1
 * on pointer over and back on pointer out or press. Each change of that value calls
 * animationUpdate, which works out the size afresh and passes a stronger growth on to the icon, if
 * there is one. The same method also hands the icon the diamond's own animation value, so both
 * appear and vanish together.
 */
import { rolloverAudio } from '../../audio/rolloverAudio';
import type { ButtonOwner, HitArea } from '../controllers/button-protocol';
import type { GsapValue } from '../controllers/GsapValue';
import { withDefaults } from '../controllers/visibility';
import { RoundedRectangleLine, type RoundedRectangleLineOptions } from './RoundedRectangleLine';
import { createRollValue, type DotIcon, ICON_GROWTH } from './TouchyDot';

export interface TouchyDiamondOptions<IconOptions> extends RoundedRectangleLineOptions {
  /** The share by which the diamond grows under the pointer. */
  sizeGrowth?: number;
  iconClass?: new (options: IconOptions) => DotIcon;
  iconParams?: IconOptions;
}

/** A square on its corner that swells under the pointer. */
export class TouchyDiamond<IconOptions = never> extends RoundedRectangleLine implements ButtonOwner {
  hitArea?: HitArea;
  over = false;
  readonly rollValue: GsapValue;
  readonly icon?: DotIcon;
  private readonly sizeGrowth: number;
  private readonly baseWidth: number;
  private readonly baseHeight: number;

  constructor(options: TouchyDiamondOptions<IconOptions>) {
    super(
      withDefaults(options, {
        width: 15,
        height: 15,
        radius: 2,
        thickness: 2,
        alwaysOnTop: true,
        cornerifyInner: 0.57,
        cornerifyOuter: 0.8,
        angle: 0.25 * Math.PI,
        scaleIn: false,
      }),
    );
    // A growth of 0 is kept and stops the swelling; only something that is not a number gives 5.
    this.sizeGrowth = typeof options.sizeGrowth === 'number' ? options.sizeGrowth : 5;
    // The size at rest. Growth is reckoned from it and not from the current size, or it would pile
    // up with each update.
    this.baseWidth = this.adjustedWidth;
    this.baseHeight = this.adjustedHeight;
    this.rollValue = createRollValue(() => this.animationUpdate());
    if (options.iconClass) {
      this.icon = new options.iconClass(options.iconParams as IconOptions);
      this.add(this.icon);
    }
  }

  override animationUpdate(): void {
    super.animationUpdate();
    const { value } = this.animationValue;
    if (this.icon) {
      this.icon.visible = value !== 0;
      this.icon.setAnimationValue(value);
    }
    // rollValue is still unset if an update comes while the parent constructor runs.
    if (!this.visible || !this.rollValue) return;
    // Fully rolled over with the default 5, growth is 6: a base width of 15 becomes 90, and the
    // icon gets 1 + 1.5 * 5 = 8.5.
    const growth = 1 + this.rollValue.value * this.sizeGrowth;
    this.adjustedWidth = this.baseWidth * growth;
    this.adjustedHeight = this.baseHeight * growth;
    this.icon?.setGrow(1 + ICON_GROWTH * (growth - 1));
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
    // over stays true, so another onOver before the pointer has left swells the diamond again
    // without the sound.
    this.rollValue.animateOut();
  }
}

/*
 * Puts a rolling icon and a text label together into one button. Pointer callbacks start or undo a
 * roll, and each step of that roll runs animationUpdate, as showing and hiding the button does.
 * That method passes both values on to the icon and the label, so the parts follow the button and
 * are not animated by themselves.
 */
import type { Color } from 'three';
import type { SpriteData } from '../2d/quad';
import type { ButtonOwner, HitArea } from '../controllers/button-protocol';
import { GsapValue } from '../controllers/GsapValue';
import type { WidgetOptions } from '../controllers/visibility';
import { AnimatedObject3D } from './AnimatedObject3D';
import { RollingQuadSprite } from './RollingQuadSprite';
import { Text } from './Text';
import { turnSpriteIntoButton } from './turnSpriteIntoButton';

export interface RollingSpriteIconButtonOptions extends WidgetOptions {
  spriteData: SpriteData;
  labelString?: string;
  slideY?: number;
  postScale?: number;
  outerHeight?: number;
  iconColor?: Color | number;
  textColor?: Color | number;
  textSize?: number;
  labelWeight?: string;
  letterSpacing?: number;
  labelOpacity?: number;
  labelY?: number;
  textOffsetY?: number;
  paddingLeft?: number;
  paddingRight?: number;
}

/** An icon that rolls under the pointer, with its name below. */
export class RollingSpriteIconButton extends AnimatedObject3D implements ButtonOwner {
  readonly icon: RollingQuadSprite;
  readonly label: Text;
  readonly rollOverValue: GsapValue;
  readonly hitArea: HitArea;
  readonly width: number;
  readonly height = 20;
  readonly slideY: number;
  readonly labelOpacity: number;
  readonly labelHomeY: number;
  readonly textOffsetY: number;
  onSelect?: () => void;

  constructor(options: RollingSpriteIconButtonOptions) {
    super(options);
    const { spriteData, postScale = 1.7, outerHeight = 26, iconColor = 0xffffff } = options;
    this.slideY = options.slideY ?? 50;
    this.labelOpacity = options.labelOpacity ?? 0.6;
    this.labelHomeY = options.labelY ?? 20 * postScale * 0.9;
    this.textOffsetY = options.textOffsetY ?? 0;
    this.icon = new RollingQuadSprite({
      spriteData,
      rollAxis: 'y',
      outerHeight,
      color: iconColor,
      postScale,
    });
    this.label = new Text({
      text: (options.labelString ?? 'CAPTURE').toUpperCase(),
      size: options.textSize ?? 10,
      weight: options.labelWeight ?? 'regular',
      letterSpacing: options.letterSpacing ?? 1,
      color: options.textColor ?? 0xffffff,
    });
    // The sprite's width before postScale, plus the padding: a sprite of 20 gives 32 by default.
    this.width = this.icon.width + (options.paddingLeft ?? 6) + (options.paddingRight ?? 6);
    this.rollOverValue = new GsapValue({
      durationIn: 1,
      easeIn: 'easeOutExpo',
      durationOut: 0.75,
      easeOut: 'easeInOutExpo',
      onUpdate: () => this.animationUpdate(),
    });
    this.add(this.icon, this.label);
    this.hitArea = turnSpriteIntoButton(this).hitArea;
    this.animationUpdate();
  }

  onOver(): void {
    this.rollOverValue.animateIn();
  }

  onOut(): void {
    this.rollOverValue.animateOut();
  }

  /**
   * A press rolls the icon too, so a touch without a hover before it gets the same answer.
   */
  onPress(): void {
    this.rollOverValue.animateIn();
  }

  reset(): void {
    this.rollOverValue.setValue(0);
  }

  override animationUpdate(): void {
    const { value } = this.animationValue;
    const { value: roll } = this.rollOverValue;
    // The icon slides home as the button appears: with a slideY of 50 it stands at 50, then 25 at
    // half-way, then 0.
    this.icon.position.y = (1 - value) * this.slideY;
    this.icon.setAnimationValue(value);
    this.icon.rollValue.setValue(roll);
    // The icon's own update writes this same uniform, so this line has to follow the calls that
    // hand it new values. Its fade is 1 at both ends of a roll and 0 in the middle.
    this.icon.uniforms.opacity!.value = value * 2 * Math.abs(roll - 0.5);
    this.label.opacity = value * this.labelOpacity;
    // The label starts at 2.75 times its home and ends at 1 time. With the default home of 20 *
    // 1.7 * 0.9 = 30.6, it goes from 84.15 to 30.6, before textOffsetY.
    this.label.position.y = (2.75 - 1.75 * value) * this.labelHomeY + this.textOffsetY;
    this._changed = true;
  }
}

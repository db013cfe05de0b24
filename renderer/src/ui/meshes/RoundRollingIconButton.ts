import { Color, type Object3D } from 'three';
import { colors } from '../colors';
import type { ButtonOwner, HitArea } from '../controllers/button-protocol';
import { GsapValue } from '../controllers/GsapValue';
import type { Widget, WidgetOptions } from '../controllers/visibility';
import { AnimatedObject3D } from './AnimatedObject3D';
import { createHitArea } from './createHitArea';
import { Dot2, type Dot2Options } from './Dot2';
import type { PixelShapeOptions } from './pixel-shape';
import { Text, type TextOptions } from './Text';

/** Icons may come and go, roll, or act, each by a value of its own. */
export type ButtonIcon = Object3D &
  Partial<Pick<Widget, 'setAnimationValue' | 'animationValue' | 'animationUpdate'>> & {
    rollValue?: GsapValue;
    actionValue?: GsapValue;
  };

export interface DiscOptions extends Dot2Options {
  growRadius?: number;
  disabledColor?: Color | number;
  /** No disc at all. */
  omit?: boolean;
}

export interface RoundButtonOptions extends WidgetOptions, PixelShapeOptions {
  icon: ButtonIcon;
  text?: string;
  textParams?: TextOptions;
  /** With a label, the icon moves up and the label down by this much. */
  centerOffset?: number;
  yOffset?: number;
  textXOffset?: number;
  textYOffset?: number;
  /** Otherwise the label has the disc's colour. */
  textColor?: Color | number;
  dotParams?: DiscOptions;
}

const ROLL = {
  durationIn: 0.5,
  easeIn: 'easeOutExpo',
  durationOut: 0.5,
  easeOut: 'easeInOutExpo',
} as const;

/** The icon comes after the disc, and is faint while the button cannot be used. */
const ICON_DELAY = 0.2;
const DISABLED_ICON = 0.25;

/** A disc with a rolling icon, and its name below the icon. */
export class RoundRollingIconButton3 extends AnimatedObject3D implements ButtonOwner {
  readonly icon: ButtonIcon;
  readonly dot?: Dot2;
  readonly labelMesh?: Text;
  readonly radius: number;
  readonly growRadius: number;
  readonly width: number;
  readonly hitArea: HitArea;
  readonly rollingValue: GsapValue;
  readonly enabledValue: GsapValue;
  readonly enabledColor: Color;
  readonly disabledColor: Color;
  readonly textColor?: Color;
  onSelect?: () => void;
  /** The disc's colour, which a label without one of its own follows. */
  private readonly shownColor: Color;
  private isOn = true;

  constructor(options: RoundButtonOptions) {
    super(options);
    const { icon, textParams = {}, dotParams = {}, renderRegion } = options;
    if (!icon) throw new Error('You must provide an icon (Object3D or sprite name)');
    const defaults = dotParams.omit
      ? { growRadius: 0, color: 0xffffff, disabledColor: 0xffffff }
      : { growRadius: 2, color: colors.red, disabledColor: colors.darkGray };
    this.radius = dotParams.radius ?? 30;
    this.growRadius = dotParams.growRadius ?? defaults.growRadius;
    this.width = 2 * this.radius;
    this.enabledColor = new Color(dotParams.color ?? defaults.color);
    this.disabledColor = new Color(dotParams.disabledColor ?? defaults.disabledColor);
    const textColor = options.textColor ?? textParams.color;
    if (textColor !== undefined) this.textColor = new Color(textColor);

    this.icon = icon;
    if (icon.actionValue) icon.rollValue = icon.actionValue;
    icon.position.z = 2;
    if (!dotParams.omit) {
      const color = this.enabledColor.clone();
      this.dot = new Dot2({ renderRegion, ...dotParams, radius: this.radius, color });
      this.add(this.dot);
    }
    this.shownColor = this.dot?.color ?? this.textColor ?? this.enabledColor.clone();
    this.add(icon);

    const text = options.text ?? textParams.text;
    if (text) {
      const { centerOffset = 8, yOffset = 1, textXOffset = 0, textYOffset = 0 } = options;
      this.labelMesh = new Text({ size: 8, weight: 'bold', ...textParams, text });
      this.labelMesh.position.set(textXOffset, yOffset + centerOffset + textYOffset, 3);
      icon.position.y = yOffset - centerOffset;
      this.add(this.labelMesh);
    }

    this.hitArea = createHitArea(this, this.width);
    this.add(this.hitArea);
    const onUpdate = () => this.animationUpdate();
    this.enabledValue = new GsapValue({ ...ROLL, onUpdate });
    this.rollingValue = new GsapValue({ ...ROLL, onUpdate });
    this.enabledValue.setValue(1);
  }

  override animationUpdate(): void {
    super.animationUpdate();
    // The base class asks before there is anything to show.
    if (!this.rollingValue) return;
    const { value } = this.animationValue;
    const { value: roll } = this.rollingValue;
    const { value: enabled } = this.enabledValue;
    const { icon, dot, labelMesh } = this;
    this.visible = value > 0;
    if (dot) {
      dot.radius = this.radius + this.growRadius * roll;
      if (dot.lastHeight) dot.updatePrecomputedRadiuses();
      dot.animationUpdate();
    }
    this.shownColor.lerpColors(this.disabledColor, this.enabledColor, enabled);
    const shownIcon =
      (Math.max(0, value - ICON_DELAY) / (1 - ICON_DELAY)) * (enabled <= 0 ? DISABLED_ICON : 1);
    icon.setAnimationValue?.(shownIcon);
    icon.rollValue?.setValue(roll);
    if (!labelMesh) return;
    labelMesh.opacity = icon.animationValue?.value ?? shownIcon;
    labelMesh.color = this.textColor ?? this.shownColor;
  }

  onOver(): void {
    this.rollingValue.animateIn();
  }

  onOut(): void {
    this.rollingValue.animateOut();
  }

  onPress(): void {
    this.rollingValue.animateIn(() => this.rollingValue.animateOut());
  }

  reset(): void {
    this.rollingValue.setValue(0);
    this.animationUpdate();
  }

  enable(): void {
    this.isOn = true;
    this.enabledValue.animateIn();
  }

  disable(): void {
    this.isOn = false;
    this.enabledValue.animateOut();
  }

  isEnabled(): boolean {
    return this.isOn;
  }
}

/** Stays rolled from a press until the pointer leaves. */
export class RoundRollingIconButton2 extends RoundRollingIconButton3 {
  constructor(options: RoundButtonOptions) {
    if (!options.icon) throw new Error('You must provide an icon Object3D');
    super(options);
  }

  override animationUpdate(): void {
    super.animationUpdate();
    const { icon, labelMesh, rollingValue } = this;
    if (!rollingValue || icon.animationValue) return;
    // A picture that keeps no value of its own comes with the whole button, and lets the label tell of the roll.
    icon.setAnimationValue?.(this.animationValue.value);
    icon.animationUpdate?.();
    if (labelMesh) labelMesh.opacity = 0.5 + 0.5 * rollingValue.value;
  }

  override onPress(): void {
    this.rollingValue.animateIn();
  }
}

/*
 * Draws a switch from a bar, two end caps and a knob, and keeps its state as 0 or 1. Two animated
 * values meet in animationUpdate: the inherited one shows or hides the whole, and knobValue moves
 * the knob and mixes the track's colour. A tap on the knob's hit area, which covers the whole
 * switch, and a call of setValue both go through toggleValue, the one place that changes the state
 * and tells listeners.
 */
import { BOTH_SIDES, makeMaterial } from '@talvino/engine';
import { Signal } from '@talvino/signal';
import { Color, MeshBasicMaterial } from 'three';
import { smoothly } from '../../../util/smoothly';
import { colors } from '../../colors';
import type { HitArea } from '../../controllers/button-protocol';
import { GsapValue } from '../../controllers/GsapValue';
import type { WidgetOptions } from '../../controllers/visibility';
import { AnimatedObject3D } from '../../meshes/AnimatedObject3D';
import { createHitArea } from '../../meshes/createHitArea';
import { Dot2 } from '../../meshes/Dot2';
import type { PixelShapeOptions } from '../../meshes/pixel-shape';
import { Quad } from '../../meshes/Quad';
import { TouchyDot } from '../../meshes/TouchyDot';

export interface ToggleSwitchOptions extends WidgetOptions, PixelShapeOptions {
  width?: number;
  height?: number;
  colorOn?: Color | number;
  colorOff?: Color | number;
  /** Of the knob. */
  colorBorder?: Color | number;
  /** What all becomes while it is hidden. */
  colorFade?: Color | number;
}

/** Seconds for the knob's whole way. */
const SLIDE = 0.1;
/** A switch is at least this much wider than high. */
const LEAST_ASPECT = 1.4;
const HIT_MARGIN = 10;

/** A capsule with a knob that slides from one end to the other. Its scale is the size of the straight part. */
export class ToggleSwitch extends AnimatedObject3D {
  value: 0 | 1 = 0;
  readonly width: number;
  readonly height: number;
  readonly radius: number;
  /** The length of the straight part. */
  readonly size: number;
  /** Of the track. */
  readonly color = new Color();
  readonly colorOn: Color;
  readonly colorOff: Color;
  readonly colorBorder: Color;
  readonly colorFade: Color;
  readonly capsuleBar: Quad;
  readonly capsuleEndCaps: Dot2[];
  readonly indicator: TouchyDot;
  readonly hitArea: HitArea;
  readonly onValueChangedSignal = new Signal<[value: 0 | 1]>();
  private readonly knobColor = new Color();
  private readonly knobValue: GsapValue;

  constructor(options: ToggleSwitchOptions = {}) {
    super(options);
    const { width = 100, height = 40, renderRegion, tweener } = options;
    this.width = height > LEAST_ASPECT * width ? LEAST_ASPECT * height : width;
    this.height = height;
    this.radius = height / 2;
    // The defaults of 100 by 40 leave a straight part of 60, with a radius of 20 at either end.
    this.size = this.width - height;
    this.colorOn = colors.cast(options.colorOn ?? 0x595959);
    this.colorOff = colors.cast(options.colorOff ?? 0xbbbbbb);
    this.colorBorder = colors.cast(options.colorBorder ?? 0xffffff);
    this.colorFade = colors.cast(options.colorFade ?? 0xcccccc);
    this.knobValue = new GsapValue({
      durationIn: SLIDE,
      durationOut: SLIDE,
      easeIn: 'linear',
      easeOut: 'linear',
      tweener,
      onUpdate: () => this.animationUpdate(),
    });
    this.capsuleBar = new Quad(makeMaterial(MeshBasicMaterial, { ...BOTH_SIDES, color: this.color }));
    this.capsuleBar.position.z = 1;
    // The group's x scale is the length of the straight part, so -0.5 and 0.5 are its two ends.
    this.capsuleEndCaps = [-0.5, 0.5].map((x) => {
      const cap = new Dot2({ renderRegion, radius: this.radius - 0.3, color: this.color, fadeOnly: true });
      cap.position.x = x;
      return cap;
    });
    // Small switches have no room for the third radius: a height of 40 leaves 4, while 23 would
    // give -4.5, so undefined is passed instead.
    const middle = this.radius - 16;
    this.indicator = new TouchyDot({
      renderRegion,
      radius: this.radius - 4,
      radius2: this.radius - 6,
      radius3: middle > 0 ? middle : undefined,
      color: this.knobColor,
      radiusGrowth: 0.1,
      bounceMiddle: true,
      fadeOnly: true,
    });
    this.indicator.position.z = 2;
    this.indicator.onSelect = () => this.toggleValue();
    this.hitArea = createHitArea(this.indicator);
    // The indicator answers for the hit area, but the area is added to the switch itself. It
    // therefore stays put while the knob slides, and a tap anywhere on the track counts.
    this.indicator.hitArea = this.hitArea;
    this.hitArea.position.z = -1;
    this.add(this.capsuleBar, ...this.capsuleEndCaps, this.indicator, this.hitArea);
    this.setAnimationValue(1);
    // Comes after the scale is set, because it divides by scale.x.
    this.updateHitArea();
  }

  /**
   * The state flips and listeners hear of it at once, while the knob is still on its way for a
   * tenth of a second.
   */
  toggleValue(): void {
    this.value = this.value ? 0 : 1;
    this.knobValue.animateTo(this.value, smoothly);
    this.onValueChangedSignal.dispatch(this.value);
  }

  /**
   * Does nothing if the state is already the wanted one, so a repeated call sends no signal. Any
   * number but 0 and NaN counts as on.
   */
  setValue(isOn: boolean | number): void {
    if (Boolean(isOn) !== Boolean(this.value)) this.toggleValue();
  }

  /** It lies in the frame of the straight part. */
  updateHitArea(): void {
    const { scale, radius, height, hitArea } = this;
    // The area inherits the group's scale, so that is divided out again. At the default size,
    // fully shown, x becomes (60 + 60) / 60 = 2, which is 120 on screen scale: the width of 100
    // and a margin of 10 on either side. In y, 60 / 40 = 1.5 gives 60 in the same way.
    hitArea.scale.x = (scale.x + 2 * (radius + HIT_MARGIN)) / scale.x;
    hitArea.scale.y = (height + 2 * HIT_MARGIN) / height;
  }

  /**
   * Runs for either animation, since knobValue calls it too.
   */
  override animationUpdate(): void {
    super.animationUpdate();
    const { value } = this.animationValue;
    const knob = this.knobValue.value;
    this.visible = value !== 0;
    // At zero the switch is hidden and keeps its last scale, instead of taking an x of zero that
    // updateHitArea would divide by.
    if (this.visible) this.scale.set(this.size * value, this.height, 1);
    // The knob's place picks the track's colour first, then hiding pulls it towards colorFade.
    // Fully shown, the second step has a weight of 0 and changes nothing.
    this.color.lerpColors(this.colorOff, this.colorOn, knob).lerp(this.colorFade, 1 - value);
    this.knobColor.lerpColors(this.colorFade, this.colorBorder, value);
    // Turns 0 to 1 into -0.5 to 0.5, the same ends at which the caps sit.
    this.indicator.position.x = knob - 0.5;
  }
}

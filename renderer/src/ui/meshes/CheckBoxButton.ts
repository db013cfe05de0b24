/*
 * A tick box that keeps three things in motion apart: its own appearing, the tick, and the
 * pointer's roll-over. Selecting it flips the value, tells the listeners and starts the tick's
 * animation, which mixes the border colour and draws the mark. The roll-over dims border and mark
 * through animationUpdate, unless the options supply another callback. Both the appearing and the
 * tick feed showMark, which combines them into the mark's single animation value.
 */
import { Signal } from '@talvino/signal';
import { Color } from 'three';
import { smoothly } from '../../util/smoothly';
import { type StrokeRect, strokeRect } from '../2d/create-line';
import { colors } from '../colors';
import type { ButtonOwner, HitArea } from '../controllers/button-protocol';
import { GsapValue } from '../controllers/GsapValue';
import type { WidgetOptions } from '../controllers/visibility';
import { CheckMark } from '../icons/CheckMark';
import { AnimatedObject3D } from './AnimatedObject3D';
import { createHitArea } from './createHitArea';

type Callback = () => void;

export interface CheckBoxOptions extends WidgetOptions {
  size?: number;
  /** Between the box and its mark. */
  padding?: number;
  colorTrue?: Color | number;
  colorFalse?: Color | number;
  hitAreaPadding?: number;
  thickness?: number;
  /** Runs as the pointer comes and goes, in place of the box's own update. */
  rollOverUpdate?: Callback;
}

/** A square that can be ticked. */
export class CheckBoxButton extends AnimatedObject3D implements ButtonOwner {
  value: 0 | 1 = 0;
  readonly size: number;
  readonly hitAreaPadding: number;
  readonly colorTrue: Color;
  readonly colorFalse: Color;
  readonly color: Color;
  readonly border: StrokeRect;
  readonly checkMark: CheckMark;
  readonly hitArea: HitArea;
  readonly valueValue: GsapValue;
  readonly rollOverValue: GsapValue;
  readonly onValueChangedSignal = new Signal<[value: 0 | 1]>();
  /**
   * Optional hooks that nothing in this class assigns; animationUpdate calls one of them at every
   * run, so they must bear being called repeatedly.
   */
  enable?: (callback?: Callback) => void;
  disable?: (callback?: Callback) => void;

  constructor(options: CheckBoxOptions = {}) {
    super(options);
    const { size = 100, padding = 4, hitAreaPadding = 20, thickness = 1 } = options;
    this.size = size;
    this.hitAreaPadding = hitAreaPadding;
    this.colorTrue = colors.cast(options.colorTrue ?? colors.red);
    this.colorFalse = colors.cast(options.colorFalse ?? colors.gray);
    // A separate object, because valueUpdate writes each mix into it; mixing into colorFalse
    // itself would shift the starting point of the next mix.
    this.color = new Color().copy(this.colorFalse);
    this.border = strokeRect({ thickness, color: this.color });
    this.border.updateSize(size, size);
    // With the default size 100 and padding 4 the mark is 92 wide.
    this.checkMark = new CheckMark({
      size: size - 2 * padding,
      color: new Color(colors.red),
      thickness,
      // The box shows it by what it holds, too.
      detachedAnimation: true,
    });
    this.hitArea = createHitArea(this, size + 2 * hitAreaPadding);
    this.valueValue = new GsapValue({
      durationIn: 0.25,
      easeIn: 'easeOutQuint',
      durationOut: 0.25,
      easeOut: 'easeInOutQuart',
      onUpdate: () => this.valueUpdate(),
    });
    this.rollOverValue = new GsapValue({
      durationIn: 0.5,
      easeIn: 'easeOutQuint',
      durationOut: 0.5,
      easeOut: 'easeInOutQuart',
      onUpdate: options.rollOverUpdate ?? (() => this.animationUpdate()),
    });
    this.add(this.border, this.checkMark, this.hitArea);
    this.animationUpdate();
  }

  readonly toggleValue = (callback?: Callback): void => {
    // The value changes before the signal goes out and the animation starts, so listeners already
    // read the new state while the old one is still on screen. If the animation is already heading
    // there, neither the signal nor the callback runs.
    this.value = this.value < 0.5 ? 1 : 0;
    if (this.value === this.valueValue.targetValue) return;
    this.onValueChangedSignal.dispatch(this.value);
    this.valueValue.animateTo(this.value, callback);
  };

  readonly setValue = (on: boolean | number, callback?: Callback): void => {
    // Compares truthiness, so any nonzero number counts as ticked. A real change goes through
    // toggleValue and is signalled like a click; without a change the callback is not called.
    if (Boolean(on) !== Boolean(this.value)) this.toggleValue(callback);
  };

  onOver(): void {
    this.rollOverValue.animateIn();
  }

  onOut(): void {
    this.rollOverValue.animateOut();
  }

  onPress(): void {
    this.rollOverValue.animateOut();
  }

  onSelect(): void {
    this.toggleValue(smoothly);
  }

  override animationUpdate(): void {
    super.animationUpdate();
    // During super() the fields of this class are not set yet, so an update from there has to stop
    // here. The constructor assigns rollOverValue after the border and the mark, so its presence
    // vouches for them too.
    if (!this.rollOverValue) return;
    const { value } = this.animationValue;
    if (value > 0.5) this.enable?.();
    else this.disable?.();
    // Full opacity at rest, 0.5 with the pointer fully over it.
    const opacity = 0.5 + 0.5 * (1 - this.rollOverValue.value);
    this.border.material.uniforms.mask!.value = value;
    // The mask leaves a speck where the line begins.
    this.border.visible = value > 0;
    this.border.material.uniforms.opacity!.value = opacity;
    this.checkMark.material.uniforms.opacity!.value = opacity;
    this.showMark();
  }

  valueUpdate(): void {
    this.color.lerpColors(this.colorFalse, this.colorTrue, this.valueValue.value);
    this.showMark();
    this._changed = true;
  }

  private showMark(): void {
    // The smaller value wins: a ticked box that has appeared to 0.4 shows its mark at 0.4, and an
    // unticked one shows none however visible the box is.
    this.checkMark.setAnimationValue(Math.min(this.animationValue.value, this.valueValue.value));
  }
}

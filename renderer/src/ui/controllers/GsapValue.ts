import type { Ease } from '@talvino/eases';
import { EaseRemapper, type RawTweener, type TimeRemapper } from '@talvino/tweener';
import { tweenerPhysics, tweenerRaf } from '../../util/tween-clocks';
import { type EaseName, eases, resolveEase } from './eases';

type Callback = () => void;

export interface TimeWindow {
  /** Where the window begins, in 0..1 of the travel. */
  timeRemapDelay?: number;
  timeRemapDuration?: number;
  timeRemapEase?: Ease;
}

export interface GsapValueOptions extends TimeWindow {
  /** Seconds for the whole way from 0 to 1; a part of the way takes that part of the time. */
  durationIn?: number;
  durationOut?: number;
  easeIn?: Ease | EaseName;
  easeOut?: Ease | EaseName;
  onUpdate?: (value: number) => void;
  /** Milliseconds before each move. */
  delay?: number;
  maskValue?: GsapValue;
  tweener?: RawTweener;
  /** Moves in fixed steps of time, so that every run comes out the same. */
  deterministic?: boolean;
}

/**
 * A number that moves to where it is sent, and tells of every step. With a callback it moves, without one it
 * jumps. What others see of it (`value`) may be a window of its travel, and is never more than its mask shows.
 *
 * Callbacks wait until the value comes to rest, wherever that is: after `hide(done)` and a quick `show()`, `done` finds
 * it shown. So what is taken away in `done` needs a look first at whether it is still to go.
 */
export class GsapValue {
  static readonly eases = eases;

  value = 0;
  valueRaw = 0;
  maskedValueRaw = 0;
  targetValue = 0;
  _changed = false;
  readonly dontClone = true;
  durationIn: number;
  durationOut: number;
  easeIn?: Ease;
  easeOut?: Ease;
  delay: number;
  onUpdate?: (value: number) => void;
  maskValue?: GsapValue;
  easeRemapper?: TimeRemapper;

  private readonly clock: RawTweener;
  private isRemapped = false;
  private remapEase?: Ease;
  private callbacks: Callback[] = [];
  /** Values that this one is the mask of. */
  private masked?: GsapValue[];

  constructor(options: GsapValueOptions = {}) {
    const { easeIn = eases.QUINT_IN_OUT, easeOut = eases.QUINT_IN_OUT } = options;
    if (easeIn === null || easeOut === null) throw new Error('Nope.');
    this.easeIn = resolveEase(easeIn);
    this.easeOut = resolveEase(easeOut);
    this.durationIn = options.durationIn ?? 1;
    this.durationOut = options.durationOut ?? 1;
    this.delay = options.delay ?? 0;
    this.onUpdate = options.onUpdate;
    this.clock = options.tweener ?? (options.deterministic ? tweenerPhysics : tweenerRaf);
    this.initTimeRemap(options);
    if (options.maskValue) this.setMaskValue(options.maskValue);
  }

  show(callback?: Callback, to?: number): void {
    this.animate(to || 1, this.durationIn, this.easeIn, callback);
  }

  hide(callback?: Callback, to = 0): void {
    this.animate(to, this.durationOut, this.easeOut, callback);
  }

  animateIn(callback: Callback = () => {}): void {
    this.show(callback);
  }

  animateOut(callback: Callback = () => {}): void {
    this.hide(callback);
  }

  animateTo(target: number, callback?: Callback): void {
    if (target > this.targetValue) this.show(callback, target);
    else this.hide(callback, target);
  }

  changeState(isShown: boolean, callback?: Callback): void {
    if (isShown) this.animateIn(callback);
    else this.animateOut(callback);
  }

  /** How parents move their children. */
  setValue(target: number, callback?: Callback): void {
    if (target === this.targetValue) {
      callback?.();
    } else if (callback) {
      this.animate(target, this.durationIn, this.easeIn, callback);
    } else {
      this.valueRaw = target;
      this.targetValue = target;
      this.clock.killTweensOf(this);
      this.resolveCallbacks();
      this.update();
    }
  }

  initTimeRemap({ timeRemapDelay, timeRemapDuration, timeRemapEase }: TimeWindow): void {
    const ease = timeRemapEase ?? this.remapEase;
    if (timeRemapDuration === 0) throw new Error('No zero durations please.');
    this.isRemapped = (timeRemapDelay ?? 0) > 0 || (timeRemapDuration ?? 1) < 1 || ease !== undefined;
    if (!this.isRemapped) return;
    this.remapEase = ease;
    if (this.easeRemapper) this.easeRemapper.reinit(timeRemapDelay, timeRemapDuration, ease);
    else this.easeRemapper = EaseRemapper(timeRemapDelay, timeRemapDuration, ease);
  }

  setMaskValue(mask: GsapValue): void {
    const former = this.maskValue?.masked;
    if (former?.includes(this)) former.splice(former.indexOf(this), 1);
    this.maskValue = mask;
    mask.masked ??= [];
    mask.masked.push(this);
  }

  changed(): boolean {
    const hasChanged = this._changed;
    this._changed = false;
    return hasChanged;
  }

  animate(target: number, secondsPerSwing: number, ease?: Ease, callback?: Callback): void {
    if (callback !== undefined && typeof callback !== 'function')
      throw new Error('callback must be a function');
    if (target === this.targetValue) {
      if (!callback) return;
      if (this.valueRaw === target) callback();
      else this.callbacks.push(callback);
      return;
    }
    this.targetValue = target;
    this.clock.killTweensOf(this);
    if (callback) this.callbacks.push(callback);
    const seconds = callback ? secondsPerSwing * Math.abs(this.valueRaw - target) : 0;
    if (seconds === 0) {
      this.valueRaw = target;
      this.update();
      this.resolveCallbacks();
      return;
    }
    this.clock.to<{ valueRaw: number }>(this, seconds, {
      valueRaw: target,
      delay: this.delay,
      ease: ease ?? eases.LINEAR,
      onUpdate: this.update,
      onComplete: this.resolveCallbacks,
    });
  }

  private readonly resolveCallbacks = (): void => {
    if (!this.callbacks.length) return;
    const { callbacks } = this;
    this.callbacks = [];
    for (const callback of callbacks) callback();
  };

  private readonly update = (): void => {
    const { maskValue, valueRaw } = this;
    const value = this.isRemapped ? this.easeRemapper!(valueRaw) : valueRaw;
    this.value = maskValue ? Math.min(value, maskValue.value) : value;
    this.maskedValueRaw = maskValue ? Math.min(valueRaw, maskValue.valueRaw) : valueRaw;
    this.onUpdate?.(this.value);
    this._changed = true;
    if (this.masked) for (const masked of this.masked) masked.update();
  };
}

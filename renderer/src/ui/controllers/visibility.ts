import type { Ease } from '@talvino/eases';
import type { RawTweener } from '@talvino/tweener';
import type { ViewsAndUI } from '../../controllers/ViewsAndUI';
import { changedMixin } from '../../util/small-helpers';
import type { EaseName } from './eases';
import { GsapValue, type TimeWindow } from './GsapValue';

type Callback = () => void;

/** How a widget comes and goes. */
export interface VisibilitySettings extends TimeWindow {
  /** Seconds for the whole way, in and out. */
  animationDuration?: number;
  animationDurationIn?: number;
  animationDurationOut?: number;
  ease?: Ease | EaseName;
  easeIn?: Ease | EaseName;
  easeOut?: Ease | EaseName;
  maskValue?: GsapValue;
  /** The parent's value is not pushed into this widget. */
  detachedAnimation?: boolean;
}

export interface WidgetOptions extends VisibilitySettings {
  controller?: ViewsAndUI;
  tweener?: RawTweener;
}

/** What every widget answers: 0 is hidden, 1 is shown, and a callback asks for an animated change. */
export interface Widget extends VisibilitySettings {
  animationValue: GsapValue;
  _changed: boolean;
  /** Runs after every step of the value. */
  animationUpdate(): void;
  /** Whether it must be drawn anew; asking clears the answer. */
  changed(): boolean;
  show(callback?: Callback, to?: number): void;
  hide(callback?: Callback, to?: number): void;
  animateIn(callback?: Callback): void;
  animateOut(callback?: Callback): void;
  setAnimationValue(value: number, callback?: Callback): void;
  wouldStateChange(value: number): boolean;
}

const SETTINGS = [
  'animationDuration',
  'animationDurationIn',
  'animationDurationOut',
  'ease',
  'easeIn',
  'easeOut',
  'timeRemapDelay',
  'timeRemapDuration',
  'timeRemapEase',
  'maskValue',
  'detachedAnimation',
] as const;

/**
 * The options, with a class's defaults where nothing was given. What a menu passes through without having it is
 * `undefined`, which takes no default away; for the settings of visibility 0 and "" count as not given either.
 */
export function withDefaults<Options extends object, Key extends keyof Options>(
  options: Options,
  defaults: { [K in Key]-?: Exclude<Options[K], undefined> },
): Options & { [K in Key]-?: Exclude<Options[K], undefined> } {
  const filled = { ...options, ...defaults };
  for (const key of Object.keys(options) as Key[]) {
    const isSetting = (SETTINGS as readonly PropertyKey[]).includes(key);
    if (options[key] !== undefined && (options[key] || !isSetting))
      Object.assign(filled, { [key]: options[key] });
  }
  return filled;
}

/**
 * Gives an object its visibility value and what goes with it. The class's own settings win over the options;
 * 0, false and "" count as not given. Operations that the object defines itself stay.
 */
export function animatedMeshVisibilityStateCallbacksMixin2(
  target: object,
  options: WidgetOptions = {},
  own: VisibilitySettings = {},
): void {
  const widget = target as Widget;
  if (widget.animationValue) {
    console.warn('you cannot apply this mixin twice');
    return;
  }
  const settings: VisibilitySettings = {};
  for (const key of SETTINGS)
    Object.assign(settings, { [key]: own[key] || widget[key] || options[key] || undefined });
  settings.animationDuration ??= 1;
  settings.animationDurationIn ??= settings.animationDuration;
  settings.animationDurationOut ??= settings.animationDuration;
  settings.ease ??= 'linear';
  settings.easeIn ??= settings.ease;
  settings.easeOut ??= settings.ease;
  Object.assign(widget, settings);

  if (!widget.animationUpdate) {
    widget.animationUpdate = () => {
      widget._changed = true;
    };
  }
  const value = new GsapValue({
    durationIn: settings.animationDurationIn,
    durationOut: settings.animationDurationOut,
    easeIn: settings.easeIn,
    easeOut: settings.easeOut,
    timeRemapDelay: settings.timeRemapDelay,
    timeRemapDuration: settings.timeRemapDuration,
    timeRemapEase: settings.timeRemapEase,
    maskValue: settings.maskValue,
    onUpdate: () => widget.animationUpdate(),
  });
  widget.animationValue = value;
  widget.wouldStateChange = (wanted) => wanted !== value.value;
  widget.show ??= (callback, to) => value.show(callback, to);
  widget.hide ??= (callback, to) => value.hide(callback, to);
  widget.animateIn ??= (callback) => value.animateIn(callback);
  widget.animateOut ??= (callback) => value.animateOut(callback);
  widget.setAnimationValue ??= (wanted, callback) => value.setValue(wanted, callback);
  changedMixin(widget);
}

/** An object that is either on or off, and brings its own ways of going in and out. */
export interface Switchable {
  state: boolean;
  _changed: boolean;
  animateIn(duration: number, delay?: number): void;
  animateOut(duration: number, delay?: number): void;
  wouldStateChange(state: boolean): boolean;
  /** Answers whether there was anything to change. */
  changeState(state: boolean, duration?: number, delay?: number): boolean;
  changed(): boolean;
}

export function animatedMeshVisibilityStateMixin(target: object): void {
  const widget = target as Switchable;
  widget._changed = true;
  widget.state = false;
  widget.wouldStateChange = (state) => state !== widget.state;
  widget.changeState = (state, duration = 0, delay) => {
    if (!widget.wouldStateChange(state)) return false;
    widget.state = state;
    if (state) widget.animateIn(duration, delay);
    else widget.animateOut(duration, delay);
    return true;
  };
  widget.changed = () => {
    const hasChanged = widget._changed;
    widget._changed = false;
    return hasChanged;
  };
}

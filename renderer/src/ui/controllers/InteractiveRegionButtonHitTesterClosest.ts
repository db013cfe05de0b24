import { time } from '@talvino/time';
import type { Camera } from 'three';
import type { InteractiveRenderRegion } from '../../region/InteractiveRenderRegion';
import { hitTestButtons } from '../../util/hit-test-buttons';
import { buttonEnableDisableMixin, type HitArea, maySelect } from './button-protocol';
import {
  DEFAULT_PRIORITY,
  type Mode,
  modes,
  nearestOnScreen,
  POINTER_SLOTS,
  pointerSignals,
  slideOf,
  TAP_DISTANCE,
} from './hit-testing';

/** Takes the nearest button that can be used; a finger may slide from one to the next. */
export class InteractiveRegionButtonHitTesterClosest {
  static readonly modes = modes;
  static mode: Mode = modes.MOUSE;
  static supressed = false;

  readonly busyHitAreasByPointerId: (HitArea | undefined)[] = new Array(POINTER_SLOTS).fill(undefined);
  busy = false;
  state = false;
  /** Places only the listener that tells buttons of a pressed mouse. */
  priority = DEFAULT_PRIORITY;
  name = '';
  /** A finger that slides is left to those behind, who hear of it from the beginning. */
  tapsOnly = false;
  /** Where pointers came onto a button: these may slide to another one, but a finger that drags the car may not. */
  private readonly presses = new Map<number, { x: number; y: number }>();
  private readonly isTouch = InteractiveRegionButtonHitTesterClosest.mode === modes.TOUCH;
  private readonly signals: ReturnType<typeof pointerSignals>;

  constructor(
    readonly interactiveRegion: InteractiveRenderRegion,
    readonly camera: Camera,
    readonly hitAreas: HitArea[] = [],
  ) {
    if (!camera) throw new Error('You need to provide a camera');
    InteractiveRegionButtonHitTesterClosest.supressed = false;
    this.signals = pointerSignals(interactiveRegion, this.isTouch);
    for (const { button } of hitAreas) buttonEnableDisableMixin(button!, this);
  }

  setState(state: boolean): void {
    if (state === this.state) return;
    this.state = state;
    const { onPointerClipSpaceDownSignal: downSignal } = this.interactiveRegion;
    if (state) {
      this.signals.start.add(this.start, null, DEFAULT_PRIORITY);
      if (!this.isTouch) downSignal.add(this.press, null, this.priority + 3);
    } else {
      this.signals.start.remove(this.start, null);
      downSignal.remove(this.press, null);
    }
  }

  add(hitArea: HitArea): boolean {
    if (this.hitAreas.includes(hitArea)) return false;
    buttonEnableDisableMixin(hitArea.button!, this);
    this.hitAreas.push(hitArea);
    return true;
  }

  remove(hitArea: HitArea): boolean {
    const at = this.hitAreas.indexOf(hitArea);
    if (at !== -1) this.hitAreas.splice(at, 1);
    return at !== -1;
  }

  hitTest(x: number, y: number): HitArea | undefined {
    if (InteractiveRegionButtonHitTesterClosest.supressed) return undefined;
    const hits = hitTestButtons(x, y, this.camera, this.hitAreas);
    return nearestOnScreen(hits, x, y, this.camera)?.object as HitArea | undefined;
  }

  private readonly press = (x: number, y: number): void => this.hitTest(x, y)?.button?.onDown?.();

  private readonly start = (x: number, y: number, id: number): void => {
    if (this.busyHitAreasByPointerId[id]) return;
    const hitArea = this.hitTest(x, y);
    if (!hitArea && !this.tapsOnly) return;
    if (!this.tapsOnly) this.signals.start.halt();
    this.presses.set(id, { x, y });
    // Two fingers zoom: neither of them taps.
    if (this.tapsOnly && this.presses.size > 1) for (const finger of this.presses.keys()) this.letGo(finger);
    else if (hitArea) this.take(hitArea, id);
    this.updateListeners();
  };

  private readonly monitor = (x: number, y: number, id: number): void => {
    const press = this.presses.get(id);
    if (!press) return;
    const held = this.busyHitAreasByPointerId[id];
    if (this.tapsOnly) {
      if (held && slideOf(this.interactiveRegion, press, x, y) > TAP_DISTANCE) this.letGo(id);
      return;
    }
    const hitArea = this.hitTest(x, y);
    if (hitArea) {
      this.signals.monitor.halt();
      if (held !== hitArea) {
        if (held) this.letGo(id);
        this.take(hitArea, id);
      }
      this.interactiveRegion.setCursorState('pointer');
      return;
    }
    if (held) this.letGo(id);
    this.interactiveRegion.setCursorState(null);
    // A finger that is still down may come back to a button.
    if (this.isTouch) return;
    this.presses.delete(id);
    this.updateListeners();
  };

  private readonly end = (x: number, y: number, id: number): void => {
    const held = this.busyHitAreasByPointerId[id];
    const button = held?.button;
    this.presses.delete(id);
    if (button) {
      this.busyHitAreasByPointerId[id] = undefined;
      // A button that has gone while it was held, alone or with its screen, is let go.
      if (this.state && this.hitAreas.includes(held) && this.hitTest(x, y)) {
        if (!this.isTouch) this.signals.end.halt();
        button.onPress?.();
        const now = time.now();
        if (maySelect(button, now)) button.onSelect?.();
        button.lastClick = now;
      } else {
        button.onOut?.();
      }
      this.interactiveRegion.setCursorState(null);
    }
    this.updateListeners();
  };

  /** A tap is told before the finger is up: what lies below must not take it for its own. */
  private readonly keep = (_x: number, _y: number, id: number): void => {
    if (this.busyHitAreasByPointerId[id]) this.interactiveRegion.onPointerClipSpaceSelectSignal.halt();
  };

  private take(hitArea: HitArea, id: number): void {
    hitArea.fingerId = id;
    this.busyHitAreasByPointerId[id] = hitArea;
    this.interactiveRegion.setCursorState('pointer');
    hitArea.button?.onOver?.();
  }

  private letGo(id: number): void {
    const held = this.busyHitAreasByPointerId[id];
    this.busyHitAreasByPointerId[id] = undefined;
    held?.button?.onOut?.();
  }

  private updateListeners(): void {
    const busy = this.presses.size > 0;
    if (busy === this.busy) return;
    this.busy = busy;
    if (busy) {
      this.signals.monitor.add(this.monitor, null, DEFAULT_PRIORITY + 1);
      this.signals.end.add(this.end, null, DEFAULT_PRIORITY + 2);
      if (this.isTouch)
        this.interactiveRegion.onPointerClipSpaceSelectSignal.add(this.keep, null, DEFAULT_PRIORITY + 2);
    } else {
      this.signals.monitor.remove(this.monitor, null);
      this.signals.end.remove(this.end, null);
      if (this.isTouch) this.interactiveRegion.onPointerClipSpaceSelectSignal.remove(this.keep, null);
    }
  }
}

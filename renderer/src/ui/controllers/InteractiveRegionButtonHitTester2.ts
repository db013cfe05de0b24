import { time } from '@talvino/time';
import type { Camera } from 'three';
import type { InteractiveRenderRegion } from '../../region/InteractiveRenderRegion';
import { HitTest } from '../../render/HitTest';
import { buttonEnableDisableMixin, type HitArea, maySelect } from './button-protocol';
import { chooseHit, DEFAULT_PRIORITY, type Mode, modes, POINTER_SLOTS, pointerSignals } from './hit-testing';

/** Lets each pointer hold one button at a time. */
export class InteractiveRegionButtonHitTester2 {
  static readonly modes = modes;
  static mode: Mode = modes.MOUSE;
  /** While true, no button of this class can be pressed. */
  static supressed = false;

  readonly busyHitAreasByPointerId: HitArea[][] = Array.from({ length: POINTER_SLOTS }, () => []);
  busyHitAreasCount = 0;
  busy = false;
  state = false;
  private readonly isTouch = InteractiveRegionButtonHitTester2.mode === modes.TOUCH;
  private readonly signals: ReturnType<typeof pointerSignals>;
  /** Taken away while a pointer held them: they cannot be chosen any more, and stay away when the hold ends. */
  private readonly removedWhileHeld = new Set<HitArea>();
  /** Fingers that have slid off a button: they may slide onto another, but one that drags the car may not. */
  private readonly slidOff = new Set<number>();

  /** The list of hit areas is kept as it is: its owner may go on changing it. */
  constructor(
    readonly interactiveRegion: InteractiveRenderRegion,
    readonly camera: Camera,
    readonly hitAreas: HitArea[] = [],
    readonly priority = DEFAULT_PRIORITY,
  ) {
    if (!camera) throw new Error('You need to provide a camera');
    if (!interactiveRegion)
      throw new Error('You need to provide an interactiveRegion (InteractiveRenderRegion)');
    InteractiveRegionButtonHitTester2.supressed = false;
    this.signals = pointerSignals(interactiveRegion, this.isTouch);
    for (const { button } of hitAreas) buttonEnableDisableMixin(button!, this);
    if (!this.isTouch) {
      interactiveRegion.onPointerClipSpaceDownSignal.add(
        (_x, _y, id) => this.busyHitAreasByPointerId[id]![0]?.button?.onDown?.(),
        null,
        priority,
      );
    }
  }

  setState(state: boolean): void {
    if (state === this.state) return;
    this.state = state;
    if (state) {
      this.signals.start.add(this.start, null, this.priority);
      return;
    }
    this.signals.start.remove(this.start, null);
    this.cancelAnyActiveTouches();
    if (this.isTouch) this.signals.monitor.remove(this.slideOn, null);
  }

  add(hitArea: HitArea): boolean {
    if (this.isHeld(hitArea)) {
      this.removedWhileHeld.delete(hitArea);
      return false;
    }
    if (this.hitAreas.includes(hitArea)) return false;
    buttonEnableDisableMixin(hitArea.button!, this);
    this.hitAreas.push(hitArea);
    return true;
  }

  remove(hitArea: HitArea): boolean {
    if (this.isHeld(hitArea)) this.removedWhileHeld.add(hitArea);
    const at = this.hitAreas.indexOf(hitArea);
    if (at !== -1) this.hitAreas.splice(at, 1);
    return at !== -1;
  }

  /** With a pointer, only what that pointer holds is looked at. */
  hitTest(x: number, y: number, pointerId?: number): HitArea | undefined {
    if (InteractiveRegionButtonHitTester2.supressed) return undefined;
    const candidates = pointerId === undefined ? this.hitAreas : this.busyHitAreasByPointerId[pointerId]!;
    return chooseHit(HitTest(x, y, this.camera, candidates), x, y, this.camera);
  }

  cancelAnyActiveTouches(): void {
    this.busyHitAreasByPointerId.forEach((held, id) => {
      if (held.length) this.finish(id, undefined);
    });
  }

  private isHeld(hitArea: HitArea): boolean {
    return this.busyHitAreasCount > 0 && this.busyHitAreasByPointerId.some((held) => held.includes(hitArea));
  }

  /** Whether a pointer is still on what it holds, and may choose it. */
  private isOn(x: number, y: number, id: number): boolean {
    const [hitArea] = this.busyHitAreasByPointerId[id]!;
    return !this.removedWhileHeld.has(hitArea!) && this.hitTest(x, y, id) !== undefined;
  }

  private readonly start = (x: number, y: number, id: number): void => {
    this.slidOff.delete(id);
    if (this.take(x, y, id)) this.signals.start.halt();
  };

  private readonly slideOn = (x: number, y: number, id: number): void => {
    if (this.slidOff.has(id) && this.take(x, y, id)) this.signals.monitor.halt();
  };

  private take(x: number, y: number, id: number): boolean {
    const held = this.busyHitAreasByPointerId[id]!;
    if (held.length) return false;
    const hitArea = this.hitTest(x, y);
    if (!hitArea) return false;
    this.hitAreas.splice(this.hitAreas.indexOf(hitArea), 1);
    held.push(hitArea);
    hitArea.fingerId = id;
    this.busyHitAreasCount++;
    this.updateListeners();
    this.interactiveRegion.setCursorState('pointer');
    hitArea.button?.onOver?.();
    return true;
  }

  private readonly monitor = (x: number, y: number, id: number): void => {
    const [hitArea] = this.busyHitAreasByPointerId[id]!;
    if (!hitArea) return;
    if (this.isOn(x, y, id)) {
      this.signals.monitor.halt();
      hitArea.button?.onOver?.();
      this.interactiveRegion.setCursorState('pointer');
      return;
    }
    hitArea.button?.onOut?.();
    this.interactiveRegion.setCursorState(null);
    if (hitArea.button?.sticky) return;
    this.release(id);
    // A finger that is still down may slide onto another button; a mouse that moves does so anyway.
    if (!this.isTouch || !this.state) return;
    this.slidOff.add(id);
    this.signals.monitor.add(this.slideOn, null, this.priority);
  };

  private readonly end = (x: number, y: number, id: number): void => {
    if (!this.busyHitAreasByPointerId[id]!.length) return;
    const isOver = this.isOn(x, y, id);
    if (isOver && !this.isTouch) this.signals.end.halt();
    this.finish(id, isOver);
  };

  /** A tap is told before the finger is up: what lies below must not take it for its own. */
  private readonly keep = (_x: number, _y: number, id: number): void => {
    if (this.busyHitAreasByPointerId[id]!.length)
      this.interactiveRegion.onPointerClipSpaceSelectSignal.halt();
  };

  /** The hold is over before the button hears of it: it may take itself away, or switch the tester off. */
  private finish(id: number, isOver?: boolean): void {
    const { button } = this.busyHitAreasByPointerId[id]![0]!;
    this.release(id);
    this.interactiveRegion.setCursorState(null);
    if (isOver && button) {
      button.onPress?.();
      const now = time.now();
      const selects = button.onSelect !== undefined && maySelect(button, now);
      if (selects) button.onSelect!();
      if (selects || !button.rateLimit) button.lastClick = now;
    } else {
      button?.onOut?.();
    }
  }

  private release(id: number): void {
    const hitArea = this.busyHitAreasByPointerId[id]!.pop();
    if (!hitArea) return;
    if (!this.removedWhileHeld.delete(hitArea) && !this.hitAreas.includes(hitArea))
      this.hitAreas.push(hitArea);
    this.busyHitAreasCount--;
    this.updateListeners();
  }

  private updateListeners(): void {
    const busy = this.busyHitAreasCount > 0;
    if (busy === this.busy) return;
    this.busy = busy;
    if (busy) {
      this.signals.monitor.add(this.monitor, null, this.priority + 1);
      this.signals.end.add(this.end, null, this.priority + 2);
      if (this.isTouch)
        this.interactiveRegion.onPointerClipSpaceSelectSignal.add(this.keep, null, this.priority + 2);
    } else {
      this.signals.monitor.remove(this.monitor, null);
      this.signals.end.remove(this.end, null);
      if (this.isTouch) this.interactiveRegion.onPointerClipSpaceSelectSignal.remove(this.keep, null);
    }
  }
}

/*
 * Turns pointer and wheel signals into two outgoing ones: pans in pixels, and zoom factors with a
 * centre. setState connects the handlers; a press then stores the pointer's place, and later drags
 * are measured against the place stored before them. One active pointer pans, two also zoom if
 * pinching is on, and the wheel zooms about the last place remembered for it.
 */
import { Signal } from '@talvino/signal';

type PointerSignal = Signal<[x: number, y: number, id: number]>;

/** A part of the screen that tells what pointers do in it. */
export interface PointerRegion {
  onPointerDownSignal: PointerSignal;
  onPointerMoveSignal: PointerSignal;
  onPointerDragSignal: PointerSignal;
  onPointerUpSignal: PointerSignal;
  mouse: { onOutSignal: Signal };
}

/** Steps of a wheel; dy is positive away from the user. */
export interface WheelSource {
  onWheelSignal: Signal<[dx: number, dy: number, event: WheelEvent]>;
}

export interface GestureOptions {
  pointers: PointerRegion;
  mouseWheel?: WheelSource;
}

interface Point {
  x: number;
  y: number;
}

const WHEEL_RANGE = 3000;
const WHEEL_STEP = 0.2;
const MAX_POINTERS = 2;

const distance = (a: Point, b: Point) => Math.hypot(a.x - b.x, a.y - b.y);

/** Makes pan and zoom gestures of what one or two pointers and the wheel do. */
export class CameraRegionController {
  readonly panSignal = new Signal<[dx: number, dy: number]>();
  /** A factor below 1 comes closer. */
  readonly zoomSignal = new Signal<[x: number, y: number, factor: number, fromWheel: boolean]>();
  private isOn = false;
  private panning = false;
  private pinchEnabled = true;
  private wheelEnabled = true;
  /**
   * Wheel zooms are centred here, since the wheel handler gets no place of its own. Moves keep it
   * up to date, and so does pointer 0 while fewer than two pointers are down.
   */
  private readonly last: Point = { x: 0, y: 0 };
  private active: number[] = [];
  /**
   * Indexed by pointer id. An entry outlives its press and is written over in place by the next
   * one with that id.
   */
  private readonly positions: Point[] = [];

  constructor(private readonly options: GestureOptions) {}

  isPanning(): boolean {
    return this.panning;
  }

  setPinchEnabled(isEnabled: boolean): void {
    this.pinchEnabled = isEnabled;
  }

  isPinchEnabled(): boolean {
    return this.pinchEnabled;
  }

  setWheelEnabled(isEnabled: boolean): void {
    this.wheelEnabled = isEnabled;
  }

  isWheelEnabled(): boolean {
    return this.wheelEnabled;
  }

  setState(isOn: boolean): void {
    if (isOn === this.isOn) return;
    this.isOn = isOn;
    const { pointers, mouseWheel } = this.options;
    const change = isOn ? 'add' : 'remove';
    // The handlers are arrow properties, so remove gets the very function that add was given.
    pointers.onPointerDownSignal[change](this.onPointerDown);
    pointers.onPointerMoveSignal[change](this.onPointerMove);
    pointers.onPointerDragSignal[change](this.onPointerDrag);
    pointers.onPointerUpSignal[change](this.onPointerUp);
    pointers.mouse.onOutSignal[change](this.onMouseOut);
    mouseWheel?.onWheelSignal[change](this.onWheel);
    if (isOn) return;
    this.panning = false;
    // No release is heard once the signals are disconnected, so a pointer still held would
    // otherwise count as active after the next start.
    this.active = [];
  }

  readonly onPointerDown = (x: number, y: number, id: number): void => {
    if (this.active.includes(id)) return;
    if (id === 0 && this.active.length < MAX_POINTERS) this.remember(this.last, x, y);
    if (this.active.length >= MAX_POINTERS) return;
    this.store(id, x, y);
    this.panning = true;
    this.active.push(id);
  };

  private readonly onPointerMove = (x: number, y: number): void => this.remember(this.last, x, y);

  private readonly onPointerDrag = (x: number, y: number, id: number): void => {
    if (id === 0 && this.active.length < MAX_POINTERS) this.remember(this.last, x, y);
    if (!this.active.includes(id)) return;
    // This is the stored object itself, so it may be overwritten only at the end, when pan and
    // zoom have used the old place.
    const before = this.positions[id]!;
    // With pinching off there is no partner, and two active pointers each pan by their full
    // movement.
    const partnerId = this.pinchEnabled ? this.active.find((other) => other !== id) : undefined;
    const partner = partnerId === undefined ? undefined : this.positions[partnerId];
    if (partner) {
      // Moving one of two fingers moves the middle between them half as far.
      this.panSignal.dispatch((before.x - x) / 2, (before.y - y) / 2);
      // Old distance over new: fingers going from 40 to 60 pixels apart give 0.67, which comes
      // closer.
      const factor = distance(before, partner) / Math.hypot(x - partner.x, y - partner.y);
      // Fingers on one spot give 0, Infinity or NaN, which would spoil any value that a listener
      // multiplies by it.
      if (Number.isFinite(factor) && factor > 0)
        this.zoomSignal.dispatch((before.x + partner.x) / 2, (before.y + partner.y) / 2, factor, false);
    } else {
      this.panSignal.dispatch(before.x - x, before.y - y);
    }
    this.remember(before, x, y);
  };

  private readonly onPointerUp = (x: number, y: number, id: number): void => {
    this.store(id, x, y);
    this.active = this.active.filter((other) => other !== id);
    this.panning = false;
  };

  private readonly onMouseOut = (): void => {
    this.panning = false;
  };

  private readonly onWheel = (_dx: number, dy: number): void => {
    if (!this.wheelEnabled) return;
    // A dy of -300 gives 0.9 and one of 300 gives 1.1. From 600 on in either direction the factor
    // stays at 0.8 or 1.2, so one event cannot leap.
    const factor = Math.min(1 + WHEEL_STEP, Math.max(1 - WHEEL_STEP, (WHEEL_RANGE + dy) / WHEEL_RANGE));
    this.zoomSignal.dispatch(this.last.x, this.last.y, factor, true);
  };

  private store(id: number, x: number, y: number): void {
    this.positions[id] ??= { x, y };
    this.remember(this.positions[id], x, y);
  }

  private remember(point: Point, x: number, y: number): void {
    point.x = x;
    point.y = y;
  }
}

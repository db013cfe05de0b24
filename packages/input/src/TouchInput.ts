/*
 * Turns touch events into start, move, tap and end signals, with a small slot number in place of
 * the platform's identifier. `slots` and `records` share one index: the first tells who holds a
 * slot, the second where that finger came down and was last. A start claims its slots, moves
 * update the record, and an end reports from the record before the slot is given back.
 */
import { Signal } from '@talvino/signal';
import { type InputTarget, isWholePage, MOVE_TOLERANCE_SQUARED } from './target';

const SLOT_COUNT = 100;
const FREE = -1;
/** Far from every screen. */
const OUTSIDE = -100_000;

interface TouchRecord {
  downX: number;
  downY: number;
  x: number;
  y: number;
}

type TouchEventArguments = [x: number, y: number, slot: number];

/** Follows several fingers. A finger is known by its slot: the lowest one free when it came down. */
export class TouchInput {
  readonly onTouchStartSignal = new Signal<TouchEventArguments>();
  readonly onTouchMoveSignal = new Signal<TouchEventArguments>();
  readonly onTouchEndSignal = new Signal<TouchEventArguments>();
  readonly onTouchTapSignal = new Signal<TouchEventArguments>();

  /** The platform's identifier of the touch that holds each slot. */
  private readonly slots: number[] = new Array(SLOT_COUNT).fill(FREE);
  private readonly records: (TouchRecord | undefined)[] = new Array(SLOT_COUNT).fill(undefined);

  constructor(private readonly target: InputTarget) {
    const listen = (type: string, handle: (touches: TouchList) => void) =>
      target.addEventListener(
        type,
        (event) => {
          // `passive: false` is what lets this call take effect; it holds back the browser's own
          // answer to the touch, such as scrolling.
          if (event.cancelable) event.preventDefault();
          handle((event as TouchEvent).changedTouches);
        },
        { passive: false },
      );
    listen('touchstart', (touches) => this.handleStart(touches));
    listen('touchmove', (touches) => this.forEachPlaced(touches, (x, y, id) => this.move(x, y, id)));
    // The event's coordinates go unused: `end` reports those that the start or the last move left
    // in the record.
    listen('touchend', (touches) => this.forEachPlaced(touches, (x, y, id) => this.end(id, true), true));
    // The platform took the finger away: it is up, but it chose nothing.
    listen('touchcancel', (touches) => this.forEachPlaced(touches, (x, y, id) => this.end(id, false), true));
  }

  /**
   * `begin` finds the slot by its identifier, so the claim has to come first.
   */
  testStart(x: number, y: number, identifier: number): void {
    this.claimSlot(identifier);
    this.begin(x, y, identifier);
  }

  testMove(x: number, y: number, identifier: number): void {
    this.move(x, y, identifier);
  }

  testEnd(_x: number, _y: number, identifier: number): void {
    this.end(identifier, true);
    this.freeSlot(identifier);
  }

  private handleStart(touches: TouchList): void {
    // Every slot is claimed before the first start signal of the event goes out. The last touch
    // gets the lowest slot: for identifiers 7 and 8 with all slots free, 8 takes 0 and 7 takes 1.
    for (let i = touches.length - 1; i >= 0; i--) this.claimSlot(touches[i]!.identifier);
    this.forEachPlaced(touches, (x, y, id) => this.begin(x, y, id));
  }

  /** From the last changed touch to the first, the order in which they also took their slots. */
  private forEachPlaced(
    touches: TouchList,
    handle: (x: number, y: number, identifier: number) => void,
    thenFree = false,
  ): void {
    const corner = isWholePage(this.target) ? undefined : (this.target as HTMLElement);
    const left = corner?.offsetLeft ?? 0;
    const top = corner?.offsetTop ?? 0;
    for (let i = touches.length - 1; i >= 0; i--) {
      const touch = touches[i]!;
      handle(touch.clientX - left, touch.clientY - top, touch.identifier);
    }
    // Slots are freed only after all handlers have run, because `end` still looks them up by
    // identifier.
    if (thenFree) for (let i = 0; i < touches.length; i++) this.freeSlot(touches[i]!.identifier);
  }

  private claimSlot(identifier: number): void {
    // An identifier that has a slot keeps it. When all 100 are taken the touch gets none, and
    // `begin`, `move` and `end` then ignore it.
    if (this.slots.includes(identifier)) return;
    const free = this.slots.indexOf(FREE);
    if (free !== -1) this.slots[free] = identifier;
  }

  private freeSlot(identifier: number): void {
    const slot = this.slots.indexOf(identifier);
    if (slot !== -1) this.slots[slot] = FREE;
  }

  private begin(x: number, y: number, identifier: number): void {
    const slot = this.slots.indexOf(identifier);
    if (slot === -1) return;
    this.records[slot] = { downX: x, downY: y, x, y };
    this.onTouchStartSignal.dispatch(x, y, slot);
  }

  private move(x: number, y: number, identifier: number): void {
    const slot = this.slots.indexOf(identifier);
    // An unknown identifier gives slot -1, where the array holds nothing, so the check below
    // covers that case too.
    const record = this.records[slot];
    if (!record) return;
    record.x = x;
    record.y = y;
    this.onTouchMoveSignal.dispatch(x, y, slot);
  }

  private end(identifier: number, mayTap: boolean): void {
    const slot = this.slots.indexOf(identifier);
    const record = this.records[slot];
    if (!record) return;
    // Cleared before the signals go out, so a second end for the same finger reports nothing.
    this.records[slot] = undefined;
    const { x, y, downX, downY } = record;
    if (!mayTap) {
      // Buttons choose where a finger goes up: there is none out there.
      this.onTouchEndSignal.dispatch(OUTSIDE, OUTSIDE, slot);
      return;
    }
    const strayed = (x - downX) ** 2 + (y - downY) ** 2 > MOVE_TOLERANCE_SQUARED;
    if (!strayed) this.onTouchTapSignal.dispatch(x, y, slot);
    this.onTouchEndSignal.dispatch(x, y, slot);
  }
}

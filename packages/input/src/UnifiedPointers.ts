/*
 * Merges touch and mouse signals into one set in which a number names the pointer: a finger's
 * slot, or 10 for the mouse. Downs, ups, drags and hovers are passed on, and moves also store the
 * position. Taps and clicks meet in `select`, which drops a repeat on the same whole pixel within
 * 60 milliseconds.
 */
import { Signal } from '@talvino/signal';
import { time } from '@talvino/time';
import { MouseInput } from './MouseInput';
import { TouchInput } from './TouchInput';
import type { InputTarget } from './target';

const MOUSE_ID = 10;
/** A tap is often followed by a click that the platform makes of it: the second one is no choice. */
const ECHO_MILLISECONDS = 60;
const REMEMBERED_SELECTS = 10;

/** Shared by all instances, since one tap may reach several. */
const lastSelects = Array.from({ length: REMEMBERED_SELECTS }, () => ({
  x: -1,
  y: -1,
  at: Number.NEGATIVE_INFINITY,
}));
/**
 * The oldest entry, which the next select overwrites; the index runs from 0 to 9 and starts over.
 */
let nextSelect = 0;

/**
 * Echoes are recorded too, so each one renews the wait: selects on one pixel at 0, 50 and 100 ms
 * give a single choice. Fractions are cut off, so 40.2 and 40.7 count as the same column.
 */
function isEcho(x: number, y: number): boolean {
  const column = Math.trunc(x);
  const row = Math.trunc(y);
  const now = time.now();
  // The search has to precede the write below, or every select would find itself.
  const echo = lastSelects.some(
    (select) => select.x === column && select.y === row && now - select.at < ECHO_MILLISECONDS,
  );
  const entry = lastSelects[nextSelect]!;
  nextSelect = (nextSelect + 1) % REMEMBERED_SELECTS;
  entry.x = column;
  entry.y = row;
  entry.at = now;
  return echo;
}

type PointerArguments = [x: number, y: number, id: number];

/** Fingers and mouse as one set of pointers. */
export class UnifiedPointers {
  readonly onPointerDownSignal = new Signal<PointerArguments>();
  readonly onPointerUpSignal = new Signal<PointerArguments>();
  readonly onPointerDragSignal = new Signal<PointerArguments>();
  readonly onPointerMoveSignal = new Signal<PointerArguments>();
  readonly onPointerHoverSignal = new Signal<PointerArguments>();
  readonly onPointerSelectSignal = new Signal<PointerArguments>();

  readonly mouseID = MOUSE_ID;
  readonly positionsById = Array.from({ length: MOUSE_ID + 1 }, () => ({ x: 0, y: 0 }));
  readonly touch: TouchInput;
  readonly mouse: MouseInput;

  constructor(target: InputTarget, upTarget: InputTarget = target) {
    this.touch = new TouchInput(target);
    // `true` makes mouse positions count from the target's corner as touches do, so `isEcho` can
    // compare the two.
    this.mouse = new MouseInput(target, true, upTarget);

    this.touch.onTouchStartSignal.add((x, y, id) => this.onPointerDownSignal.dispatch(x, y, id));
    this.touch.onTouchEndSignal.add((x, y, id) => this.onPointerUpSignal.dispatch(x, y, id));
    this.touch.onTouchMoveSignal.add((x, y, id) => {
      this.remember(x, y, id);
      this.onPointerDragSignal.dispatch(x, y, id);
    });
    this.touch.onTouchTapSignal.add((x, y, id) => this.select(x, y, id));

    this.mouse.onDownSignal.add((x, y) => this.onPointerDownSignal.dispatch(x, y, MOUSE_ID));
    this.mouse.onUpSignal.add((x, y) => this.onPointerUpSignal.dispatch(x, y, MOUSE_ID));
    this.mouse.onMoveSignal.add((x, y) => {
      // Stored before the dispatch, so listeners that read `positionsById` find the new place.
      // `MouseInput` sends its move first, so drag and hover listeners find it too.
      this.remember(x, y, MOUSE_ID);
      this.onPointerMoveSignal.dispatch(x, y, MOUSE_ID);
    });
    this.mouse.onDragSignal.add((x, y) => this.onPointerDragSignal.dispatch(x, y, MOUSE_ID));
    this.mouse.onHoverSignal.add((x, y) => this.onPointerHoverSignal.dispatch(x, y, MOUSE_ID));
    this.mouse.onClickSignal.add((x, y) => this.select(x, y, MOUSE_ID));
  }

  private remember(x: number, y: number, id: number): void {
    const position = this.positionsById[id];
    // Only numbers 0 to 10 have an entry; a move with another one is still reported.
    if (!position) return;
    position.x = x;
    position.y = y;
  }

  private select(x: number, y: number, id: number): void {
    if (!isEcho(x, y)) this.onPointerSelectSignal.dispatch(x, y, id);
  }
}

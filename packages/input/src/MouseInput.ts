/*
 * Turns the mouse events of one target into signals. A move stores the position and reports it as
 * a move, then as a drag or hover depending on `isDown`; from the second move on, the step since
 * the previous one follows in the same order. Press, release and click take no coordinates from
 * their events, so a move has to come first to place them.
 */
import { Signal } from '@talvino/signal';
import { type InputTarget, isWholePage, MOVE_TOLERANCE_SQUARED } from './target';

type Position = [x: number, y: number];
type Move = [dx: number, dy: number];

/** Follows one mouse. A press and a release count at the position of the last move. */
export class MouseInput {
  readonly onMoveSignal = new Signal<Position>();
  readonly onDragSignal = new Signal<Position>();
  readonly onHoverSignal = new Signal<Position>();
  readonly onMoveRelativeSignal = new Signal<Move>();
  readonly onDragRelativeSignal = new Signal<Move>();
  readonly onHoverRelativeSignal = new Signal<Move>();
  readonly onDownSignal = new Signal<Position>();
  readonly onUpSignal = new Signal<Position>();
  readonly onClickSignal = new Signal<Position>();
  readonly onOutSignal = new Signal();

  x = 0;
  y = 0;
  relX = 0;
  relY = 0;
  downX = 0;
  downY = 0;
  isDown = false;
  private previousX = 0;
  private previousY = 0;
  private hasMoved = false;

  /** `relative`: positions count from the target's corner instead of the window's. */
  constructor(
    private readonly target: InputTarget,
    private readonly relative = true,
    upTarget: InputTarget = target,
  ) {
    target.addEventListener('mousemove', (event) => this.handleMove(event as MouseEvent));
    target.addEventListener('mousedown', () => this.press());
    target.addEventListener('mouseout', () => this.leave());
    upTarget.addEventListener('mouseup', () => this.release());
  }

  /**
   * Measures the straight line from the press to the present position, so a pointer that strays
   * and comes back counts as not moved.
   */
  testMovedSinceDown(): boolean {
    return (this.x - this.downX) ** 2 + (this.y - this.downY) ** 2 > MOVE_TOLERANCE_SQUARED;
  }

  testDown(_x: number, _y: number): void {
    this.press();
  }

  testMove(x: number, y: number): void {
    this.move(x, y);
  }

  testUp(_x: number, _y: number): void {
    this.release();
  }

  private handleMove(event: MouseEvent): void {
    // Client coordinates already count from the window, so only an element's corner is subtracted.
    // With the corner at 20, 10, client 54, 50 becomes 34, 40.
    if (!this.relative || isWholePage(this.target)) {
      this.move(event.clientX, event.clientY);
      return;
    }
    const box = (this.target as Element).getBoundingClientRect();
    this.move(event.clientX - box.left, event.clientY - box.top);
  }

  private move(x: number, y: number): void {
    this.x = x;
    this.y = y;
    this.onMoveSignal.dispatch(x, y);
    (this.isDown ? this.onDragSignal : this.onHoverSignal).dispatch(x, y);
    // The first move has no predecessor; without this test it would report a jump from 0, 0.
    if (this.hasMoved) {
      this.relX = x - this.previousX;
      this.relY = y - this.previousY;
      this.onMoveRelativeSignal.dispatch(this.relX, this.relY);
      (this.isDown ? this.onDragRelativeSignal : this.onHoverRelativeSignal).dispatch(this.relX, this.relY);
    }
    this.hasMoved = true;
    this.previousX = x;
    this.previousY = y;
  }

  private press(): void {
    this.isDown = true;
    this.downX = this.x;
    this.downY = this.y;
    this.onDownSignal.dispatch(this.x, this.y);
  }

  private release(): void {
    // The click goes out before the up signal, while `isDown` is still true.
    if (!this.testMovedSinceDown()) this.onClickSignal.dispatch(this.x, this.y);
    this.isDown = false;
    this.onUpSignal.dispatch(this.x, this.y);
  }

  /**
   * Ends a drag without an up or a click; later moves count as hovering until the next press.
   */
  private leave(): void {
    this.isDown = false;
    this.onOutSignal.dispatch();
  }
}

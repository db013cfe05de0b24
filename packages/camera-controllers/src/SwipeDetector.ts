/*
 * Follows one press at a time and reports it once it has gone far enough. While idle it listens
 * for presses only; a press swaps that listener for drag and release, and endDrag swaps them back.
 * No swipe can count before setSize has run, as the distance is infinite until then.
 */
import type { PointerRegion } from './CameraRegionController';

export interface SwipeOptions {
  pointers: Pick<PointerRegion, 'onPointerDownSignal' | 'onPointerDragSignal' | 'onPointerUpSignal'>;
  onSwipe(x: number, y: number, id: number): void;
  /** Share of width and height together that a swipe covers. */
  threshold?: number;
}

/** Tells once of each pointer that is drawn far enough, in any direction. */
export class SwipeDetector {
  private distance = Number.POSITIVE_INFINITY;
  private isActive = false;
  private drag?: { x: number; y: number; id: number };

  constructor(private readonly options: SwipeOptions) {}

  setSize(width: number, height: number): void {
    // Sides of 600 and 300 with the default share give 90 pixels; the horizontal and vertical ways
    // added up must exceed that.
    this.distance = (width + height) * (this.options.threshold ?? 0.1);
  }

  setActive(isActive: boolean): void {
    if (isActive === this.isActive) return;
    this.isActive = isActive;
    if (isActive) {
      this.options.pointers.onPointerDownSignal.add(this.onDown);
      return;
    }
    // endDrag starts listening for presses again, so it has to run before the removal below.
    if (this.drag) this.endDrag();
    this.options.pointers.onPointerDownSignal.remove(this.onDown);
  }

  private readonly onDown = (x: number, y: number, id: number): void => {
    const { pointers } = this.options;
    this.drag = { x, y, id };
    pointers.onPointerDownSignal.remove(this.onDown);
    pointers.onPointerDragSignal.add(this.onDrag);
    pointers.onPointerUpSignal.add(this.onUp);
  };

  private readonly onDrag = (x: number, y: number, id: number): void => {
    const { drag } = this;
    if (!drag || id !== drag.id) return;
    if (Math.abs(x - drag.x) + Math.abs(y - drag.y) <= this.distance) return;
    // Ending first lets the callback switch the detector off, and keeps this press from reporting
    // twice.
    this.endDrag();
    this.options.onSwipe(x, y, id);
  };

  private readonly onUp = (_x: number, _y: number, id: number): void => {
    if (id === this.drag?.id) this.endDrag();
  };

  private endDrag(): void {
    const { pointers } = this.options;
    this.drag = undefined;
    pointers.onPointerDragSignal.remove(this.onDrag);
    pointers.onPointerUpSignal.remove(this.onUp);
    pointers.onPointerDownSignal.add(this.onDown);
  }
}

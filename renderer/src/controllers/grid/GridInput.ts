import { time } from '@talvino/time';
import type { CellRecord } from '../../grid/types';
import type { ViewsAndUI } from '../ViewsAndUI';
import type { AppGridView } from './createGridView';
import type { GridMarks } from './GridMarks';
import type { GridScroll } from './GridScroll';

/** After the regions, whose buttons may lie over a list. */
const PRIORITY = 1;
/** A wheel that has been still for so long has stopped, in milliseconds. */
const WHEEL_REST = 200;
const NO_POINTER = -1;

interface GridInputOptions {
  view: AppGridView;
  scroll: GridScroll;
  marks: GridMarks;
  onSelect(cell: CellRecord): void;
  /** The user reaches for a list that is not ready yet. */
  onEarlyTouch(): void;
}

/** Fingers, mouse and wheel: they move the list and choose from it. */
export class GridInput {
  private isOn = false;
  /** The pointer that moves the list, or chooses from it; others are ignored until it is up. */
  private pointer = NO_POINTER;
  /** The touch under way has stopped a running list: it chooses nothing. */
  private hasStoppedList = false;
  private wheelCursor = 0;
  private wheelTimer?: number;

  constructor(
    private readonly controller: ViewsAndUI,
    private readonly options: GridInputOptions,
  ) {
    const { pointers, mouseWheel } = controller;
    pointers.onPointerMoveSignal.add(this.onMove, this, PRIORITY);
    pointers.onPointerDownSignal.add(this.onDown, this, PRIORITY);
    pointers.onPointerDragSignal.add(this.onDrag, this, PRIORITY);
    pointers.onPointerUpSignal.add(this.onUp, this, PRIORITY);
    pointers.onPointerSelectSignal.add(this.onTap, this, PRIORITY);
    mouseWheel.onWheelSignal.add(this.onWheel, this, PRIORITY);
  }

  isInteractive(): boolean {
    return this.isOn;
  }

  setInteractive(isOn: boolean): void {
    if (isOn === this.isOn) return;
    this.isOn = isOn;
    if (isOn) return;
    this.pointer = NO_POINTER;
    this.options.scroll.end();
  }

  private onMove(x: number, y: number): void {
    if (!this.isOn) return;
    const { view, marks } = this.options;
    if (!this.controller.renderRegionRight.contains(x, y)) {
      marks.preview(-1);
      return;
    }
    const hit = view.getCellUnderPosition(x, y);
    if (hit?.cell.object3D.visible) marks.preview(hit.index);
  }

  private onDown(x: number, y: number, id: number): void {
    if (this.pointer !== NO_POINTER || !this.controller.renderRegionRight.contains(x, y)) return;
    if (!this.isOn) this.options.onEarlyTouch();
    if (!this.isOn) return;
    this.pointer = id;
    this.hasStoppedList = this.options.scroll.start(this.along(x, y));
  }

  private onDrag(x: number, y: number, id: number): void {
    if (this.isOn && id === this.pointer) this.options.scroll.move(this.along(x, y));
  }

  private onUp(_x: number, _y: number, id: number): void {
    if (id !== this.pointer) return;
    this.pointer = NO_POINTER;
    this.options.scroll.end();
  }

  private onTap(x: number, y: number, id: number): void {
    if (id !== this.pointer || this.hasStoppedList || !this.controller.renderRegionRight.contains(x, y))
      return;
    const { view, marks, onSelect } = this.options;
    const hit = view.getCellUnderPosition(x, y);
    if (!hit?.cell.object3D.visible) return;
    const { cell, index } = hit;
    const choose = () => {
      // While the frame was on its way the list may have gone, or the cell to another item.
      if (this.isOn && cell.index === index) onSelect(cell);
    };
    if (cell.selectable) marks.highlight(index, choose);
    else choose();
  }

  private onWheel(dx: number, dy: number, event: WheelEvent): void {
    if (!this.isOn) this.options.onEarlyTouch();
    if (!this.isOn || this.pointer !== NO_POINTER) return;
    const { scroll } = this.options;
    // Most mice have one wheel only, which must do for lists of either direction.
    const delta = scroll.isHorizontal() ? dx || dy : dy;
    if (scroll.isDragging) {
      this.wheelCursor += delta;
      scroll.move(this.wheelCursor);
    } else {
      this.wheelCursor = 0;
      scroll.start(0);
    }
    if (this.wheelTimer !== undefined) time.clearTimeout(this.wheelTimer);
    this.wheelTimer = time.setTimeout(() => {
      this.wheelTimer = undefined;
      if (this.pointer === NO_POINTER) scroll.endWithoutMomentum();
    }, WHEEL_REST);
    if (scroll.isBetweenEnds()) event.preventDefault();
  }

  private along(x: number, y: number): number {
    return this.options.scroll.isHorizontal() ? x : y;
  }
}

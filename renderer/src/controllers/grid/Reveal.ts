import { time } from '@talvino/time';
import type { CellRecord } from '../../grid/types';
import type { AppGridView } from './createGridView';

/** The list counts as shown when no cell has made progress for so long, in milliseconds. */
const PATIENCE = 10_000;

/** Waits until every cell on screen has uncovered what it shows. */
export class Reveal {
  private readonly waiting: Set<CellRecord>;
  private lastProgress = time.now();

  constructor(
    private readonly view: AppGridView,
    private done?: () => void,
  ) {
    this.waiting = new Set(view.getVisibleCells());
    for (const cell of this.waiting) {
      cell.onShowCallback = () => {
        this.waiting.delete(cell);
        this.lastProgress = time.now();
      };
    }
  }

  /** Cells do nothing while something lies over the grid: that time does not count as theirs. */
  onEnterFrame(isBlocked: boolean): void {
    if (isBlocked) this.lastProgress = time.now();
    this.forgetHidden();
    if (!this.waiting.size || time.now() - this.lastProgress > PATIENCE) this.finish();
  }

  finish(): void {
    const { done } = this;
    this.done = undefined;
    done?.();
  }

  /** Only cells on screen go on: after a change of the layout others may have taken their places. */
  private forgetHidden(): void {
    const visible = this.view.getVisibleCells();
    for (const cell of this.waiting) if (!visible.includes(cell)) this.waiting.delete(cell);
  }
}

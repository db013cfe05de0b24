import { rolloverAudio } from '../../audio/rolloverAudio';
import type { CellData, CellRecord } from '../../grid/types';
import type { SelectedCell } from '../../ui/meshes/SelectedCell';
import { smoothly } from '../../util/smoothly';
import type { AppGridView } from './createGridView';

type Done = () => void;

const NOWHERE = -1;
/** Lies outside every list. */
const PARKED = -100;

/** Shows which cell is chosen, by a frame, and which one lies under the pointer, by its own roll-over. */
export class GridMarks {
  private highlightIndex = PARKED;
  private previewIndex = NOWHERE;
  /** Grows with each new place of the frame: one that was to come later is then out of date. */
  private placing = 0;

  constructor(
    private readonly view: AppGridView,
    private readonly frame: SelectedCell,
    private readonly isPhone: boolean,
  ) {
    // The pool's cells go from one item to the next: the roll-over belongs to the item.
    view.onCellResetSignal.add((cell) => this.rollOver(cell, cell.index === this.previewIndex));
  }

  /** Takes the marks off the list that goes. */
  clear(): void {
    this.placing++;
    this.previewIndex = NOWHERE;
    this.highlightIndex = PARKED;
    this.frame.animateOut(smoothly);
  }

  /** Marks what is chosen in the list that comes. */
  start(items: readonly CellData[], { color, isRadio }: { color: number; isRadio: boolean }): void {
    this.frame.setColor(color);
    this.frame.setRadio(isRadio);
    const selected = items.findLastIndex((item) => item.selectable && item.selected);
    this.highlight(PARKED);
    if (selected === NOWHERE) return;
    this.whenShown(selected, () => this.highlight(selected));
    this.preview(selected);
  }

  /** Calls back when the frame stands there, unless another place was wanted meanwhile. */
  highlight(index: number, done?: Done): void {
    const placing = ++this.placing;
    this.highlightIndex = index;
    this.frame.animateOut(() => {
      this.placeFrame();
      this.frame.animateIn(() => {
        if (placing === this.placing) done?.();
      });
    });
  }

  preview(index: number): void {
    if (index === this.previewIndex && !this.isPhone) return;
    this.findCell(this.previewIndex)?.rollOverValue.animateOut();
    this.previewIndex = index;
    if (index === NOWHERE) return;
    rolloverAudio.play('rollover1', 0.8);
    this.findCell(index)?.rollOverValue.animateIn();
  }

  /** To be called after a change of the layout. */
  placeFrame(): void {
    const { x, y, width, height } = this.view.getCellRectangleOfIndex(this.highlightIndex);
    this.frame.updateSize(width, height);
    this.frame.position.x = x + width / 2;
    this.frame.position.y = y + height / 2;
  }

  /** Before, the frame would stand over what the list covers. */
  private whenShown(index: number, place: Done): void {
    const { placing } = this;
    const cell = this.view.getCellOfIndex(index);
    const tell = cell.onShowCallback;
    if (!tell) {
      place();
      return;
    }
    cell.onShowCallback = () => {
      tell();
      if (placing === this.placing) place();
    };
  }

  private findCell(index: number) {
    if (index === NOWHERE) return undefined;
    const cell = this.view.getCellOfIndex(index);
    return cell?.index === index ? cell.object3D : undefined;
  }

  private rollOver({ object3D }: CellRecord, isOver: boolean): void {
    object3D.rollOverValue.setValue(isOver ? 1 : 0);
  }
}

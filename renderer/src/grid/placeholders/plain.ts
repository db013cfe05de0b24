/*
 * Gives a cell record two operations: setData copies an item's fields to the record and sets its
 * text, and update then reveals the cell. They share a flag, so an update with neither fresh data
 * nor a waiting callback does nothing.
 */
import type { CellRecord } from '../types';

/** Shows an item's labels and no picture, for every kind of item that is not built yet. */
export function plain(cell: CellRecord): void {
  let isNew = false;
  cell.setData = (item) => {
    cell.selectable = Boolean(item.selectable);
    cell.selected = Boolean(item.selected);
    cell.name = item.name ?? '';
    cell.focusName = item.focusName;
    cell.part = item.part;
    cell.decal = item.decal;
    cell.clip = item.clip;
    cell.data = item.cellDecorator === 'blank' || item.cellDecorator === 'textOnly' ? item : item.data;
    const { part, decal, name, labels } = item;
    const title = part?.content?.title ?? part?.name ?? decal?.name ?? name ?? '';
    cell.object3D.content?.setLabels?.(labels?.some(Boolean) ? labels : [title]);
    isNew = true;
  };
  cell.update = () => {
    if (!isNew && !cell.onShowCallback) return;
    isNew = false;
    const { onShowCallback } = cell;
    // Cleared before the state changes, so that a further update cannot hand it on again.
    cell.onShowCallback = undefined;
    const { object3D } = cell;
    object3D.setState(object3D.states.VISIBLE, () => onShowCallback?.());
  };
}

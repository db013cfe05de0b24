import type { CellData, CellRecord } from '../types';

/** Hands an item over to the cell: what choosing it needs to know, and what stands in the cell beside the picture. */
export function takeItem(cell: CellRecord, item: CellData, data: unknown = item.data): void {
  const { object3D } = cell;
  cell.cleanUp?.();
  cell.cleanUp = undefined;
  cell.selectable = Boolean(item.selectable);
  cell.selected = Boolean(item.selected);
  cell.name = item.name ?? '';
  cell.data = data;
  cell.focusName = item.focusName;
  cell.part = item.part;
  cell.decal = item.decal;
  cell.clip = item.clip;
  object3D.content?.setData?.(item);
  object3D.content?.setLabels?.(item.labels);
  object3D.content?.setPencil?.(false);
}

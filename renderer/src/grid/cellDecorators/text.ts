/*
 * Decorates cells that have nothing to load: `setData` stores the item, and the next `update`
 * shows the cell.
 */
import { smoothly } from '../../util/smoothly';
import type { CellDecorator, CellRecord } from '../types';
import { takeItem } from './takeItem';

/** Items without a picture are there at once. */
const withoutPicture =
  (hasText: boolean): CellDecorator =>
  (cell: CellRecord) => {
    const { object3D } = cell;
    let isNew = false;
    cell.reset = undefined;

    cell.setData = (item) => {
      // The whole item becomes the cell's data, not just its `data` field.
      takeItem(cell, item, item);
      object3D.setTriangleBlock?.(true);
      object3D.actuallyVisible = hasText;
      isNew = true;
    };

    cell.update = () => {
      const { onShowCallback } = cell;
      // A callback that is set later, without new data, is still called once.
      if (!isNew && !onShowCallback) return;
      isNew = false;
      cell.onShowCallback = undefined;
      onShowCallback?.();
      object3D.setState(object3D.states.VISIBLE, smoothly);
    };
  };

/** An empty place. */
export const blank = withoutPicture(false);
/** A row of text. */
export const textOnly = withoutPicture(true);

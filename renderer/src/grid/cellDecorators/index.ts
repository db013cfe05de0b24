import { plain } from '../placeholders/plain';
import type { CellDecorator, CellDecoratorName } from '../types';

/** What brings an item into a cell, by the name that the item gives. */
export const cellDecorators: Readonly<Record<CellDecoratorName, CellDecorator>> = {
  blank: plain,
  textOnly: plain,
  jpeg: plain,
  rezezi: plain,
  JitGeometry: plain,
  category: plain,
  decal: plain,
  movieClip: plain,
};

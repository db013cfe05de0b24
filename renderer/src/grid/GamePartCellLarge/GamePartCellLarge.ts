import { CoveringCell } from '../common/CoveringCell';
import type { CellRecord } from '../types';
import { Content } from './Content';

/** The race upgrade that was chosen. */
export class GamePartCellLarge extends CoveringCell {
  constructor(cell: CellRecord) {
    super(cell, new Content(cell));
  }
}

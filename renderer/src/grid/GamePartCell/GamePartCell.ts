import { CoveringCell } from '../common/CoveringCell';
import type { CellRecord } from '../types';
import { Content } from './Content';

/** A race upgrade that is on offer. */
export class GamePartCell extends CoveringCell {
  constructor(cell: CellRecord) {
    super(cell, new Content(cell));
  }
}

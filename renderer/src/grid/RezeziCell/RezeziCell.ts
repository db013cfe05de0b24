import { CoveringCell } from '../common/CoveringCell';
import type { CellRecord } from '../types';
import { Content } from './Content';

/** The car as it may be printed. */
export class RezeziCell extends CoveringCell {
  constructor(cell: CellRecord) {
    super(cell, new Content(cell));
  }
}

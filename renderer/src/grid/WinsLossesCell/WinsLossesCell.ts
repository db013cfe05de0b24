import { RowCell } from '../common/RowCell';
import type { CellRecord } from '../types';
import { Content } from './Content';

/** A race that is over. */
export class WinsLossesCell extends RowCell {
  constructor(cell: CellRecord) {
    super(cell, new Content());
  }
}

import { RowCell } from '../common/RowCell';
import type { CellRecord } from '../types';
import { Content } from './Content';

/** A message in place of a list. */
export class EmptyCell extends RowCell {
  constructor(cell: CellRecord) {
    super(cell, new Content());
  }
}

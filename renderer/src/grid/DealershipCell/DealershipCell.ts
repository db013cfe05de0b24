import { RowCell } from '../common/RowCell';
import type { CellRecord } from '../types';
import { Content } from './Content';

/** A dealer who may have a car like the user's. */
export class DealershipCell extends RowCell<Content> {
  constructor(cell: CellRecord) {
    super(cell, new Content(cell));
  }
}

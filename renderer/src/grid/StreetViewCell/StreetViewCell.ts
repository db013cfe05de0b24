import { RowCell } from '../common/RowCell';
import type { CellRecord } from '../types';
import { Content } from './Content';

/** A place that a search has found. */
export class StreetViewCell extends RowCell {
  constructor(cell: CellRecord) {
    super(cell, new Content(cell));
  }
}

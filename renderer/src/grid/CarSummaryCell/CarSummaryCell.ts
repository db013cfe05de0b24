import { RowCell } from '../common/RowCell';
import type { CellRecord } from '../types';
import { Content } from './Content';

/** A part of the car. */
export class CarSummaryCell extends RowCell {
  constructor(cell: CellRecord) {
    super(cell, new Content(cell));
  }
}

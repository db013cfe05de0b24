import { CoveringCell } from '../common/CoveringCell';
import type { CellRecord } from '../types';
import { Content } from './Content';

/** A part of a film: one of several, hence the ring. */
export class RadioCell extends CoveringCell {
  constructor(cell: CellRecord) {
    super(cell, new Content(cell));
  }
}

/*
 * Pairs the covering cell with a content that sets an image scale of 1.7.
 */
import { CoveringCell } from '../common/CoveringCell';
import type { CellRecord } from '../types';
import { Content } from './Content';

/** A kind of race upgrade. */
export class PartCategoriesCell extends CoveringCell {
  constructor(cell: CellRecord) {
    super(cell, new Content(cell));
  }
}

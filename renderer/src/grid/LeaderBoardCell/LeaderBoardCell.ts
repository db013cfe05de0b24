/*
 * Joins the common picture row to the content that lays out rank, name and figures.
 */
import { PictureRowCell } from '../common/PictureRowCell';
import type { CellRecord } from '../types';
import { Content } from './Content';

/** A player among the others. */
export class LeaderBoardCell extends PictureRowCell {
  constructor(cell: CellRecord) {
    super(cell, new Content(cell));
  }
}

import { PictureRowCell } from '../common/PictureRowCell';
import type { CellRecord } from '../types';
import { Content } from './Content';

/** A message to the user, beside the car that it is about. */
export class NotificationCell extends PictureRowCell {
  constructor(cell: CellRecord) {
    super(cell, new Content(cell));
  }
}

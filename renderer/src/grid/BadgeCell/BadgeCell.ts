import { PictureRowCell } from '../common/PictureRowCell';
import type { CellRecord } from '../types';
import { Content } from './Content';

/** What the player has achieved, or could. */
export class BadgeCell extends PictureRowCell {
  constructor(cell: CellRecord) {
    super(cell, new Content(cell), { animationDuration: 2.5 });
  }
}

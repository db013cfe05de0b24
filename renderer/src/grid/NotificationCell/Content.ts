/*
 * Sets a round picture, one message and a divider in a row, with the picture's size taken from the
 * row's height.
 */
import { colors } from '../../ui/colors';
import { PictureRowContent } from '../common/PictureRowContent';
import { ROW_TEXT, TEXT_END } from '../common/RowContent';
import type { CellRecord } from '../types';

export class Content extends PictureRowContent {
  private readonly divider = this.addDivider({ color: colors.dividerLineGray });

  constructor(cell: CellRecord) {
    super(cell, [{ ...ROW_TEXT, size: cell.controller.mobile ? 11 : 13, wrap: 0 }]);
  }

  protected override arrange(width: number, height: number): void {
    const size = Math.floor(0.75 * height);
    const message = this.labels[0]!;
    // A row of 400 by 80 gives a size of 60, so the message begins at -0.25.
    message.position.x = -0.4 + size / width;
    this.endBy(TEXT_END, message);
    // This comes to 0.5, the upper edge, or slightly less when size was rounded down.
    this.divider.position.y = -0.25 + size / height;
    this.placeDisc(this.disc, Math.floor(0.4 * size), -0.48, width);
  }
}

import { colors } from '../../ui/colors';
import { PictureRowContent } from '../common/PictureRowContent';
import type { CellRecord } from '../types';

export class Content extends PictureRowContent {
  private readonly divider = this.addDivider({ color: colors.dividerLineGray });

  constructor(cell: CellRecord) {
    super(cell, [
      {
        color: 0x000000,
        align: 'left',
        pivot: { x: 0, y: 0.5 },
        size: cell.controller.mobile ? 11 : 13,
        weight: 'light',
        letterSpacing: 2,
        wrap: 0,
      },
    ]);
  }

  protected override arrange(width: number, height: number): void {
    const size = Math.floor(0.75 * height);
    this.labels[0]!.position.x = -0.4 + size / width;
    this.divider.position.y = -0.25 + size / height;
    this.placeDisc(this.disc, Math.floor(0.4 * size), -0.48, width);
  }
}

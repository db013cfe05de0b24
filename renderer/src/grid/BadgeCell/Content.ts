/*
 * Lays out a badge row with a disc, two labels and a divider. setData shows by opacity and text
 * colour whether the badge is achieved, while arrange places everything from the row's size.
 */
import { colors } from '../../ui/colors';
import { PictureRowContent } from '../common/PictureRowContent';
import { ROW_TEXT } from '../common/RowContent';
import type { CellData, CellRecord } from '../types';

/** Of name and description from the middle. */
const DISTANCE = 0.1;

export class Content extends PictureRowContent {
  private readonly divider = this.addDivider({ color: colors.dividerLineGray });

  constructor(cell: CellRecord) {
    super(cell, [
      { ...ROW_TEXT, size: 10, weight: 'regular' },
      { ...ROW_TEXT, size: 8 },
    ]);
  }

  setData({ data }: CellData): void {
    // Only a literal true counts; missing data shows the badge as not achieved.
    const isAchieved = (data as { achieved?: boolean } | undefined)?.achieved === true;
    this.disc.uniforms.opacity!.value = isAchieved ? 1 : 0.5;
    for (const label of this.labels) label.color = isAchieved ? 0x000000 : colors.darkGray.hex;
  }

  protected override arrange(width: number, height: number): void {
    // In a row of 400 by 100 this is 75, so labels start at -0.37 + 75 / 400 = -0.1825.
    const size = Math.floor(0.75 * height);
    this.labels.forEach(({ position }, i) => {
      position.x = -0.37 + size / width;
      position.y = i ? -DISTANCE : DISTANCE;
    });
    this.divider.position.y = -0.25 + size / height;
    this.placeDisc(this.disc, Math.floor(0.6 * size), -0.48, width);
  }
}

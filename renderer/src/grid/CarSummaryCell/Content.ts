/*
 * Lays out a car part's row as three labels and a divider, with a smaller font on mobile.
 */
import { insideRow, ROW_TEXT, RowContent } from '../common/RowContent';
import type { CellRecord } from '../types';

/** Kind, type and name. */
const PLACES = [
  [-0.56, 0.12],
  [-0.22, 0.12],
  [-0.22, -0.13],
] as const;

export class Content extends RowContent {
  private readonly divider = this.addDivider();

  constructor({ controller }: CellRecord) {
    const size = controller.mobile ? 11 : 13;
    super(PLACES.map(() => ({ ...ROW_TEXT, pivot: { x: 0, y: 0 }, size })));
  }

  protected override arrange(width: number, height: number): void {
    // A row of 400 by 100 gives 75, which moves each label by 75 / 400 = 0.1875 before insideRow
    // converts it.
    const indent = Math.floor(0.75 * height);
    PLACES.forEach(([x, y], i) => {
      this.labels[i]!.position.x = insideRow(x + indent / width);
      this.labels[i]!.position.y = y;
    });
    this.divider.position.y = -0.2 + indent / height;
  }
}

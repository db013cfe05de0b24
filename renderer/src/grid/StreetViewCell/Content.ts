import { LABEL_DEPTH } from '../common/BasicContent';
import { insideRow, ROW_TEXT, RowContent } from '../common/RowContent';
import type { CellRecord } from '../types';

const MARGIN = 24;
/** Of each line from the middle. */
const DISTANCE = 10;

/** Two lines: the place itself, and where it is. */
export class Content extends RowContent {
  private readonly divider = this.addDivider();

  constructor({ controller }: CellRecord) {
    const label = { ...ROW_TEXT, size: controller.mobile ? 11 : 13 };
    super([label, label]);
  }

  protected override arrange(width: number, height: number): void {
    this.labels.forEach(({ position }, i) => {
      position.x = insideRow(-0.5 + MARGIN / width);
      position.y = (i ? -DISTANCE : DISTANCE) / height;
    });
    this.divider.position.set(0, -0.5, LABEL_DEPTH);
  }
}

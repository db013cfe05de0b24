import { LABEL_DEPTH } from '../common/BasicContent';
import { RowContent } from '../common/RowContent';
import type { CellRecord } from '../types';

const LABEL = {
  color: 0x000000,
  align: 'left',
  pivot: { x: 0, y: 0.5 },
  weight: 'light',
  letterSpacing: 2,
} as const;
const MARGIN = 24;
/** Of each line from the middle. */
const DISTANCE = 10;

/** Two lines: the place itself, and where it is. */
export class Content extends RowContent {
  private readonly divider = this.addDivider();

  constructor({ controller }: CellRecord) {
    const label = { ...LABEL, size: controller.mobile ? 11 : 13 };
    super([label, label]);
  }

  protected override arrange(width: number, height: number): void {
    this.labels.forEach(({ position }, i) => {
      position.x = -0.5 + MARGIN / width;
      position.y = (i ? -DISTANCE : DISTANCE) / height;
    });
    this.divider.position.set(0, -0.5, LABEL_DEPTH);
  }
}

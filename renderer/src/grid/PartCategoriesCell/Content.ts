import { StandardLabelledContent } from '../common/StandardLabelledContent';
import type { CellRecord } from '../types';

/** Only the middle of the picture, so that the part fills the cell. */
export class Content extends StandardLabelledContent {
  readonly imageScale = 1.7;

  constructor(cell: CellRecord) {
    super(cell, 1);
  }
}

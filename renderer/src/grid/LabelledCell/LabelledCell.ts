import { CoveringCell } from '../common/CoveringCell';
import { StandardLabelledContent } from '../common/StandardLabelledContent';
import type { CellRecord } from '../types';

/** A picture with its title in the middle. */
export class LabelledCell extends CoveringCell {
  constructor(cell: CellRecord) {
    super(cell, new StandardLabelledContent(cell));
  }
}

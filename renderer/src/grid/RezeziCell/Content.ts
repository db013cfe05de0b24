import type { PivotedQuad } from '../../ui/2d/quad';
import { TINTS } from '../common/BasicContent';
import { Content as RadioContent } from '../RadioCell/Content';
import type { CellRecord } from '../types';

const PENCIL_TOP = 0.45;

/** Pictures for printing are light: all that lies on them is black. */
export class Content extends RadioContent {
  constructor(cell: CellRecord) {
    super(cell, { color: 0x000000, tint: TINTS.light });
  }

  protected override placePencil(pencil: PivotedQuad): void {
    super.placePencil(pencil);
    pencil.position.y = PENCIL_TOP;
  }
}

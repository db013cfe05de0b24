/*
 * Fits a bar of progress segments, four by default, into a menu row, and keeps them all on the
 * row's middle line.
 */
import { withDefaults } from '../../controllers/visibility';
import { ProgressBar as ProgressBarMesh, type ProgressBarOptions } from '../meshes/ProgressBar';
import type { SideBarChild, SideBarChildOptions } from '../types';
import { sideBarChildMixin } from '../util/sideBarChildMixin';

export class ProgressBar extends ProgressBarMesh {
  constructor(options: Partial<ProgressBarOptions> & SideBarChildOptions = {}) {
    super(withDefaults(options, { numBars: 4 }));
    sideBarChildMixin(this, withDefaults(options, { marginTop: 14, marginBottom: 15 }));
  }

  override setWidth(outerWidth: number, innerWidth = outerWidth): void {
    // Here the mesh takes the middle of the column and not a left edge: 150 and 260 for widths of
    // 300 and 260.
    this.layOut(outerWidth / 2, innerWidth);
  }

  updateLayout(): void {
    for (const bar of this.barArray) bar.position.y = this.marginTop + this.subHeight / 2;
  }
}

export interface ProgressBar extends SideBarChild {}

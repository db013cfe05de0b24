/*
 * Fits a type label and its progress indicator into one menu row. The mesh divides the inner width
 * between them, and both share the row's middle line.
 */
import { colors } from '../../colors';
import { withDefaults } from '../../controllers/visibility';
import {
  PartsProgressIndicator as PartsProgressIndicatorMesh,
  type PartsProgressIndicatorOptions,
} from '../meshes/PartsProgressIndicator';
import type { SideBarChild, SideBarChildOptions } from '../types';
import { sideBarChildMixin } from '../util/sideBarChildMixin';

export class PartsProgressIndicator extends PartsProgressIndicatorMesh {
  constructor(options: PartsProgressIndicatorOptions & SideBarChildOptions) {
    super(withDefaults(options, { fontSize: 9, color: colors.red }));
    // The default height of 25 is given to the mixin alone, as it concerns the row and not the
    // mesh.
    sideBarChildMixin(this, withDefaults(options, { height: 25 }));
  }

  override setWidth(outerWidth: number, innerWidth = outerWidth): void {
    // Left edge and width: 300 and 260 give a start at 20 and a length of 260.
    this.layOut((outerWidth - innerWidth) / 2, innerWidth);
  }

  updateLayout(): void {
    const y = this.marginTop + this.subHeight / 2;
    this.typeLabel.position.y = y;
    this.progressIndicator.position.y = y;
  }
}

export interface PartsProgressIndicator extends SideBarChild {}

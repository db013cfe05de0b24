/*
 * Fits the credits mesh into a menu row: setWidth centres it through the mesh's own layOut, and
 * updateLayout spaces caption, line and number down the content.
 */
import { withDefaults } from '../../controllers/visibility';
import { CreditsCounter as CreditsCounterMesh, type CreditsCounterOptions } from '../meshes/CreditsCounter';
import type { SideBarChild, SideBarChildOptions } from '../types';
import { sideBarChildMixin } from '../util/sideBarChildMixin';

export class CreditsCounter extends CreditsCounterMesh {
  constructor(options: CreditsCounterOptions & SideBarChildOptions) {
    super(options);
    sideBarChildMixin(this, withDefaults(options, { height: 50 }));
  }

  override setWidth(outerWidth: number, innerWidth = outerWidth): void {
    this.layOut(outerWidth / 2, innerWidth);
  }

  updateLayout(): void {
    const { marginTop, subHeight } = this;
    // Shares of the content's height: with a top margin of 5 and 40 of content, the three stand at
    // 9, 21 and 35.
    this.labelCredits.position.y = marginTop + 0.1 * subHeight;
    this.pageBreak.position.y = marginTop + 0.4 * subHeight;
    this.labelCreditsCounter.position.y = marginTop + 0.75 * subHeight;
  }
}

export interface CreditsCounter extends SideBarChild {}

import { PageBreak as PageBreakMesh, type PageBreakMeshOptions } from '../meshes/PageBreak';
import type { SideBarChild, SideBarChildOptions } from '../types';
import { flexibleHeight } from '../util/flexibleHeight';
import { sideBarChildMixin } from '../util/sideBarChildMixin';

export interface PageBreakOptions extends PageBreakMeshOptions, SideBarChildOptions {
  /** Where the line stands in its room: 0 is the upper edge, 1 the lower one. */
  alignY?: number;
}

/** A line between the parts of a menu; without a height it takes what is left, and without a thickness it is only space. */
export class PageBreak extends PageBreakMesh {
  private readonly alignY: number;

  constructor({ alignY = 0.5, ...options }: PageBreakOptions = {}) {
    super(options);
    this.alignY = alignY;
    sideBarChildMixin(this, flexibleHeight(options));
  }

  override setWidth(outerWidth: number, innerWidth = outerWidth): void {
    super.setWidth(innerWidth);
    if (this.quad) this.quad.position.x = outerWidth / 2;
  }

  updateLayout(): void {
    if (this.quad) this.quad.position.y = this.marginTop + this.subHeight * this.alignY;
  }
}

export interface PageBreak extends SideBarChild {}

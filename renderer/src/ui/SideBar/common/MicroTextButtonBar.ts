/*
 * Fits a bar of small text buttons into a menu column, passing the mesh a starting offset and
 * setting the height of its items from the row's room.
 */
import { withDefaults } from '../../controllers/visibility';
import {
  MicroTextButtonBar as MicroTextButtonBarMesh,
  type MicroTextButtonBarOptions,
} from '../meshes/MicroTextButtonBar';
import type { SideBarChild, SideBarChildOptions } from '../types';
import { sideBarChildMixin } from '../util/sideBarChildMixin';

export class MicroTextButtonBar extends MicroTextButtonBarMesh {
  constructor(options: MicroTextButtonBarOptions & SideBarChildOptions) {
    super(withDefaults(options, { texts: ['EDIT', 'LOG OUT'], onSelects: [() => {}, () => {}] }));
    sideBarChildMixin(this, options);
  }

  override setWidth(outerWidth: number, innerWidth = outerWidth): void {
    // A centred bar gets no offset. Otherwise it starts at the side margin: 20 for widths of 300
    // and 260.
    this.layOut(this.align === 'center' ? 0 : (outerWidth - innerWidth) / 2);
  }

  updateLayout(): void {
    for (const item of this.barItems) item.position.y = this.marginTop + this.subHeight / 2;
  }
}

export interface MicroTextButtonBar extends SideBarChild {}

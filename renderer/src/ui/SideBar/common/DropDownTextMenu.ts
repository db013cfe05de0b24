/*
 * Makes the drop-down mesh a field of a menu column by way of the field mixin, which brings its
 * layout members.
 */
import { withDefaults } from '../../controllers/visibility';
import {
  DropDownTextMenu as DropDownTextMenuMesh,
  type DropDownTextMenuOptions,
} from '../meshes/DropDownTextMenu';
import type { SideBarChildOptions } from '../types';
import { type SideBarField, sideBarFieldMixin } from '../util/sideBarFieldMixin';

export class DropDownTextMenu extends DropDownTextMenuMesh {
  constructor(options: DropDownTextMenuOptions & SideBarChildOptions) {
    // Filled in once and given to both, so mesh and mixin agree on font size and margins.
    const filled = withDefaults(options, { fontSize: 12, marginTop: 5, marginBottom: 5 });
    super(filled);
    sideBarFieldMixin(this, filled);
  }
}

export interface DropDownTextMenu extends SideBarField {
  setWidth: SideBarField['setWidth'];
}

/*
 * Puts the search field into a side bar column, with letters of 12 and margins of 5 by default.
 * The mesh is built first, then the field mixin adapts it, using the same filled options.
 */
import { withDefaults } from '../../controllers/visibility';
import { SearchField as SearchFieldMesh, type SearchFieldOptions } from '../meshes/SearchField';
import type { SideBarChildOptions } from '../types';
import { type SideBarField, sideBarFieldMixin } from '../util/sideBarFieldMixin';

export class SearchField extends SearchFieldMesh {
  constructor(options: SearchFieldOptions & SideBarChildOptions) {
    const filled = withDefaults(options, { fontSize: 12, marginTop: 5, marginBottom: 5 });
    super(filled);
    sideBarFieldMixin(this, filled);
  }
}

export interface SearchField extends SideBarField {
  setWidth: SideBarField['setWidth'];
}

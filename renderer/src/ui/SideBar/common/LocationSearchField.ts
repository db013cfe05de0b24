/*
 * Puts the location search field into a side bar column. Small letters and narrow margins are the
 * defaults, and the mesh and the field mixin get the same filled options, the mixin last, as it
 * works on the finished mesh.
 */
import { withDefaults } from '../../controllers/visibility';
import {
  LocationSearchField as LocationSearchFieldMesh,
  type LocationSearchFieldOptions,
} from '../meshes/LocationSearchField';
import type { SideBarChildOptions } from '../types';
import { type SideBarField, sideBarFieldMixin } from '../util/sideBarFieldMixin';

export class LocationSearchField extends LocationSearchFieldMesh {
  constructor(options: LocationSearchFieldOptions & SideBarChildOptions) {
    const filled = withDefaults(options, { text: 'Search', fontSize: 10, marginTop: 5, marginBottom: 5 });
    super(filled);
    sideBarFieldMixin(this, filled);
  }
}

export interface LocationSearchField extends SideBarField {
  setWidth: SideBarField['setWidth'];
}

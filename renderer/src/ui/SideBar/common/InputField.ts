/*
 * Puts the input field mesh into a side bar column. The defaults are filled in once, and the same
 * filled options go to the mesh and then to the field mixin, so that both work with the same font
 * size and margins.
 */
import { withDefaults } from '../../controllers/visibility';
import { InputField as InputFieldMesh, type InputFieldOptions } from '../meshes/InputField';
import type { SideBarChildOptions } from '../types';
import { type SideBarField, sideBarFieldMixin } from '../util/sideBarFieldMixin';

export class InputField extends InputFieldMesh {
  constructor(options: InputFieldOptions & SideBarChildOptions) {
    const filled = withDefaults(options, {
      text: 'Search',
      defaultText: 'Search',
      fontSize: 14,
      marginTop: 8,
      marginBottom: 8,
    });
    super(filled);
    sideBarFieldMixin(this, filled);
  }
}

export interface InputField extends SideBarField {
  setWidth: SideBarField['setWidth'];
}

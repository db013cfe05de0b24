/*
 * Puts the boxed input field into a side bar column, with one set of filled options for the mesh
 * and the field mixin.
 */
import { withDefaults } from '../../controllers/visibility';
import { InputFieldBox as InputFieldBoxMesh, type InputFieldBoxOptions } from '../meshes/InputFieldBox';
import type { SideBarChildOptions } from '../types';
import { fieldHeight, type SideBarField, sideBarFieldMixin } from '../util/sideBarFieldMixin';

export class InputFieldBox extends InputFieldBoxMesh {
  constructor(options: InputFieldBoxOptions & SideBarChildOptions) {
    const filled = withDefaults(options, { text: 'Search', fontSize: 14, marginTop: 8, marginBottom: 8 });
    // The computed height comes after the spread, so it replaces a height given in the options.
    super({ ...filled, height: fieldHeight(filled) });
    sideBarFieldMixin(this, filled);
  }
}

export interface InputFieldBox extends SideBarField {
  setWidth: SideBarField['setWidth'];
}

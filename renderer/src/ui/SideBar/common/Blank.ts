/*
 * Joins the blank mesh to the menu's layout: the mixin adds the sizing members from options that
 * went through flexibleHeight, and both layout hooks stay empty because there is nothing inside to
 * place.
 */
import type { WidgetOptions } from '../../controllers/visibility';
import { Blank as BlankMesh } from '../meshes/Blank';
import type { SideBarChild, SideBarChildOptions } from '../types';
import { flexibleHeight } from '../util/flexibleHeight';
import { sideBarChildMixin } from '../util/sideBarChildMixin';

/** Empty space in a menu. */
export class Blank extends BlankMesh {
  constructor(options: WidgetOptions & SideBarChildOptions = {}) {
    super(options);
    sideBarChildMixin(this, flexibleHeight(options));
  }

  override setWidth(_outerWidth: number, _innerWidth?: number): void {}

  updateLayout(): void {}
}

export interface Blank extends SideBarChild {}

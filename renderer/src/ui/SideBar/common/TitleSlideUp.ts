/*
 * Does for the sliding title mesh what Title does for the plain one: a new text or a new width
 * fits the row's height again.
 */
import { TitleSlideUp as TitleSlideUpMesh } from '../meshes/TitleSlideUp';
import { fitHeightToTitle, type SideBarTitle, sideBarTitleMixin } from '../util/sideBarTitleMixin';
import type { MenuTitleOptions } from './Title';

export class TitleSlideUp extends TitleSlideUpMesh {
  constructor(options: MenuTitleOptions = {}) {
    super(options);
    sideBarTitleMixin(this, options);
    this.title.onTextChangeSignal.add(() => fitHeightToTitle(this));
  }

  override setWidth(_outerWidth: number, innerWidth = _outerWidth): void {
    super.setWidth(innerWidth);
    // Comes after the parent's setWidth, so that the height is fitted with the new width in place.
    fitHeightToTitle(this);
  }
}

export interface TitleSlideUp extends SideBarTitle {}

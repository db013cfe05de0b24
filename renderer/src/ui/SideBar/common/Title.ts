/*
 * Adapts the title mesh to the side bar and keeps its height fitted to its text, both when the
 * text changes and when the width does.
 */
import type { TitleOptions } from '../meshes/BaseTitle';
import { Title as TitleMesh } from '../meshes/Title';
import {
  fitHeightToTitle,
  type SideBarTitle,
  type SideBarTitleOptions,
  sideBarTitleMixin,
} from '../util/sideBarTitleMixin';

export type MenuTitleOptions = TitleOptions & SideBarTitleOptions;

export class Title extends TitleMesh {
  constructor(options: MenuTitleOptions = {}) {
    super(options);
    sideBarTitleMixin(this, options);
    this.title.onTextChangeSignal.add(() => fitHeightToTitle(this));
  }

  /**
   * Given one argument, it takes that as the inner width; otherwise the outer width has no effect.
   */
  override setWidth(_outerWidth: number, innerWidth = _outerWidth): void {
    super.setWidth(innerWidth);
    fitHeightToTitle(this);
  }
}

export interface Title extends SideBarTitle {}

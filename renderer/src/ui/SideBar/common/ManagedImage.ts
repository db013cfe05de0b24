/*
 * Centres a picture in a menu row. The row's height and margins belong to the mixin, and the
 * picture is placed from them and from the last width.
 */
import { withDefaults } from '../../controllers/visibility';
import { ManagedImage as KitManagedImage, type ManagedImageOptions } from '../../meshes/ManagedImage';
import type { ColumnPlace, SideBarChildOptions } from '../types';
import { sideBarChildMixin } from '../util/sideBarChildMixin';

export interface SideBarManagedImageOptions extends ManagedImageOptions, SideBarChildOptions {}

/** A picture in the middle of its row, of its own shape; the height is the row's. */
export class ManagedImage extends KitManagedImage {
  /**
   * Stored because the layout can be updated without a new width; it is 0 until the first one
   * comes.
   */
  outerWidth = 0;

  constructor(options: SideBarManagedImageOptions = {}) {
    // The height in the options means the row, so it is kept from the picture class and goes only
    // to the mixin.
    super({ ...options, height: undefined });
    sideBarChildMixin(
      this,
      withDefaults(options, {
        marginTop: 20,
        marginBottom: 20,
        height: 240,
        debugColor: 0xff7f00,
      }),
    );
  }

  setWidth(outerWidth: number): void {
    this.outerWidth = outerWidth;
    this.updateLayout();
  }

  override updateLayout(): void {
    super.updateLayout();
    this.imageMesh.position.x = this.outerWidth / 2;
    this.imageMesh.position.y = this.marginTop + this.subHeight / 2;
  }
}

export interface ManagedImage extends ColumnPlace {}

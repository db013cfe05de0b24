/*
 * Makes the header mesh a menu row of fixed height: setWidth centres both titles with the image to
 * their left, and updateLayout stacks things downwards from the first title.
 */
import { FancyHeader as FancyHeaderMesh, type FancyHeaderMeshOptions } from '../meshes/FancyHeader';
import type { SideBarChild, SideBarChildOptions } from '../types';
import { sideBarChildMixin } from '../util/sideBarChildMixin';

export type FancyHeaderOptions = FancyHeaderMeshOptions &
  Pick<SideBarChildOptions, 'marginTop' | 'marginBottom'>;

const CONTENT_HEIGHT = 30;

export class FancyHeader extends FancyHeaderMesh {
  constructor(options: FancyHeaderOptions) {
    super(options);
    const { marginTop = 5, marginBottom = 5 } = options;
    // The margins add to the row: the defaults give 30 + 5 + 5 = 40.
    const height = CONTENT_HEIGHT + marginTop + marginBottom;
    sideBarChildMixin(this, { marginTop, marginBottom, height });
  }

  setWidth(outerWidth: number): void {
    const { title1, title2, image } = this;
    title1.position.x = outerWidth / 2;
    title2.position.x = outerWidth / 2;
    image.position.x = outerWidth / 2 - 2 * image.width;
  }

  updateLayout(): void {
    const { title1, title2, image } = this;
    title2.position.y = title1.height + 2;
    // Builds on the second title's new y, so it must come after the line above.
    image.position.y = image.height / 2 + title2.position.y;
  }
}

export interface FancyHeader extends SideBarChild {}

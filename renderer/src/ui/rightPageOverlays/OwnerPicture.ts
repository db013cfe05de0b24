/*
 * Draws a managed image on a Dot2 mesh and fits the circle to the laid-out width after each
 * layout.
 */
import { eases } from '../controllers/eases';
import { Dot2 } from '../meshes/Dot2';
import { ManagedImage, type ManagedImageOptions } from '../meshes/ManagedImage';

/** A round picture that can be placed freely. */
export class OwnerPicture extends ManagedImage {
  constructor(options: ManagedImageOptions) {
    super({
      ...options,
      ImageMeshClass: Dot2,
      imageMeshParams: { timeRemapEase: eases.EXPO_OUT, renderRegion: options.renderRegion },
    });
  }

  override updateLayout(): void {
    super.updateLayout();
    const { imageMesh, imageMeshWidth = 0 } = this;
    // The radius is half the width, so 80 gives 40; a width not yet known counts as 0.
    if (imageMesh instanceof Dot2) imageMesh.changeRadius(imageMeshWidth / 2);
  }
}

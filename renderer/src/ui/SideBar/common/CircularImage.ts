/*
 * Has the managed image draw its picture on a Dot2, then fits the circle to the row after each
 * layout.
 */
import { eases } from '../../controllers/eases';
import { withDefaults } from '../../controllers/visibility';
import { Dot2 } from '../../meshes/Dot2';
import { ManagedImage, type SideBarManagedImageOptions } from './ManagedImage';

/**
 * The size to begin with, until a layout changes it.
 */
const RADIUS = 53;

/** A round picture, as large as its row allows. */
export class CircularImage extends ManagedImage {
  constructor(options: SideBarManagedImageOptions) {
    super(
      withDefaults(options, {
        marginTop: 0,
        marginBottom: 0,
        ImageMeshClass: Dot2,
        imageMeshParams: {
          radius: RADIUS,
          width: 2 * RADIUS,
          height: 2 * RADIUS,
          timeRemapEase: eases.EXPO_OUT,
          renderRegion: options.renderRegion,
        },
      }),
    );
  }

  override updateLayout(): void {
    super.updateLayout();
    const { imageMesh, outerWidth, subHeight } = this;
    // The shorter side sets the diameter: a row 80 high in a column 300 wide gives a radius of 40.
    // Skipped while the width is still 0 or unset, and for another mesh class.
    if (imageMesh instanceof Dot2 && outerWidth) imageMesh.changeRadius(Math.min(subHeight, outerWidth) / 2);
  }
}

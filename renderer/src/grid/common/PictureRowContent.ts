/*
 * Adds a round picture to a row of labels: a `CellPicture` keeps a square copy, sized from the
 * row's height, and a disc shows that copy as its map.
 */
import { Dot2 } from '../../ui/meshes/Dot2';
import type { CellRecord } from '../types';
import { LABEL_DEPTH } from './BasicContent';
import { CellPicture } from './CellPicture';
import { between, RowContent, type RowLabelOptions } from './RowContent';

/** Of the row's height. */
const PICTURE_SHARE = 0.75;
const MARGIN = 20;

/** A row that begins with a round picture. */
export class PictureRowContent extends RowContent {
  readonly pictureAspect = 1;
  protected readonly disc: Dot2;
  private readonly picture: CellPicture;

  constructor({ renderer, region }: CellRecord, labels: RowLabelOptions[]) {
    super(labels);
    this.picture = new CellPicture(renderer);
    this.disc = new Dot2({ renderRegion: region, ...between(0.5, 1) });
    this.disc.position.z = LABEL_DEPTH;
    this.add(this.disc);
  }

  setResolution(_width: number, height: number): void {
    const size = PICTURE_SHARE * height;
    this.picture.changeResolution(size, size);
  }

  update(): void {
    // The copy comes first, since a new resolution takes effect in it.
    this.picture.update();
    this.disc.material.map = this.picture.material.map;
    this._changed = true;
  }

  override dispose(): void {
    // The picture is not added as a child, so it is freed separately.
    this.picture.destroy();
    super.dispose();
  }

  /** `edge`: from where in the cell the margin is measured. */
  protected placeDisc(disc: Dot2, radius: number, edge: number, width: number): void {
    // Radius and margin are in pixels: with radius 30, width 500 and edge -0.5, the middle lies at
    // -0.5 + 50 / 500 = -0.4.
    disc.position.x = edge + (radius + MARGIN) / width;
    disc.radius = radius;
    disc.updatePrecomputedRadiuses();
    disc.animationUpdate();
  }
}

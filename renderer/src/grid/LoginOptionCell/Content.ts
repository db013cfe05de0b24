/*
 * Shows an icon above a label, at equal distances from the middle of the row. The distances are
 * shares of the row's height and are set once; arrange has only the icon's size left to correct
 * when width and height are given.
 */
import { ManagedImage } from '../../ui/meshes/ManagedImage';
import { LABEL_DEPTH } from '../common/BasicContent';
import { keepPixelSize } from '../common/keepPixelSize';
import { between, RowContent } from '../common/RowContent';
import type { CellRecord } from '../types';

/** Icons have two pixels to the unit. */
const ICON_SCALE = 0.5;
/** Of icon and label from the middle. */
const DISTANCE = 0.075;

export class Content extends RowContent {
  private readonly icon: ManagedImage;

  constructor({ region }: CellRecord) {
    super([{ size: 12, pivot: { x: 0.5, y: 0 }, weight: 'bold', letterSpacing: 2, ...between(0.75, 1) }]);
    // These times end at 0.75, where those of the label begin.
    this.icon = new ManagedImage({ renderRegion: region, ...between(0.5, 0.75) });
    this.icon.position.set(0, DISTANCE, LABEL_DEPTH);
    this.labels[0]!.position.y = -DISTANCE;
    this.add(this.icon);
  }

  setImageUrl(url: string): void {
    this.icon.abruptlyPrepareAndShowImage(url);
  }

  protected override arrange(width: number, height: number): void {
    keepPixelSize(this.icon, width, height, ICON_SCALE);
  }
}

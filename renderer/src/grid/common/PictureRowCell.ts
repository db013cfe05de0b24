/*
 * Hands the resolution and the call to copy a picture on to a row's content.
 */
import type { PictureRowContent } from './PictureRowContent';
import { RowCell } from './RowCell';

export class PictureRowCell extends RowCell<PictureRowContent> {
  setResolution(width: number, height: number): void {
    this.content.setResolution(width, height);
  }

  update(): void {
    this.content.update();
  }
}

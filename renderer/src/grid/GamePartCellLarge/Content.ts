/*
 * Writes a name into the lower left corner of a picture and draws a line above it. Sizes in pixels
 * are divided by those of the cell, so they have to be worked out anew in setSize. The line also
 * depends on the height of the name, hence placeLine runs after a change of size and after a
 * change of labels.
 */
import { Quad } from '../../ui/meshes/Quad';
import { Text, type TextOptions } from '../../ui/meshes/Text';
import { BasicContent, LABEL_DEPTH } from '../common/BasicContent';
import { whiteSurface } from '../common/whiteSurface';
import type { CellLabels, CellRecord } from '../types';

export const MARGIN = 20;
const LABEL_WIDTH = 0.75;
const LINE = { width: 0.5, height: 2, gap: 10 };

/** A picture with a name in its lower left corner, under a line. */
export class Content extends BasicContent {
  private readonly nameLabel: Text;
  private readonly line = new Quad(whiteSurface);

  constructor(cell: CellRecord) {
    super(cell);
    this.nameLabel = this.addCornerLabel({ align: 'left', pivot: { x: 0, y: 1 } });
    this.line.scale.x = LINE.width;
    this.line.position.z = LABEL_DEPTH;
    this.add(this.line);
  }

  override setSize(width: number, height: number): void {
    super.setSize(width, height);
    for (const label of this.labels) label.setWidth(width * LABEL_WIDTH);
    this.nameLabel.position.x = -0.5 + MARGIN / width;
    this.nameLabel.position.y = -0.5 + MARGIN / height;
    // The line is half as wide as the cell and placed by its middle, so -0.25 brings its left end
    // to the margin.
    this.line.position.x = -0.25 + MARGIN / width;
    this.line.scale.y = LINE.height / height;
    this.placeLine();
  }

  override setLabels([name, ...others]: CellLabels = []): void {
    super.setLabels([String(name ?? '').toUpperCase(), ...others]);
    this.placeLine();
  }

  protected addCornerLabel(options: TextOptions): Text {
    const size = this.controller.mobile ? 12 : 14;
    return this.addLabel(new Text({ size, weight: 'bold', letterSpacing: 3, depthTest: true, ...options }));
  }

  private placeLine(): void {
    // A name 30 high gives 20 + 30 + 10 = 60 pixels from the lower edge.
    const top = MARGIN + this.nameLabel.height + LINE.gap;
    this.line.position.y = -0.5 + (top - LINE.height / 2) / this.height;
  }
}

/*
 * Draws a ring over a picture, masked by an animated value, and a pencil once it is asked for.
 * Both are placed in shares of the cell, so setSize places them again. The pencil may be made
 * after the size is known, which is why setPencil places it too. Subclasses pass other colours to
 * the constructor or override placePencil.
 */
import type { PivotedQuad } from '../../ui/2d/quad';
import { GsapValue } from '../../ui/controllers/GsapValue';
import { Dot2 } from '../../ui/meshes/Dot2';
import { BasicContent, LABEL_DEPTH } from '../common/BasicContent';
import { keepPixelSize } from '../common/keepPixelSize';
import type { CellRecord } from '../types';

const RING = { radius: 10, radius2: 9 };
/** Between the ring's middle and the edges of its corner. */
const INSET = 35;
const MARGIN = 20;

interface RadioOptions {
  color?: number;
  tint?: number;
}

/** A picture with a ring in its lower right corner, and a pencil where its words can be changed. */
export class Content extends BasicContent {
  protected pencil?: PivotedQuad;
  private readonly ring: Dot2;
  private readonly ringValue = new GsapValue({
    durationIn: 0.25,
    durationOut: 0.25,
    easeIn: 'easeInExpo',
    easeOut: 'easeOutExpo',
  });
  private readonly color: number;

  constructor(cell: CellRecord, { color = 0xffffff, tint }: RadioOptions = {}) {
    super(cell, tint);
    this.color = color;
    this.ring = new Dot2({ ...RING, color, renderRegion: cell.region, maskValue: this.ringValue });
    this.ring.position.z = LABEL_DEPTH;
    this.ring.show();
    this.add(this.ring);
  }

  override setSize(width: number, height: number): void {
    super.setSize(width, height);
    this.ring.position.x = 0.5 - INSET / width;
    this.ring.position.y = -0.5 + INSET / height;
    if (this.pencil) this.placePencil(this.pencil);
  }

  setRadioCircleState(isOn: boolean): void {
    // Compared with the target and not with the current value, so that asking twice for the same
    // state does not start a running animation anew.
    if (isOn !== Boolean(this.ringValue.targetValue)) this.ringValue.changeState(isOn);
  }

  setPencil(isOn: boolean): void {
    if (!this.pencil) {
      // No sprite is made only to be hidden.
      if (!isOn) return;
      const { controller, color } = this;
      this.pencil = controller.createSprite('gif-pencil-iconx2.png', { color, interactive: false });
      this.pencil.position.z = LABEL_DEPTH;
      this.placePencil(this.pencil);
      this.add(this.pencil);
    }
    this.pencil.visible = isOn;
    this._changed = true;
  }

  /** By its upper left corner. */
  protected placePencil(pencil: PivotedQuad): void {
    keepPixelSize(pencil, this.width, this.height);
    pencil.position.x = -0.5 + MARGIN / this.width;
    // The height is added because the upper corner is what gets placed: a pencil 30 high in a cell
    // of 200 goes to -0.25, which leaves the margin of 20 below it.
    pencil.position.y = -0.5 + (pencil.height + MARGIN) / this.height;
  }
}

import type { TimeWindow } from '../../ui/controllers/GsapValue';
import { AnimatedObject3D } from '../../ui/meshes/AnimatedObject3D';
import { AnimatedQuad, type AnimatedQuadOptions } from '../../ui/meshes/AnimatedQuad';
import { AnimatedTextFadeSlideUp, type AnimatedTextOptions } from '../../ui/meshes/AnimatedTextFade';
import type { CellContent, CellLabels } from '../types';
import { LABEL_DEPTH } from './BasicContent';
import { keepPixelSize } from './keepPixelSize';

/** What comes in while the content's own value goes from one number to the other. */
export const between = (from: number, to: number): TimeWindow => ({
  timeRemapDelay: from,
  timeRemapDuration: to - from,
});

/** Most texts of rows, placed by the middle of their left end. */
export const ROW_TEXT = {
  color: 0x000000,
  align: 'left',
  pivot: { x: 0, y: 0.5 },
  weight: 'light',
  letterSpacing: 2,
} as const;

const DIVIDER_WIDTH = 0.9;
/** Where texts begin at the earliest: on long screens, places that depend on the height would lie outside the row. */
const TEXT_EDGE = -DIVIDER_WIDTH / 2;
/** Where texts end, as the line below them does. */
export const TEXT_END = DIVIDER_WIDTH / 2;
export const insideRow = (x: number): number => Math.max(TEXT_EDGE, x);

export interface RowLabelOptions extends AnimatedTextOptions {
  /** After this share of the row's width it goes on in a new line; 0 keeps it on one. */
  wrap?: number;
}

/** What stands on a row's panel. Places are those of the cell's unit square, whose y points upwards. */
export class RowContent extends AnimatedObject3D implements CellContent {
  actuallyVisible = true;
  protected readonly labels: AnimatedTextFadeSlideUp[];
  private width = 10;
  private height = 10;

  constructor(private readonly labelOptions: RowLabelOptions[]) {
    super(between(1 / 3, 1));
    this.labels = labelOptions.map(
      (options) => new AnimatedTextFadeSlideUp({ ...between(0.05, 0.15), ...options }),
    );
    for (const label of this.labels) label.position.z = LABEL_DEPTH;
    this.add(...this.labels);
  }

  setSize(width: number, height: number): void {
    this.width = width;
    this.height = height;
    this.labels.forEach((label, i) => {
      const { wrap = 1 } = this.labelOptions[i]!;
      keepPixelSize(label, width, height);
      if (wrap) label.setWidth(wrap * width);
    });
    this.arrange(width, height);
    this._changed = true;
  }

  setLabels(texts: CellLabels = []): void {
    this.labels.forEach((label, i) => {
      label.setText(String(texts[i] || ''));
    });
    this.arrange(this.width, this.height);
    this._changed = true;
  }

  override animationUpdate(): void {
    super.animationUpdate();
    this.visible = this.animationValue.value > 0 && this.actuallyVisible;
  }

  /** Puts things where the cell's size and its texts want them. */
  protected arrange(_width: number, _height: number): void {}

  /** Where a text ends at the latest: it stays on one line, so a long one gets smaller letters. */
  protected endBy(x: number, label: AnimatedTextFadeSlideUp): void {
    const room = (x - label.position.x) * this.width;
    keepPixelSize(label, this.width, this.height, Math.min(1, room / label.width));
  }

  /** A line that opens from its middle. */
  protected addDivider(options: AnimatedQuadOptions = {}): AnimatedQuad {
    const divider = new AnimatedQuad({
      width: DIVIDER_WIDTH,
      height: 0.01,
      ...between(0.25, 0.35),
      ...options,
    });
    this.add(divider);
    return divider;
  }
}

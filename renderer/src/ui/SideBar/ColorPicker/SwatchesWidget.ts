/*
 * Turns a table of names and colours into a grid of tappable dots and reports a tap by the paint's
 * name, not its colour. The constructor makes the dots in table order and registers their hit
 * areas; they get their places and sizes in setWidth, so it has to run before the grid looks
 * right. The height follows from the width, because the dots are round and the column count is
 * fixed.
 */
import { Signal } from '@talvino/signal';
import { type Camera, Color } from 'three';
import type { ViewsAndUI } from '../../../controllers/ViewsAndUI';
import type { InteractiveRenderRegion } from '../../../region/InteractiveRenderRegion';
import { divisionMakerMarginless } from '../../../util/division';
import { eases } from '../../controllers/eases';
import { InteractiveRegionButtonHitTester2 } from '../../controllers/InteractiveRegionButtonHitTester2';
import type { WidgetOptions } from '../../controllers/visibility';
import { AnimatedObject3D } from '../../meshes/AnimatedObject3D';
import type { Margin, SideBarChild, SideBarChildOptions } from '../types';
import { sideBarChildMixin } from '../util/sideBarChildMixin';
import { SwatchCircle } from './SwatchCircle';

/** Colours to show, by the names of the paints that they stand for. */
export type SwatchTable = Record<string, `#${string}`>;

export interface SwatchesWidgetOptions extends WidgetOptions, SideBarChildOptions {
  controller: ViewsAndUI;
  renderRegion: InteractiveRenderRegion;
  camera: Camera;
  /** Of the menu. */
  margin: Margin;
  paintParams: SwatchTable;
}

/** Between two swatches, in shares of a column. */
const GAP = 0.35;

/** Samples of paints in rows; they come one after the other. */
export class SwatchesWidget extends AnimatedObject3D {
  readonly swatches: SwatchCircle[];
  readonly cols: number;
  readonly interactiveHitTester: InteractiveRegionButtonHitTester2;
  readonly onSwatchSelectSignal = new Signal<[name: string]>();
  readonly margin: Margin;

  constructor(options: SwatchesWidgetOptions) {
    super(options);
    const { controller, renderRegion, camera, margin, paintParams, heightDuration = 0.9 } = options;
    // The type already asks for a margin, but setWidth reads margin.x much later, where a missing
    // one would be harder to trace.
    if (!margin) throw new Error('You must provide a margin {x:_,y:_} object from the containing view.');
    this.margin = margin;
    this.cols = controller.mobile ? 4 : 5;
    const paints = Object.entries(paintParams);
    // Each dot starts a little after the one before it. With ten paints the delays run from 0.4 to
    // 0.85 in steps of 0.05, so a longer table packs the starts closer together instead of making
    // the whole take longer.
    this.swatches = paints.map(([name, color], i) => {
      const swatch = new SwatchCircle({
        renderRegion,
        color: new Color(color),
        swatchIconParams: { lineThickness: controller.mobile ? 2 : 3 },
        timeRemapDelay: 0.4 + (0.5 * i) / paints.length,
        timeRemapDuration: 0.125,
        timeRemapEase: eases.LINEAR,
      });
      swatch.name = name;
      swatch.onSelect = () => this.onSwatchSelectSignal.dispatch(name);
      return swatch;
    });
    this.interactiveHitTester = new InteractiveRegionButtonHitTester2(
      renderRegion,
      camera,
      this.swatches.map(({ hitArea }) => hitArea),
    );
    this.add(...this.swatches);
    sideBarChildMixin(this, { ...options, heightDuration });
  }

  /**
   * Places the dots row by row: in five columns the dot at index 6 lands in column 1 of row 1,
   * both counted from 0. Only the inner width is used, and margin.x moves the dots in from the
   * edge.
   */
  setWidth(_outerWidth: number, innerWidth: number): void {
    const { swatches, cols, margin, marginTop, marginBottom } = this;
    const gap = (GAP * innerWidth) / cols;
    const columns = divisionMakerMarginless(innerWidth, cols, gap);
    const rowCount = Math.ceil(swatches.length / cols);
    // Rows reuse the column's unit and gap, which keeps the cells square. Seven dots in five
    // columns need two rows, so the height is two units and one gap.
    const height = columns.unitSize * rowCount + gap * (rowCount - 1);
    const rows = divisionMakerMarginless(height, rowCount, gap);
    swatches.forEach((swatch, i) => {
      const x = columns.positions[i % cols]!;
      const y = rows.positions[Math.floor(i / cols)]!;
      swatch.position.set(margin.x + x, marginTop + y, 0);
      swatch.setRadius(columns.unitSize / 2);
    });
    const fullHeight = marginTop + marginBottom + height;
    this.setNewHeightParams(undefined, undefined, fullHeight, fullHeight);
  }

  /**
   * Nothing is left to do here, as setWidth places everything.
   */
  updateLayout(): void {}
}

/**
 * Merges the side bar child's members into the class's type, because the mixin adds them at run
 * time, where the compiler cannot see it.
 */
export interface SwatchesWidget extends SideBarChild {}

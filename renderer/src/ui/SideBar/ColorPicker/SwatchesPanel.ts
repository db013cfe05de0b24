/*
 * Stacks a block of swatches under the children it is given and, if there is a label, a page break
 * and a switch row under that. Everything is built before super, since the base constructor takes
 * the complete list of children. The controller's mobile flag picks the margins and sizes, and a
 * tap on a swatch comes out through the widget's own signal.
 */
import { PageBreak } from '../common/PageBreak';
import { type HeadingPanelOptions, SwatchesHeadingPanel } from './HeadingPanel';
import { LabelledToggleSwitch } from './LabelledToggleSwitch';
import { makeShy, type PanelChild } from './Panel';
import { SwatchesWidget, type SwatchesWidgetOptions } from './SwatchesWidget';

export interface SwatchesPanelOptions
  extends Omit<HeadingPanelOptions, 'icon'>,
    Pick<SwatchesWidgetOptions, 'renderRegion' | 'camera' | 'paintParams'> {
  /** The label of a switch below the colours. */
  toggleSwitch?: string;
}

/** Offers ready colours. */
export class SwatchesPanel extends SwatchesHeadingPanel {
  readonly swatches: SwatchesWidget;

  constructor({ children = [], paintParams, toggleSwitch, ...options }: SwatchesPanelOptions) {
    const { controller, renderRegion, camera, margin, startClosed } = options;
    const { mobile } = controller;
    const swatches = new SwatchesWidget({
      controller,
      renderRegion,
      camera,
      margin,
      paintParams,
      startClosed,
      marginTop: mobile ? 16 : 30,
      marginBottom: mobile ? 10 : 20,
      debugColor: 0x00af4f,
    });
    const all: PanelChild[] = [...children, makeShy(swatches, 1.5)];
    // An empty label counts as none: neither the row nor its page break is made.
    if (toggleSwitch) {
      const row = new LabelledToggleSwitch({
        renderRegion,
        labelText: toggleSwitch,
        color: 0xadadad,
        fontSize: mobile ? 9.5 : 12.5,
        switchWidth: mobile ? 55 : 50,
        switchHeight: mobile ? 23 : 20,
        spacingBetweenSwitchAndLabelX: mobile ? 20 : 10,
        marginTop: mobile ? 22 : 50,
        marginBottom: mobile ? 20 : 16,
        startClosed,
      });
      const pageBreak = new PageBreak({ scaleWidthFactor: 0.25, heightMin: 10, heightMax: 20, startClosed });
      all.push(makeShy(pageBreak, 0.3), makeShy(row));
    }
    super({ ...options, children: all });
    // The local variable carries the widget across the super call, before which this cannot be
    // touched.
    this.swatches = swatches;
  }

  get onSwatchSelectSignal(): SwatchesWidget['onSwatchSelectSignal'] {
    return this.swatches.onSwatchSelectSignal;
  }
}

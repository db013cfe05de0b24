/*
 * Builds a heading panel whose last child is a swatches widget, and passes that widget's selection
 * signal on to users of the panel.
 */
import { type HeadingPanelOptions, SwatchesHeadingPanel } from './HeadingPanel';
import { makeShy } from './Panel';
import { SwatchesWidget, type SwatchesWidgetOptions } from './SwatchesWidget';

export interface SwatchesPanelOptions
  extends Omit<HeadingPanelOptions, 'icon'>,
    Pick<SwatchesWidgetOptions, 'renderRegion' | 'camera' | 'paintParams'> {}

/** Offers ready colours. */
export class SwatchesPanel extends SwatchesHeadingPanel {
  readonly swatches: SwatchesWidget;

  constructor({ children = [], paintParams, ...options }: SwatchesPanelOptions) {
    const { controller, renderRegion, camera, margin, startClosed } = options;
    const { mobile } = controller;
    // Built as a local first, since the parent constructor needs it among the children and this
    // cannot be used before super returns.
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
    // The caller's own children come before the swatches.
    super({ ...options, children: [...children, makeShy(swatches, 1.5)] });
    this.swatches = swatches;
  }

  get onSwatchSelectSignal(): SwatchesWidget['onSwatchSelectSignal'] {
    return this.swatches.onSwatchSelectSignal;
  }
}

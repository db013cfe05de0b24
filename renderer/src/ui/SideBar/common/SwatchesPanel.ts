import { Panel, type PanelOptions } from './Panel';
import type { SlidersHeadingOptions } from './SlidersHeading';
import { SwatchesHeading } from './SwatchesHeading';
import { SwatchesWidget, type SwatchesWidgetOptions } from './SwatchesWidget';

export interface SwatchesPanelOptions
  extends PanelOptions,
    Omit<SlidersHeadingOptions, 'startClosed' | 'icon'>,
    Pick<SwatchesWidgetOptions, 'renderRegion' | 'camera' | 'paintParams'> {}

/** Offers ready colours. */
export class SwatchesPanel extends Panel {
  readonly swatches: SwatchesWidget;

  constructor({ paintParams, startClosed, ...options }: SwatchesPanelOptions) {
    const { controller, renderRegion, camera, margin } = options;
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
    super(new SwatchesHeading(options), [swatches], { ...options, startClosed });
    this.swatches = swatches;
  }

  get onSwatchSelectSignal(): SwatchesWidget['onSwatchSelectSignal'] {
    return this.swatches.onSwatchSelectSignal;
  }
}

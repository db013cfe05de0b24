/*
 * A push button of a single layer; it inherits the pop on a tap and adds no action itself.
 */
import type { InstrumentOptions } from './layers';
import { PushButton } from './PushButton';

export class Pause extends PushButton {
  constructor(options: InstrumentOptions) {
    super(options, {
      touchArea: { width: 160, height: 160 },
      depth: 0.15,
      layers: { pause: { svgFile: 'pause', color: options.colors.colorGray, renderDepth: 1 } },
    });
  }
}

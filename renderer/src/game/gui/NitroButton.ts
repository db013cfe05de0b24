/*
 * Draws the nitro button and fades its blue disc as nitroTimerValue goes between 1, full light,
 * and 0, almost black, while PushButton handles the tap.
 */
import { AdditiveBlending, Color } from 'three';
import { GsapValue } from '../../ui/controllers/GsapValue';
import { tweenerGameRaf } from '../../util/tween-clocks';
import { around, type InstrumentOptions } from './layers';
import { PushButton } from './PushButton';

const SPENT = new Color(0.1, 0.1, 0.1);

/** Its disc shows how much gas is left. */
export class NitroButton extends PushButton {
  readonly nitroTimerValue: GsapValue;

  constructor(options: InstrumentOptions) {
    const { whiteLight, blueLight } = options.colors;
    // Two copies: full stays as the bright end of the fade, and charge can darken without
    // darkening the shared light.
    const full = blueLight.clone();
    const charge = full.clone();
    super(options, {
      touchArea: { width: 160, height: 160 },
      depth: 0.15,
      layers: around([1020, 20], {
        nitroBlue: { svgFile: 'nitroButton/blue', color: charge, opacity: 0.75, renderDepth: 3 },
        nitroWhite: {
          svgFile: 'nitroButton/white',
          color: whiteLight,
          blending: AdditiveBlending,
          renderDepth: 1,
        },
      }),
    });
    this.nitroTimerValue = new GsapValue({
      durationIn: 1,
      durationOut: 3,
      tweener: tweenerGameRaf,
      // With the palette's first blue, a share of 0.5 gives (0.06, 0.35, 0.5), halfway from SPENT.
      onUpdate: (share) => charge.lerpColors(SPENT, full, share),
    });
    this.nitroTimerValue.setValue(1);
  }
}

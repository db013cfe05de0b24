/*
 * Shows the speed as digits over a small background of its own. Background and digits load
 * separately but report to the owner as one instrument, and `setValue` passes the speed on to the
 * digits.
 */
import { AdditiveBlending, MultiplyBlending } from 'three';
import { MultiB3d } from '../../contraptions/MultiB3d';
import { MultiCallback } from '../utils/MultiCallback';
import { around, type InstrumentOptions } from './layers';
import { SpeedometerNumbers } from './SpeedometerNumbers';

/** The speed alone, while braking. */
export class MicroSpeedometer extends MultiB3d {
  private readonly numbers: SpeedometerNumbers;

  constructor(options: InstrumentOptions) {
    const { colorShadows, colorGray } = options.colors;
    const all = new MultiCallback(options.onReady);
    // Has to be called anew for each part, because each call takes out another callback; the
    // owner's `onReady` waits for both the background and the digits.
    const parts = () => ({ ...options, onReady: all.another()! });
    super({
      ...parts(),
      layers: around([1232, -297], {
        microSpeedometerBlack: {
          svgFile: 'microSpeedometer/black',
          color: colorShadows,
          blending: MultiplyBlending,
          // Before the digits, which it would darken.
          renderDepth: 5,
        },
        microSpeedometerWhite: {
          svgFile: 'microSpeedometer/white',
          color: colorGray,
          opacity: 0.8,
          blending: AdditiveBlending,
          renderDepth: 1,
        },
      }),
    });
    this.numbers = new SpeedometerNumbers(parts());
    this.numbers.position.y = -35;
    this.add(this.numbers);
  }

  setValue(speed: number): void {
    this.numbers.setValue(speed);
  }
}

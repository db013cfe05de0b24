/*
 * Puts together a touchable pedal from three tinted shapes around one common point; `Control`
 * shrinks it to 0.85 of its size under a finger and holds that movement during a pause.
 */
import { AdditiveBlending, MultiplyBlending } from 'three';
import { Control } from './Control';
import { around, type InstrumentOptions } from './layers';

export class GasButton extends Control {
  constructor(options: InstrumentOptions) {
    // `gasPedalWhite` is a colour apart from `whiteLight`, so `Lights` can make this pedal throb
    // without touching the other instruments.
    const { colorShadows, gasPedalBlue, gasPedalWhite } = options.colors;
    super(options, {
      touchArea: { width: 200, height: 200 },
      depth: 0.15,
      pausesWithRace: true,
      layers: around([1230, 100], {
        gasShadows: {
          svgFile: 'gasButton/black',
          color: colorShadows,
          blending: MultiplyBlending,
          renderDepth: 5,
        },
        gasBlue: {
          svgFile: 'gasButton/blue',
          color: gasPedalBlue,
          blending: AdditiveBlending,
          renderDepth: 1,
        },
        gasWhite: {
          svgFile: 'gasButton/white',
          color: gasPedalWhite,
          blending: AdditiveBlending,
          renderDepth: 3,
          scale: [0.7, 1, 0.7],
        },
      }),
    });
  }
}

/*
 * Puts together a touchable pedal from four tinted shapes around one common point and leaves the
 * reaction to a finger to `Control`. A full press shrinks it to 0.85 of its home size, and a press
 * under way stands still while the race is paused.
 */
import { AdditiveBlending, MultiplyBlending } from 'three';
import { Control } from './Control';
import { around, type InstrumentOptions } from './layers';

/** Hangs from the lower edge of the screen. */
export class BrakePedal extends Control {
  constructor(options: InstrumentOptions) {
    // Taken from the shared palette, so `Lights` can dim the red and white shapes without knowing
    // the pedal.
    const { colorShadows, redLight, whiteLight, colorGray } = options.colors;
    super(options, {
      touchArea: { width: 300, height: 200, y: -100 },
      depth: 0.15,
      pausesWithRace: true,
      layers: around([1243, 5], {
        brakeShadows: {
          svgFile: 'brakePedal/black',
          color: colorShadows,
          blending: MultiplyBlending,
          renderDepth: 2,
        },
        brakeRed: { svgFile: 'brakePedal/red', color: redLight, renderDepth: 4 },
        brakeWhite: { svgFile: 'brakePedal/white', color: whiteLight, renderDepth: 3 },
        brakeGray: {
          svgFile: 'brakePedal/gray',
          color: colorGray,
          opacity: 0.1,
          blending: AdditiveBlending,
          renderDepth: 1,
        },
      }),
    });
  }
}

/*
 * Holds the ten digits as layers on one pivot; SingleShape lets one of them show at a time.
 */
import { AdditiveBlending } from 'three';
import { alike, type InstrumentOptions } from './layers';
import { SingleShape } from './SingleShape';

/** The point of all words and digits that is their middle. */
export const TEXT_PIVOT: [number, number] = [1232, -331];

/**
 * For 7 this gives the layer number7 with the shape common/textBits/7; showOnly finds the digits
 * by these names.
 */
const digits = Object.fromEntries(
  Array.from({ length: 10 }, (_, digit) => [`number${digit}`, `common/textBits/${digit}`]),
);

export class NumberSingleDigit extends SingleShape {
  constructor(options: InstrumentOptions & { scale: number }) {
    super({
      ...options,
      layers: alike(digits, {
        color: options.colors.whiteLight,
        blending: AdditiveBlending,
        renderDepth: 4,
        pivot: TEXT_PIVOT,
      }),
    });
  }
}

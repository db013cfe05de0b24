/*
 * Shows the current gear as a single character, by picking one of several shapes that lie in the
 * same place.
 */
import { alike, type InstrumentOptions } from './layers';
import { TEXT_PIVOT } from './NumberSingleDigit';
import { SingleShape } from './SingleShape';

/**
 * The position in this list is the gear: 0 gives `N`, 3 gives `number3`, and 7 makes `display`
 * throw.
 */
const GEARS = ['N', '1', '2', '3', '4', '5', '6'];
/** By gear. */
const pieces = GEARS.map((gear) => (gear === 'N' ? gear : `number${gear}`));

export class GearIndicator extends SingleShape {
  constructor(options: InstrumentOptions) {
    super({
      ...options,
      scale: 0.5,
      flipY: false,
      layers: alike(Object.fromEntries(pieces.map((piece, i) => [piece, `common/textBits/${GEARS[i]}`])), {
        // Always bright, whatever the other lights do.
        color: options.colors.whiteLight.clone(),
        renderDepth: 3,
        pivot: TEXT_PIVOT,
      }),
    });
  }

  display(gear: number): void {
    const piece = pieces[gear];
    if (!piece) throw new Error('No such thing to display.');
    this.showOnly(piece);
  }
}

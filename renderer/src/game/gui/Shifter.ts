/*
 * Builds the two shift paddles from one set of drawings. ShifterPlus and ShifterMinus differ in
 * layer names, icon and a direction, which puts the touch area on its side of the dial and mirrors
 * the layers; the tap itself is left to PushButton.
 */
import { AdditiveBlending, MultiplyBlending } from 'three';
import { around, type InstrumentOptions } from './layers';
import { PushButton } from './PushButton';

interface Side {
  /** Begins the names of its layers. */
  name: string;
  /**
   * File name within the shifter folder, without the folder.
   */
  icon: string;
  /** The left paddle is drawn as the right one, and mirrored. */
  direction: 1 | -1;
}

/** A paddle beside the dial; its origin lies on the dial's middle. */
class Shifter extends PushButton {
  constructor(options: InstrumentOptions, { name, icon, direction }: Side) {
    const { colorShadows, blueLight, colorGray, whiteLight } = options.colors;
    // Shared by the layers below; a direction of -1 flips x, and the shadows put their own
    // blending after the spread to override this one.
    const light = { blending: AdditiveBlending, scale: [direction, 1, 1] as [number, number, number] };
    // The touch area lies at x 350 for plus and at -350 for minus.
    super(options, {
      touchArea: { width: 240, height: 240, x: 350 * direction },
      depth: 0.05,
      layers: around([869, 350], {
        [`${name}Shadows`]: {
          ...light,
          svgFile: 'shifter/black',
          color: colorShadows,
          blending: MultiplyBlending,
          renderDepth: 5,
        },
        [`${name}Blue`]: { ...light, svgFile: 'shifter/blue', color: blueLight, renderDepth: 1 },
        [`${name}Gray`]: {
          ...light,
          svgFile: 'shifter/gray',
          color: colorGray,
          opacity: 0.1,
          renderDepth: 2,
        },
        [`${name}White`]: { ...light, svgFile: 'shifter/white', color: whiteLight, renderDepth: 3 },
        [`${name}Icon`]: { ...light, svgFile: `shifter/${icon}`, color: whiteLight, renderDepth: 3 },
      }),
    });
  }
}

export class ShifterPlus extends Shifter {
  constructor(options: InstrumentOptions) {
    super(options, { name: 'shifterPlus', icon: 'icon-plus', direction: 1 });
  }
}

export class ShifterMinus extends Shifter {
  constructor(options: InstrumentOptions) {
    super(options, { name: 'shifterMinus', icon: 'icon-minus', direction: -1 });
  }
}

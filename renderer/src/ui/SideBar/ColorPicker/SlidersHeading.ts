/*
 * Makes a heading with an icon beside its text, either the caller's icon or a small drawing of
 * three sliders. The icon's width depends on the controller, and both kinds of icon are scaled to
 * it before they go to the base class.
 */
import type { Object3D } from 'three';
import { withDefaults } from '../../controllers/visibility';
import { SlidersIcon } from '../../icons/SlidersIcon';
import { Heading, type HeadingOptions } from '../common/Heading';
import { asHeadingIcon, headingIconMaterial, headingIconWidth, PHONE_ICON_WIDTH } from '../util/headingIcon';

export interface SlidersHeadingOptions extends Omit<HeadingOptions, 'iconArg' | 'heading'> {
  text?: string;
  /** In place of the sliders; as large as phones show it. */
  icon?: Object3D;
}

/** Stands above sliders. */
export class SlidersHeading extends Heading {
  constructor({ text = 'STANDARD COLORS', icon, ...options }: SlidersHeadingOptions) {
    const { controller, color } = options;
    const width = headingIconWidth(controller);
    // Changes the caller's object in place and multiplies the scale it has, so passing the same
    // icon to a second heading would scale it twice.
    icon?.scale.multiplyScalar(width / PHONE_ICON_WIDTH);
    super({
      ...withDefaults(options, { letterSpacing: 1, height: 30 }),
      heading: text,
      iconArg: asHeadingIcon(icon ?? createIcon(width, color), controller),
    });
  }
}

/** On phones its rails come out one pixel high, four apart. */
function createIcon(width: number, color: SlidersHeadingOptions['color']): SlidersIcon {
  const icon = new SlidersIcon({
    totalSliders: 3,
    sliderSpacing: 0.24,
    spacingY: 0.75,
    sliderValueRange: 0.53,
    material: headingIconMaterial(color),
  });
  // Width and height both grow with `width`: 10 gives a scale of 30 by 5.36.
  icon.scale.set(3 * width, 0.536 * width, 1);
  return icon;
}

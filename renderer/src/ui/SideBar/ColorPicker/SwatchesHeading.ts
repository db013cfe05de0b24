/*
 * Makes a heading whose icon is a grid of five by three, with a material from the options' colour
 * and a width from the controller. The icon is finished before super runs, because the base
 * constructor takes it as an argument.
 */
import { withDefaults } from '../../controllers/visibility';
import { GridIcon } from '../../icons/GridIcon';
import { Heading } from '../common/Heading';
import { asHeadingIcon, headingIconMaterial, headingIconWidth } from '../util/headingIcon';
import type { SlidersHeadingOptions } from './SlidersHeading';

/** Stands above samples of colours. */
export class SwatchesHeading extends Heading {
  constructor({ text = 'STANDARD COLORS', ...options }: Omit<SlidersHeadingOptions, 'icon'>) {
    const { controller, color } = options;
    const icon = new GridIcon({ unitsX: 5, unitsY: 3, material: headingIconMaterial(color) });
    icon.scale.setScalar(headingIconWidth(controller));
    super({
      ...withDefaults(options, { letterSpacing: 1 }),
      heading: text,
      iconArg: asHeadingIcon(icon, controller),
    });
  }
}

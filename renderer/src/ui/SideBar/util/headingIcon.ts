/*
 * Puts an icon into an animated holder that reports a fixed size, 14 or 27 wide and 16 high, and
 * makes materials for such icons. The icon itself is not scaled to that size, so it has to be
 * drawn to fit.
 */
import { BOTH_SIDES, makeMaterial } from '@talvino/engine';
import { type Color, MeshBasicMaterial, type Object3D } from 'three';
import type { ViewsAndUI } from '../../../controllers/ViewsAndUI';
import { colors } from '../../colors';
import { AnimatedObject3D } from '../../meshes/AnimatedObject3D';
import type { HeadingIcon } from '../common/Heading';

export const PHONE_ICON_WIDTH = 14;
const ICON_WIDTH = 27;

export const headingIconWidth = ({ mobile }: ViewsAndUI): number => (mobile ? PHONE_ICON_WIDTH : ICON_WIDTH);

/** The icons of all headings take the same room, so that the labels begin below each other. */
export const asHeadingIcon = (icon: Object3D, controller: ViewsAndUI): HeadingIcon =>
  Object.assign(new AnimatedObject3D().add(icon), { width: headingIconWidth(controller), height: 16 });

/**
 * three.js heeds a material's opacity only while `transparent` is set.
 */
export const headingIconMaterial = (color: Color | number = colors.darkGray): MeshBasicMaterial =>
  makeMaterial(MeshBasicMaterial, { ...BOTH_SIDES, color, transparent: true });

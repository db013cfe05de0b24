/*
 * Holds the palette as three.js colours made once and used by everyone, each with the number it
 * was made from. One more entry, `cast`, passes a colour or a plain number to the engine's
 * `colorWrap`.
 */
import { colorWrap } from '@talvino/engine';
import { Color } from 'three';

/** A colour of the palette is shared: to change one, take a copy. */
export type PaletteColor = Color & { readonly hex: number };

const shade = (hex: number): PaletteColor => Object.assign(new Color(hex), { hex });

/**
 * Some names share a value: `white` equals `grayLight`, and neither is 0xffffff.
 */
export const colors = {
  redDark: shade(0xb8352e),
  red: shade(0xd84315),
  gray: shade(0x7f7f7f),
  darkGray: shade(0x404040),
  black: shade(0x000000),
  grayLight: shade(0xe9e9e9),
  grayLighter: shade(0xfafafa),
  white: shade(0xe9e9e9),
  whiter: shade(0xfafafa),
  facebookBlue: shade(0x3b579d),
  yellow: shade(0xffff00),
  blueWin: shade(0x2e80c9),
  redLose: shade(0xc52510),
  blueSpeed: shade(0x2e80c9),
  redBrake: shade(0xb8352e),
  blueResults: shade(0x00baff),
  dividerLineGray: shade(0xd1d1d1),
  preloaderRingFill: shade(0xa6a6a6),
  lightGreen: shade(0x38e038),
  cast: (color: Color | number): Color => colorWrap(color),
};

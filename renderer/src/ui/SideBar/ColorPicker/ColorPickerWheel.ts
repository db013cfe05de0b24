/*
 * Recolours the wheels from their own swatches; the sliders write `topCoatFilterColor` alone, and
 * there is no chrome switch.
 */
import type { MenuParams } from '../types';
import { ColorPicker } from './ColorPicker';
import { wheelSwatches } from './standardSwatches';

export class ColorPickerWheel extends ColorPicker {
  constructor(params: MenuParams) {
    super({
      ...params,
      materialKey: 'wheels',
      swatchesLabel: 'WHEEL MATERIALS',
      slidersLabel: 'CUSTOM COLOR',
      colorKeysAffectedBySliders: ['topCoatFilterColor'],
      chromify: false,
      paintParams: wheelSwatches,
    });
  }
}

/*
 * Points the colour picker at the decals' paint, with its other defaults kept.
 */
import type { MenuParams } from '../types';
import { ColorPicker } from './ColorPicker';

export class ColorPickerDecal extends ColorPicker {
  constructor(params: MenuParams) {
    super({ ...params, materialKey: 'decalCarPaint', swatchesLabel: 'DECAL COLORS' });
  }
}

/*
 * Shows the colour menus at the kit's default menu size. The first three are complete menus, while
 * the last builds a column from the contents of a swatches panel.
 */
import { ColorPicker } from '../../SideBar/ColorPicker/ColorPicker';
import { ColorPickerLicensePlate } from '../../SideBar/ColorPicker/ColorPickerLicensePlate';
import { ColorPickerWheel } from '../../SideBar/ColorPicker/ColorPickerWheel';
import { SwatchesPanel } from '../../SideBar/ColorPicker/SwatchesPanel';
import { paintSwatches } from '../../SideBar/ColorPicker/standardSwatches';
import type { KitPageContent } from '../KitPage';
import { columnExample, menuExample } from '../menuExample';

/**
 * The panel's children are spread into a new array because three.js takes an object out of its old
 * parent's `children` when it gets a new one, which would upset a loop over the live list.
 */
export const colorPickers: KitPageContent = {
  background: 0xf7f7f7,
  rows: [
    {
      title: 'MENUS THAT COLOUR THE CAR',
      examples: {
        ColorPicker: menuExample(ColorPicker),
        ColorPickerWheel: menuExample(ColorPickerWheel),
        ColorPickerLicensePlate: menuExample(ColorPickerLicensePlate),
        'colours with a switch': columnExample((menu) => [
          ...new SwatchesPanel({ ...menu, paintParams: paintSwatches, toggleSwitch: 'CHROMIFY' }).children,
        ]),
      },
    },
  ],
};

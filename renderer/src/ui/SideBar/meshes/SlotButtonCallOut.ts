/*
 * Gives the shared slot button a set of defaults and adds no behaviour: white letters and icon on
 * a solid red ground, which the second set of colours turns into red on white.
 */
import { colors } from '../../colors';
import { withDefaults } from '../../controllers/visibility';
import { SlotButton, type SlotButtonOptions } from '../../meshes/SlotButton';

/** A filled button for what matters most on a screen. */
export class SlotButtonCallOut extends SlotButton {
  constructor(options: SlotButtonOptions) {
    super(
      withDefaults(options, {
        size: 11,
        weight: 'semibold',
        paddingY: 10,
        colorText: colors.white,
        colorIcon: colors.white,
        colorBg: colors.red,
        opacityBg: 1,
        colorOutline: colors.white,
        colorText2: colors.red,
        colorIcon2: colors.red,
        colorBg2: 0xffffff,
      }),
    );
  }
}

import { colors } from '../../colors';
import { withDefaults } from '../../controllers/visibility';
import { SlotButton as KitSlotButton, type SlotButtonOptions } from '../../meshes/SlotButton';

/** A red label in a red frame, which rolls over to a white ground. */
export class SlotButton extends KitSlotButton {
  constructor(options: SlotButtonOptions) {
    super(
      withDefaults(options, {
        colorText: colors.red,
        colorIcon: colors.red,
        colorOutline: colors.red,
        colorText2: colors.red,
        colorIcon2: colors.red,
        colorBg2: 0xffffff,
      }),
    );
  }
}

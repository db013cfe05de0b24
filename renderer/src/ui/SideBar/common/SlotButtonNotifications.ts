/*
 * Gives the slot button a red notification look and lets it ignore the column's margins.
 */
import { colors } from '../../colors';
import { withDefaults } from '../../controllers/visibility';
import { type SideBarSlotButtonOptions, SlotButton } from './SlotButton';

/** News, which span the whole column. */
export class SlotButtonNotifications extends SlotButton {
  constructor(options: SideBarSlotButtonOptions) {
    super(
      withDefaults(options, {
        text: 'CAR DOWNLOADED',
        size: 8,
        weight: 'semibold',
        paddingX: 30,
        paddingY: 15,
        iconSpriteSpacing: 15,
        colorText: 0xffffff,
        colorIcon: 0xffffff,
        colorBg: colors.red,
        opacityBg: 1,
        opacityOutline: 0,
      }),
    );
  }

  /**
   * Drops the inner width that a caller may pass: for 300 and 260 the button is laid out 300 wide.
   * A maxWidth below that still limits it.
   */
  override setWidth(outerWidth: number): void {
    super.setWidth(outerWidth, outerWidth);
  }
}

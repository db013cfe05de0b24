/*
 * Gives the slot button its Facebook look: white text and icon on a blue ground without an
 * outline, and blue for the second pair of text and icon colours.
 */
import { colors } from '../../colors';
import { withDefaults } from '../../controllers/visibility';
import { type SideBarSlotButtonOptions, SlotButton } from './SlotButton';

export class SlotButtonFacebook extends SlotButton {
  constructor(options: SideBarSlotButtonOptions) {
    // The look goes in as defaults beside the caller's options; layout and width limits come from
    // the parent class.
    super(
      withDefaults(options, {
        text: 'SIGNUP USING FACEBOOK',
        size: 8,
        weight: 'semibold',
        paddingX: 30,
        paddingY: 15,
        iconSpriteName: 'FB-f-Logo__white_144.png',
        iconSpriteSpacing: 8,
        offsetIconY: 2.5,
        colorText: 0xffffff,
        colorIcon: 0xffffff,
        colorBg: colors.facebookBlue,
        opacityBg: 1,
        opacityOutline: 0,
        colorText2: colors.facebookBlue,
        colorIcon2: colors.facebookBlue,
      }),
    );
  }
}

/*
 * Gathers the buttons of the side bar on one page: three columns of slot buttons, button bars and
 * text buttons, then a row of line icons. Each column is a function that columnExample receives
 * together with the number 270; it takes the kit's tools and returns the objects in a list. Two
 * buttons are wired to do something when selected, so that states other than the first can be seen
 * as well.
 */
import { smoothly } from '../../../util/smoothly';
import { colors } from '../../colors';
import { RollingSpriteIconButton } from '../../meshes/RollingSpriteIconButton';
import { ButtonBar } from '../../SideBar/common/ButtonBar';
import { HorizontalSlotButtonBar } from '../../SideBar/common/HorizontalSlotButtonBar';
import { HorizontalSlotButtonBar2 } from '../../SideBar/common/HorizontalSlotButtonBar2';
import { LocationButton } from '../../SideBar/common/LocationButton';
import { LogInOut } from '../../SideBar/common/LogInOut';
import { MicroTextButton } from '../../SideBar/common/MicroTextButton';
import { MicroTextButtonBar } from '../../SideBar/common/MicroTextButtonBar';
import { SlotButton } from '../../SideBar/common/SlotButton';
import { SlotButtonAndStatusText } from '../../SideBar/common/SlotButtonAndStatusText';
import { SlotButtonFacebook } from '../../SideBar/common/SlotButtonFacebook';
import { SlotButtonNotifications } from '../../SideBar/common/SlotButtonNotifications';
import { SlotButtonPartsCounter } from '../../SideBar/common/SlotButtonPartsCounter';
import { TopLocationsButton } from '../../SideBar/common/TopLocationsButton';
import { BackButton } from '../../SideBar/meshes/BackButton';
import { CloseButton } from '../../SideBar/meshes/CloseButton';
import { SlotButton as SlotButtonMesh } from '../../SideBar/meshes/SlotButton';
import { SlotButtonCallOut } from '../../SideBar/meshes/SlotButtonCallOut';
import type { KitPageContent } from '../KitPage';
import { columnExample } from '../menuExample';

/**
 * The bars in the middle column differ in what they are fed. HorizontalSlotButtonBar and ButtonBar
 * get finished button objects, while HorizontalSlotButtonBar2 gets the controller and plain data
 * with a text and a smallest and largest size for each button. In ButtonBar one word serves twice:
 * 'save' is the label and also picks the sprite customizer-save.png, so a new word needs a sprite
 * of that name.
 */
export const sideBarButtons: KitPageContent = {
  background: 0xe9e9e9,
  rows: [
    {
      title: 'BUTTONS OF MENUS',
      share: 4.5,
      examples: {
        'slot buttons': columnExample(({ controller }) => {
          // Kept in a variable because the button below changes it.
          const parts = new SlotButtonPartsCounter({ controller, text: 'ALL PARTS' });
          // This SlotButton comes from the common folder; the class of the same name from the
          // meshes folder is imported as SlotButtonMesh and used in the bars.
          const next = new SlotButton({ controller, text: 'COUNT OR NOT', maxWidth: 140 });
          // Each press moves the counter button above on to its next view, with smoothly as the
          // transition.
          next.onSelect = () => parts.showNextGui(smoothly);
          // SlotButtonAndStatusText takes two separate sets of parameters, so the controller goes
          // inside slotButtonParams and not beside it.
          return [
            parts,
            next,
            new SlotButtonFacebook({ controller, height: 50 }),
            new SlotButtonNotifications({ controller, height: 50 }),
            new SlotButtonAndStatusText({
              slotButtonParams: { controller, text: 'SIGN IN' },
              textParams: { text: 'Wrong password' },
            }),
          ];
        }, 270),
        'button bars': columnExample(
          ({ controller }) => [
            new HorizontalSlotButtonBar({
              height: 50,
              buttonsArray: [
                new SlotButtonMesh({
                  controller,
                  text: 'BACK',
                  iconSpriteName: 'icon-arrow-left.png',
                  iconScale: 0.5,
                  offsetIconY: 4,
                  weight: 'semibold',
                }),
                new SlotButtonCallOut({
                  controller,
                  text: 'NEXT',
                  iconSpriteName: 'icon-arrow-right.png',
                  iconScale: 0.5,
                  offsetIconY: 4,
                  weight: 'semibold',
                  iconRightSide: true,
                }),
              ],
            }),
            new HorizontalSlotButtonBar2({
              controller,
              height: 50,
              childSpacing: 10,
              buttonData: [
                { text: 'NO', sizeMin: 40, sizeMax: 60 },
                { text: 'YES', sizeMin: 40, sizeMax: 300 },
              ],
            }),
            new ButtonBar({
              height: 60,
              separators: true,
              buttons: ['save', 'share', 'race'].map(
                (name) =>
                  new RollingSpriteIconButton({
                    spriteData: controller.getSpriteData(`customizer-${name}.png`),
                    iconColor: colors.darkGray,
                    textColor: colors.darkGray,
                    labelString: name,
                    postScale: 1,
                  }),
              ),
            }),
          ],
          270,
        ),
        'words and places': columnExample((tools) => {
          // Needs a name of its own, since its handler refers back to it.
          const place = new LocationButton({
            ...tools,
            text: 'NEW YORK',
            color: colors.darkGray,
            colorActive: colors.red,
          });
          // Sets the opposite of the present state, so one press turns the button active and the
          // next turns it back.
          place.onSelect = () => place.setActive(!place.isActive);
          // In MicroTextButtonBar the texts and onSelects are lists of the same length: 'No
          // account?' stands beside undefined and has no handler, 'Create one!' beside a function
          // that does nothing.
          return [
            new MicroTextButton({ text: 'CREATE ONE NOW?', fontSize: 15, weight: 'semibold' }),
            new LogInOut(tools),
            new MicroTextButtonBar({
              ...tools,
              height: 30,
              align: 'left',
              texts: ['No account?', 'Create one!'],
              onSelects: [undefined, () => {}],
            }),
            place,
            new TopLocationsButton({ ...tools, text: 'TOP LOCATIONS' }),
          ];
        }, 270),
      },
    },
    {
      title: 'LINE ICONS',
      examples: {
        // A new icon is made on each call, as with the buttons above, so no mesh is shared between
        // two places.
        BackButton: () => new BackButton({ size: 12, thickness: 1 / 12 }),
        // Leaves size and lineThickness to the class; the example after it sets both.
        CloseButton: () => new CloseButton({ color: 0x656565 }),
        'CloseButton of 24': () => new CloseButton({ size: 24, lineThickness: 0.1, color: 0xd84315 }),
      },
    },
  ],
};

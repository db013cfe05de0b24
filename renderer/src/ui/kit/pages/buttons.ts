/*
 * Defines two pages of button examples as data: rows of labelled functions that build a widget
 * when they are given the kit's tools. Nothing is constructed when the module loads, because
 * sprites and the render region come from those tools. Examples that react to a press keep their
 * state in the widget itself, and their handlers read it back before changing it.
 */
import { smoothly } from '../../../util/smoothly';
import { DecalIcon } from '../../icons/DecalIcon';
import { ButtonBar } from '../../meshes/ButtonBar';
import { CheckBoxButton } from '../../meshes/CheckBoxButton';
import { CompassTargetButton } from '../../meshes/CompassTargetButton';
import { HamburgerIcon } from '../../meshes/HamburgerIcon';
import { HorizontalSlotButtonBar } from '../../meshes/HorizontalSlotButtonBar';
import { RollingSpriteIconButton } from '../../meshes/RollingSpriteIconButton';
import { RoundRollingIconButtonBar } from '../../meshes/RoundRollingIconButtonBar';
import { SlotButton } from '../../meshes/SlotButton';
import { TouchyDiamond } from '../../meshes/TouchyDiamond';
import { TouchyDot } from '../../meshes/TouchyDot';
import type { KitPageContent, KitTools } from '../KitPage';
import { touchable } from '../touchable';

/**
 * The sprite is looked up through the controller, so this can run only inside an example, once the
 * tools exist.
 */
const iconButton = ({ controller }: KitTools, sprite: string, labelString: string) =>
  new RollingSpriteIconButton({ spriteData: controller.getSpriteData(sprite), labelString, postScale: 1 });

/**
 * These buttons vary one thing at a time against `plain`: the icon and its side, the checked
 * state, the colours and the text.
 */
export const slotButtons: KitPageContent = {
  background: 0xe9e9e9,
  rows: [
    {
      title: 'SLOT BUTTON',
      examples: {
        plain: ({ controller }) => new SlotButton({ controller, text: 'PUSH ME' }),
        icon: ({ controller }) =>
          new SlotButton({ controller, text: 'SAVE', iconSpriteName: 'icon-save.png', offsetIconY: 4 }),
        'icon on the right': ({ controller }) =>
          new SlotButton({
            controller,
            text: 'NEXT',
            iconSpriteName: 'icon-right-arrow.png',
            iconRightSide: true,
            offsetIconY: 8,
          }),
        checked: ({ controller }) => {
          const button = new SlotButton({ controller, text: 'CHOSEN', paddingX: 40 });
          // The next state is worked out from the button's own value, so there is no second flag
          // that could disagree with it. Any value other than zero counts as checked.
          button.onSelect = () => {
            if (button.checkedValue.value) button.uncheck();
            else button.check();
          };
          // Starts out checked, so the first press unchecks it.
          button.check();
          return button;
        },
      },
    },
    {
      title: 'STATES AND COLOURS',
      examples: {
        rolled: ({ controller }) => {
          const button = new SlotButton({ controller, text: 'HELD' });
          // Forces the activity on from the start, so that the rolled look can be seen without a
          // pointer on the button.
          button.overrideActivity(true);
          return button;
        },
        setColor: ({ controller }) => {
          const button = new SlotButton({ controller, text: 'BLUE' });
          // Recolours a finished button, whereas `filled` below passes its colours to the
          // constructor.
          button.setColor(0x2e80c9);
          return button;
        },
        filled: ({ controller }) =>
          new SlotButton({
            controller,
            text: 'FILLED',
            colorText: 0xffffff,
            colorBg: 0x404040,
            opacityBg: 1,
          }),
        'changes its text': ({ controller }) => {
          const button = new SlotButton({ controller, text: 'FOLLOW', paddingX: 40 });
          // Compares with the current text, so presses go FOLLOW, UNFOLLOW, FOLLOW; any text other
          // than FOLLOW would lead back to FOLLOW.
          button.onSelect = () =>
            button.setText(button.getText() === 'FOLLOW' ? 'UNFOLLOW' : 'FOLLOW', false, smoothly);
          return button;
        },
      },
    },
    {
      title: 'HORIZONTAL SLOT BUTTON BAR',
      examples: {
        'shares 500 units': ({ controller }) => {
          // The bar takes plain records with a `text`, not finished buttons, so the list of
          // strings is mapped first.
          const buttonData = ['CANCEL', 'SAVE AS NEW', 'OVERWRITE'].map((text) => ({ text }));
          const bar = new HorizontalSlotButtonBar({ controller, buttonData });
          // The width belongs to the bar as a whole, and the three buttons have to share it.
          bar.setWidth(500);
          return bar;
        },
      },
    },
  ],
};

/**
 * The two round bars show what a button's record can leave out. In the second, `omitLabel` drops
 * both names, `save` keeps its dot in another colour, and `share` drops the dot as well.
 */
export const iconButtons: KitPageContent = {
  background: 0x404040,
  rows: [
    {
      title: 'ROUND ROLLING ICON BUTTON BAR',
      share: 1.2,
      examples: {
        'with names': (tools) =>
          new RoundRollingIconButtonBar({
            ...tools,
            buttonDatas: {
              save: { icon: 'customizer-save.png' },
              share: { icon: 'customizer-share.png' },
              race: { icon: 'customizer-race.png' },
              photo: { icon: 'customizer-photo-white.png' },
            },
          }),
        'without names': (tools) =>
          new RoundRollingIconButtonBar({
            ...tools,
            buttonDatas: {
              save: { icon: 'customizer-save.png', omitLabel: true, dotParams: { color: 0x2e80c9 } },
              share: { icon: 'customizer-share.png', omitLabel: true, dotParams: { omit: true } },
            },
          }),
      },
    },
    {
      title: 'BUTTON BAR OF ROLLING SPRITE ICON BUTTONS',
      share: 1.2,
      examples: {
        // This bar is given finished buttons, unlike the round bars above, which get records.
        separators: (tools) =>
          new ButtonBar(
            [
              iconButton(tools, 'capture-camera.png', 'photo'),
              iconButton(tools, 'capture-gif.png', 'film'),
              iconButton(tools, 'capture-share.png', 'share'),
            ],
            { spacing: 30, separators: true },
          ),
        HamburgerIcon: ({ controller, renderRegion }) => {
          const spriteData = controller.getSpriteData('icon-hamburger-garage.png');
          const icon = new HamburgerIcon({ controller, renderRegion, iconParams: { spriteData }, homeY: 0 });
          // A number with two digits shows how the counter copes with more than a single figure.
          icon.setNotificationCounter(39);
          return icon;
        },
      },
    },
    {
      title: 'SMALL ONES',
      examples: {
        CheckBoxButton: () => new CheckBoxButton({ size: 20, colorFalse: 0xffffff, hitAreaPadding: 8 }),
        CompassTargetButton: ({ renderRegion }) => new CompassTargetButton({ renderRegion, color: 0xffffff }),
        // The dots and the diamond go through `touchable`, while the check box and the compass
        // button in this row are used as they are.
        TouchyDot: ({ renderRegion }) =>
          touchable(new TouchyDot({ renderRegion, radius: 10, radius2: 8, radiusGrowth: 0.4 })),
        'TouchyDot, filled': ({ renderRegion }) =>
          touchable(
            new TouchyDot({
              renderRegion,
              radius: 10,
              radius2: 8,
              radius3: 5,
              color2: 0x2e80c9,
              radiusGrowth: 0.4,
            }),
          ),
        // The icon is passed as a class with its parameters rather than as an instance, so the
        // render region has to be given twice: once for the diamond and once inside `iconParams`.
        TouchyDiamond: ({ renderRegion }) =>
          touchable(
            new TouchyDiamond({
              renderRegion,
              width: 17,
              height: 17,
              thickness: 1.4,
              sizeGrowth: 0.3,
              iconClass: DecalIcon,
              iconParams: {
                materialParams: { renderRegion },
                geometryParams: { width: 13, height: 13, padding: 3, barThickness: 3, spacing: 1 },
              },
            }),
          ),
      },
    },
  ],
};

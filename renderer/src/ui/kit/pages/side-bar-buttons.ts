import { BackButton } from '../../SideBar/meshes/BackButton';
import { CloseButton } from '../../SideBar/meshes/CloseButton';
import { SlotButton } from '../../SideBar/meshes/SlotButton';
import { SlotButtonCallOut } from '../../SideBar/meshes/SlotButtonCallOut';
import type { KitPageContent } from '../KitPage';

export const sideBarButtons: KitPageContent = {
  background: 0xe9e9e9,
  rows: [
    {
      title: 'SLOT BUTTONS',
      examples: {
        SlotButton: ({ controller }) => new SlotButton({ controller }),
        SlotButtonCallOut: ({ controller }) => new SlotButtonCallOut({ controller, text: 'NEXT' }),
      },
    },
    {
      title: 'LINE ICONS',
      examples: {
        BackButton: () => new BackButton({ size: 12, thickness: 1 / 12 }),
        CloseButton: () => new CloseButton({ color: 0x656565 }),
        'CloseButton of 24': () => new CloseButton({ size: 24, lineThickness: 0.1, color: 0xd84315 }),
      },
    },
  ],
};

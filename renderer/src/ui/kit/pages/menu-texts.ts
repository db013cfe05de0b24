/*
 * Shows the texts, headings and rules of menus, mostly as columns built by `columnExample`.
 * `HeightTester` is a menu in its own right, so it goes through `menuExample` instead.
 */
import { Vector3 } from 'three';
import { SlidersIcon } from '../../icons/SlidersIcon';
import { CarNameLabel } from '../../SideBar/common/CarNameLabel';
import { FancyHeader } from '../../SideBar/common/FancyHeader';
import { Heading } from '../../SideBar/common/Heading';
import { InstructionLabel } from '../../SideBar/common/InstructionLabel';
import { InstructionLabelSmall } from '../../SideBar/common/InstructionLabelSmall';
import { PageBreak } from '../../SideBar/common/PageBreak';
import { SubTitle } from '../../SideBar/common/SubTitle';
import { Title } from '../../SideBar/common/Title';
import { HeightTester } from '../../SideBar/HeightTester';
import type { KitPageContent } from '../KitPage';
import { columnExample, menuExample } from '../menuExample';

/**
 * Spread into a title's parameters. `as const` keeps the type of `align` at 'left' rather than
 * string. The pivot's x goes with the alignment: 0 here, and 1 for the title on the right.
 */
const left = { align: 'left', pivot: new Vector3(0, 0.5) } as const;

/**
 * `iconArg` takes either a finished icon or the name of a sprite, and the two headings show one of
 * each.
 */
export const menuTexts: KitPageContent = {
  background: 0xd0d0d0,
  rows: [
    {
      title: 'TEXTS OF MENUS',
      examples: {
        'titles and rules': columnExample(() => [
          new Title({ text: 'TITLE' }),
          new SubTitle(),
          new PageBreak({ height: 20 }),
          new Title({ text: 'A LONG TITLE, WHICH GOES ON IN A SECOND LINE' }),
          new Title({ text: 'LEFT', ...left }),
          new Title({ text: 'RIGHT', align: 'right', pivot: { x: 1, y: 0.5 } }),
          new PageBreak({ scaleWidthFactor: 0.25 }),
          new InstructionLabelSmall(),
          new CarNameLabel({ text: 'Night Owl' }),
        ]),
        HeightTester: menuExample(HeightTester),
        'headings and paragraphs': columnExample(({ controller, margin }) => [
          new FancyHeader({ controller }),
          new Heading({ controller, margin, heading: 'HEADING', iconArg: slidersIcon(), pageBreak: true }),
          new PageBreak({ height: 20, thickness: 0 }),
          new Heading({ controller, margin, heading: 'WITH A SPRITE', iconArg: 'icon-badge.png' }),
          new InstructionLabel({ text: 'WRITE WHAT YOU LIKE,\nAND SEE WHAT IT LOOKS LIKE.' }),
        ]),
      },
    },
  ],
};

/**
 * Makes a new icon on every call, since a three.js object can have just one parent.
 */
function slidersIcon(): SlidersIcon {
  const icon = new SlidersIcon();
  icon.scale.set(14, 14, 1);
  return icon;
}

/*
 * Sorts the side bar's menus and the right-hand pages into three kit pages, each with its own
 * background. Each hands a map of classes to viewsExample, which returns a function that builds
 * the views once it gets the kit's tools.
 */
import { pageClasses } from '../../rightPageOverlays/pages';
import { raceMessages } from '../../rightPageOverlays/raceMessages';
import { sideBarContentClasses } from '../../SideBar/menus';
import type { KitPageContent } from '../KitPage';
import { viewsExample } from '../viewsExample';

/**
 * viewsExample calls box with the width and its own height of 320, so menus are resized with (222,
 * 320) instead of the default (0, 0, 222, 320).
 */
const MENU = { width: 222, margin: { x: 18, y: 18 }, box: (...size: number[]) => size };
const PAGE = { width: 445, margin: { x: 20, y: 24 } };

const { blank: _noMenu, heightTester: _forRooms, ...menus } = sideBarContentClasses;
// First those that stand still: a caret blinks.
const { NotificationVSChallenge, LoginEmail, PasswordReset, SignUpEmail, EditEmail, SaveCar, ...rest } =
  pageClasses;
/**
 * A page whose key is also in raceMessages stays out of darkPages.
 */
const messages = Object.keys(raceMessages);
const darkPages = Object.fromEntries(
  Object.entries(rest).filter(([name]) => name !== 'Blank' && !messages.includes(name)),
);

/** With the values that a new user starts with. */
export const sideBarMenus: KitPageContent = {
  background: 0xe9e9e9,
  rows: [{ title: 'MENUS OF THE SIDE BAR', examples: { menus: viewsExample(menus, MENU) } }],
};

export const accountPages: KitPageContent = {
  background: 0xfafafa,
  rows: [
    {
      title: 'PAGES WITH FIELDS',
      examples: {
        forms: viewsExample(
          { NotificationVSChallenge, LoginEmail, PasswordReset, SignUpEmail, EditEmail, SaveCar },
          PAGE,
        ),
      },
    },
  ],
};

export const racePages: KitPageContent = {
  background: 0x202020,
  rows: [{ title: 'PAGES OVER PICTURES', examples: { 'race and community': viewsExample(darkPages, PAGE) } }],
};

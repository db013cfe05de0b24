/*
 * Gathers the pages into one record and can cut it down to a single widget. The record's order
 * matters: its keys are listed as written, and the search for a label follows that order.
 */
import type { KitPageContent } from '../KitPage';
import { iconButtons, slotButtons } from './buttons';
import { car } from './car';
import { cells } from './cells';
import { colorPickers } from './color-pickers';
import { counters } from './counters';
import { fields } from './fields';
import { icons } from './icons';
import { menuTexts } from './menu-texts';
import { accountPages, racePages, sideBarMenus } from './menus';
import { pictures } from './pictures';
import { raceBars } from './race-bars';
import { raceDashboard } from './race-dashboard';
import { raceMessagePages } from './race-messages';
import { shapes } from './shapes';
import { sideBarButtons } from './side-bar-buttons';
import { moreSprites, sprites } from './sprites';
import { text } from './text';
import { typing } from './typing';
import { firstVisits, viewsOverCar } from './views';
import { waiting } from './waiting';

/** By the names in the kit's menu. */
export const kitPages: Record<string, KitPageContent> = {
  text,
  'slot buttons': slotButtons,
  'icon buttons': iconButtons,
  'side bar buttons': sideBarButtons,
  counters,
  'race bars': raceBars,
  'race dashboard': raceDashboard,
  'race messages': raceMessagePages,
  'menu texts': menuTexts,
  menus: sideBarMenus,
  'account pages': accountPages,
  'race pages': racePages,
  fields,
  'color pickers': colorPickers,
  shapes,
  icons,
  sprites,
  'more sprites': moreSprites,
  pictures,
  cells,
  typing,
  waiting,
  'over the car': viewsOverCar,
  'first visits': firstVisits,
  car,
};

/** One widget by itself, by the label that it has on its page. */
export function pageWithOnly(label: string): KitPageContent {
  // The first match wins, so a label used twice gives the earlier page's widget. The background
  // and `space` are carried over, so 'press it' from the car page still brings the part widget's
  // group with it; the row's `share` is not.
  for (const { background, rows, space } of Object.values(kitPages)) {
    for (const { title, examples } of rows) {
      const example = examples[label];
      if (example) return { background, space, rows: [{ title, examples: { [label]: example } }] };
    }
  }
  // A label that is not found throws, so a misspelt one does not open an empty page.
  throw new Error(`No page shows a widget that is called "${label}".`);
}

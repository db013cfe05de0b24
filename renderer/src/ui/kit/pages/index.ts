import type { KitPageContent } from '../KitPage';
import { iconButtons, slotButtons } from './buttons';
import { car } from './car';
import { icons } from './icons';
import { pictures } from './pictures';
import { shapes } from './shapes';
import { moreSprites, sprites } from './sprites';
import { text } from './text';
import { typing } from './typing';
import { waiting } from './waiting';

/** By the names in the kit's menu. */
export const kitPages: Record<string, KitPageContent> = {
  text,
  'slot buttons': slotButtons,
  'icon buttons': iconButtons,
  shapes,
  icons,
  sprites,
  'more sprites': moreSprites,
  pictures,
  typing,
  waiting,
  car,
};

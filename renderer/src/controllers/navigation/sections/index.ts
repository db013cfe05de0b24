import type { ViewsAndUI } from '../../ViewsAndUI';
import type { NavAction, NavDescriptor } from '../NavDescriptor';
import { accountSections } from './account';
import { captureSections } from './capture';
import { communitySections } from './community';
import { customizerSections } from './customizer';
import { raceSections } from './race';
import { shellSections } from './shell';

/** Sections and actions by name, as a module writes them down. */
export type SectionTable = Record<string, Partial<NavDescriptor> | NavAction>;

/** Every screen that the app has from the start; the parts' own sections follow the catalogue. */
export const sections = (controller: ViewsAndUI): SectionTable => ({
  ...shellSections(controller),
  ...customizerSections(controller),
  ...accountSections(controller),
  ...communitySections(controller),
  ...captureSections(controller),
  ...raceSections(controller),
});

/*
 * Puts a single SampleRace on a grey page, built from the kit's tools.
 */
import type { KitPageContent } from '../KitPage';
import { SampleRace } from '../SampleRace';

export const raceDashboard: KitPageContent = {
  background: 0x7f7f7f,
  rows: [{ title: 'RACE DASHBOARD', examples: { race: (tools) => new SampleRace(tools) } }],
};

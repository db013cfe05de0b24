/*
 * Steps through the race messages in viewsExample's default size, with BeginBrakeTest added to
 * their map.
 */
import { BeginBrakeTest, raceMessages } from '../../rightPageOverlays/raceMessages';
import type { KitPageContent } from '../KitPage';
import { viewsExample } from '../viewsExample';

export const raceMessagePages: KitPageContent = {
  background: 0x404040,
  rows: [
    {
      title: 'RACE MESSAGES',
      examples: { 'after a race': viewsExample({ ...raceMessages, BeginBrakeTest }) },
    },
  ],
};

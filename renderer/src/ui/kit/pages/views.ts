/*
 * Offers the views over the car and the tutorials for first visits, each group as one viewsExample
 * in its default size of 640 by 320.
 */
import { guiClasses } from '../../2d/views';
import { tutorialClasses } from '../../tutorials/tutorials';
import type { KitPageContent } from '../KitPage';
import { viewsExample } from '../viewsExample';

/**
 * Taking these two out by name leaves the others in views, so a view added to guiClasses appears
 * here by itself.
 */
const { blank: _noView, partCompatibility: _noPart, ...views } = guiClasses;
// First the one that stands still.
const { blank: _noTutorial, streetViewLocationsOverlay, ...tutorials } = tutorialClasses;

export const viewsOverCar: KitPageContent = {
  background: 0x404040,
  rows: [{ title: 'OVER THE CAR', examples: { 'views over the car': viewsExample(views) } }],
};

export const firstVisits: KitPageContent = {
  background: 0x202020,
  rows: [
    {
      title: 'FIRST VISITS',
      examples: { tutorials: viewsExample({ streetViewLocationsOverlay, ...tutorials }) },
    },
  ],
};

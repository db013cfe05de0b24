import type { AssetKind } from '../AssetKind';
import gif from './gif.json';
import hotSpots from './hot-spots.json';
import merchandise from './merchandise.json';
import partWidgets from './part-widgets.json';
import parts from './parts.json';
import race from './race.json';
import { createRails } from './rails';

const FILE = 'data/viewsAndUISettings.json';

/** From where everything is looked at, and where the controls lie that belong to places on the car. */
export const cameras: AssetKind = {
  name: 'cameras',
  stage: 'first',
  module: import.meta.url,
  files: () => [FILE],
  make(write) {
    const settings = {
      cameras: { ...parts, ...race, ...gif, ...merchandise },
      cameraRail: createRails(),
      views: ['orbit', 'grid', 'orbitMobile', 'garage'],
      focus: Object.keys(partWidgets).sort(),
      hotSpots,
      partWidgets,
    };
    write(FILE, JSON.stringify(settings));
  },
};

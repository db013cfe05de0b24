/*
 * Ties together what the race track needs: meshes that point into the drawn picture, its alpha,
 * the opponent's car as a guest, and the place that the car reflects.
 */
import { createSurrounding } from '../createSurrounding';
import { orderPlace } from '../tracing/Place';
import { drawAlpha, drawPicture } from './drawPicture';
import { ghost } from './ghostNode';
import { trackPlace } from './place';
import { scene } from './scene';
import { grade, settings } from './settings';

export const gameRaceTrack = createSurrounding({
  name: 'gameRaceTrack',
  stage: 'later',
  module: import.meta.url,
  settings,
  grade,
  scene,
  guests: { ghost },
  preparePlace: () => orderPlace(trackPlace, undefined),
  drawPicture,
  drawAlpha,
});

/*
 * Describes the night12 surrounding, which has its own scene and takes the car's shadow as a
 * guest; its place needs no data prepared beforehand.
 */
import { createSurrounding } from '../createSurrounding';
import { carShadow } from '../meshes/scene';
import { orderPlace } from '../tracing/Place';
import { night12Place } from './place';
import { scene } from './scene';
import { grade, settings } from './settings';

export const night12 = createSurrounding({
  name: 'night12',
  stage: 'first',
  module: import.meta.url,
  settings,
  grade,
  scene,
  guests: carShadow,
  preparePlace: () => orderPlace(night12Place, undefined),
});

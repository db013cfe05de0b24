/*
 * Hands the hall's traced light, meshes, grading and the car's shadow to `createSurrounding`; the
 * light is ordered only when `preparePlace` gets called.
 */
import { createSurrounding } from '../createSurrounding';
import { carShadow } from '../meshes/scene';
import { orderPlace } from '../tracing/Place';
import { garagePlace } from './place';
import { scene } from './scene';
import { grade, settings } from './settings';

export const garage = createSurrounding({
  name: 'garage',
  stage: 'later',
  module: import.meta.url,
  settings,
  grade,
  scene,
  guests: carShadow,
  preparePlace: () => orderPlace(garagePlace, undefined),
});

/*
 * Declares the tarmac surroundings; the place is ordered by its module, so that another thread can
 * make it.
 */
import { createSurrounding } from '../createSurrounding';
import { orderPlace } from '../tracing/Place';
import { tarmacPlace } from './place';
import { grade, settings } from './settings';

export const tarmac = createSurrounding({
  name: 'tarmac',
  stage: 'first',
  module: import.meta.url,
  settings,
  grade,
  preparePlace: () => orderPlace(tarmacPlace, undefined),
});

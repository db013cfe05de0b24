/*
 * Sets up the desert in two passes: the dunes are traced into a panorama first, and the lake's
 * place then takes that picture as its input.
 */
import { createSurrounding } from '../createSurrounding';
import { orderPlace } from '../tracing/Place';
import { tracePanorama } from '../tracing/tracePanorama';
import { createDunes, dunesPlace } from './dunes';
import { desertPlace } from './place';
import { grade, settings } from './settings';

export const desert = createSurrounding({
  name: 'desert',
  stage: 'later',
  module: import.meta.url,
  settings,
  grade,
  async preparePlace() {
    // Rows are as fine as columns: 13.008 degrees / 148 = 360 / 4096. The top at 11 degrees (sine
    // 0.191) must stay above the place's DUNES_TOP of 0.18.
    const frame = { eye: settings.eye, width: 4096, height: 148, top: 11, bottom: -2.008 };
    return orderPlace(desertPlace, {
      dunes: await tracePanorama(orderPlace(dunesPlace, createDunes()), frame),
    });
  },
});

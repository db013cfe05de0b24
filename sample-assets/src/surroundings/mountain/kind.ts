/*
 * Describes the mountain surrounding. Its peaks are traced into a panorama first, which the place
 * then reads.
 */
import { createSurrounding } from '../createSurrounding';
import { orderPlace } from '../tracing/Place';
import { tracePanorama } from '../tracing/tracePanorama';
import { mountainPlace } from './place';
import { createRange, rangePlace } from './range';
import { grade, settings } from './settings';

export const mountain = createSurrounding({
  name: 'mountain',
  stage: 'later',
  module: import.meta.url,
  settings,
  grade,
  thumbnail: -50,
  async preparePlace() {
    // The place reads from about -0.8 to 26.1 degrees (dy -0.0135 to 0.44), inside this frame.
    const frame = { eye: settings.eye, width: 4096, height: 320, top: 27, bottom: -2 };
    return orderPlace(mountainPlace, {
      peaks: await tracePanorama(orderPlace(rangePlace, createRange()), frame),
    });
  },
});

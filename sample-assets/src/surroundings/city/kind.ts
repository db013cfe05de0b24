/*
 * Traces the city in two passes: the distant buildings become a blurred panorama, which the roof's
 * place then reads as its backdrop. Blurring has to come before the hand-over.
 */
import { createSurrounding } from '../createSurrounding';
import { defocus } from '../light/defocus';
import { carShadow } from '../meshes/scene';
import { orderPlace } from '../tracing/Place';
import { tracePanorama } from '../tracing/tracePanorama';
import { cityPlace } from './place';
import { scene } from './scene';
import { grade, settings, skyline } from './settings';
import { skylinePlace } from './skyline';

export const city = createSurrounding({
  name: 'city',
  stage: 'later',
  module: import.meta.url,
  settings,
  grade,
  scene,
  guests: carShadow,
  async preparePlace() {
    const { top, bottom, blur } = skyline;
    // The height keeps pixels square: 40.08 degrees from bottom to top at 3072 / 360 pixels per
    // degree make 342.
    const frame = { eye: 0, width: 3072, height: 342, top, bottom };
    const panorama = await tracePanorama(orderPlace(skylinePlace, undefined), frame);
    defocus(panorama, blur);
    return orderPlace(cityPlace, { skyline: panorama });
  },
});

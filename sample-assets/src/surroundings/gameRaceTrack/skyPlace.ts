import type { PlaceSource } from '../tracing/Place';
import { createSky } from './createSky';

/** The sky alone: road and walls have strips of their own in the picture. */
export const trackSkyPlace: PlaceSource = {
  module: import.meta.url,
  create() {
    const look = createSky();
    return {
      isDetailed: (elevation) => elevation < 3,
      trace: ({ dx, dy, dz }, light) => look(dx, dy, dz, light),
    };
  },
};

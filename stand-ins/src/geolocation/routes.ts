import { DEFAULT_PLACE } from '../dealers/dealers';
import { Router } from '../http/Router';

/** Finds a device by its network: everybody on this machine is at the same place. */
export const geolocationRoutes = new Router({
  'POST /geolocation/v1/geolocate': () => ({
    accuracy: 2000,
    location: { lat: DEFAULT_PLACE.latitude, lng: DEFAULT_PLACE.longitude },
  }),
});

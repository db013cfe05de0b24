/*
 * Asks a geolocation service for the position and hands it on in the shape of the browser's own
 * geolocation answer, so that the same success and failure callbacks can serve both.
 */
import { deployment } from '@talvino/deployment/services';
import { time } from '@talvino/time';
import { settings } from '../settings';
import { Ajax } from '../util/Ajax';

interface Place {
  accuracy: number;
  location: { lat: number; lng: number };
}

/** Finds the device by its network, where the device cannot tell its own position. */
export function getPositionByNetwork(
  onSuccess?: (position: { coords: GeolocationCoordinates; timestamp: number }) => void,
  onFailure?: (error: Error) => void,
): void {
  const key = encodeURIComponent(settings.GOOGLE_MAP_APIKEY);
  const url = `${deployment.geolocationService}geolocation/v1/geolocate?key=${key}`;
  Ajax<Place>({ url, method: 'POST', json: {} }, (error, _response, place) => {
    // An answer without a location counts as a failure too, with an error made here.
    if (error || !place?.location) {
      console.warn('error on geocoding call');
      onFailure?.(error ?? new Error('The geolocation service gave no position.'));
      return;
    }
    const coords = {
      accuracy: place.accuracy,
      altitude: null,
      altitudeAccuracy: null,
      heading: null,
      latitude: place.location.lat,
      longitude: place.location.lng,
      speed: null,
    };
    // toJSON returns the plain coordinates without itself. The timestamp is the moment of the
    // answer.
    onSuccess?.({ coords: { ...coords, toJSON: () => coords }, timestamp: time.now() });
  });
}

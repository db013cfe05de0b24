/*
 * Turns the answer of findPlaces into an error-first callback, with separate errors for failure
 * and for no match.
 */
import type { GeocodeRequest, GeocodeResult } from '@talvino/renderer/controllers/data-provider/maps';
import { findPlaces } from './lookups';

/** Where an address, or a place that the maps know, lies. */
export function geocode(
  request: GeocodeRequest,
  callback: (error?: Error, results?: GeocodeResult[]) => void,
): void {
  // Used in the error texts only; the request itself is passed on whole.
  const wanted = request.address ?? request.placeId;
  void findPlaces(request, (results) => {
    if (!results) callback(new Error(`error geocoding ${wanted}`));
    else if (!results.length) callback(new Error(`no results for geocoding ${wanted}`));
    else callback(undefined, results);
  });
}

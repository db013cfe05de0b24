/*
 * Turns the answer of predictPlaces into an error-first callback.
 */
import type { PlacePrediction, PredictionOptions } from '@talvino/renderer/controllers/data-provider/maps';
import { predictPlaces } from './lookups';

/** Places that the user may mean by what is typed. */
export function autocompleteAddress(
  query: string,
  { bounds }: PredictionOptions,
  callback: (error?: Error, places?: PlacePrediction[]) => void,
): void {
  void predictPlaces(query, bounds, (places) => {
    // A missing list means the service failed, an empty one that nothing matched; both become
    // errors, so places handed on are never empty.
    if (!places) callback(new Error(`error geocoding search ${query}`));
    else if (!places.length) callback(new Error(`no results for search ${query}`));
    else callback(undefined, places);
  });
}

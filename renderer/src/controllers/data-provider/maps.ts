/*
 * Looks up addresses, place suggestions and panoramas, keeps good answers in memory, and reduces
 * suggestions to the places that have a panorama. The `google...` lookups throw unless replaced;
 * the `cached...` members reach them through `controller.dataProvider` at the time of the call, so
 * a replacement installed there takes effect. Filtering runs each place through the geocoder and
 * then the panorama lookup, and writes what it learns into the prediction itself. The street view
 * results are merely held for whoever asks.
 */
import { getTileUrl, type TileInformation } from '@talvino/panorama-tiles';
import { time } from '@talvino/time';
import type { LatitudeLongitude } from '../street-view/defaultStreetviewLocations';
import type { ViewsAndUI } from '../ViewsAndUI';

type Callback<T> = (error: Error | undefined, result?: T) => void;

export interface PanoramaOptions {
  radius?: number;
  /** Also panoramas that were taken indoors. */
  anySource?: boolean;
}

export interface Panorama {
  id: string;
  tiles?: TileInformation;
  latitude: number;
  longitude: number;
}

export interface GeocodeRequest {
  placeId?: string;
  address?: string;
}

export interface GeocodeResult {
  id: string;
  latitude: number;
  longitude: number;
}

export interface PlacePrediction {
  id: string;
  place_id: string;
  terms: { value: string }[];
  /**
   * This and `panorama` are missing at first; `findPanorama` fills them in.
   */
  location?: LatitudeLongitude;
  panorama?: Panorama;
}

export interface PredictionOptions {
  bounds?: { location: LatitudeLongitude; radius: number };
}

const DEFAULT_RADIUS = 50;
const noMaps = () => new Error('no google in global scope');

/** Puts a memory before a lookup: only good answers are kept, and a kept one comes on the next turn. */
function remembered<T>() {
  // Entries stay as long as the members do. The kept object itself is handed out, so a caller that
  // changes an answer changes it for later callers too.
  const answers = new Map<string, T>();
  return (key: string, lookUp: (callback: Callback<T>) => void, callback: Callback<T>) => {
    const known = answers.get(key);
    if (known !== undefined) {
      time.setTimeout(() => callback(undefined, known), 0);
      return;
    }
    // A failure is not kept, so the next call asks again. An empty list counts as an answer and is
    // kept. Two calls with the same key before the first answer both do the lookup.
    lookUp((error, result) => {
      if (!error && result !== undefined) answers.set(key, result);
      callback(error, result);
    });
  };
}

/** Places, addresses and panoramas. `mobile/src/maps/lookups.ts` replaces the lookups themselves. */
export function mapMembers(controller: ViewsAndUI) {
  const panoramas = remembered<Panorama>();
  const geocodes = remembered<GeocodeResult[]>();
  const predictions = remembered<PlacePrediction[]>();
  let streetViewResults: PlacePrediction[] | undefined;

  /** Finds out whether one can stand at a place. */
  const findPanorama = (prediction: PlacePrediction, done: (isThere: boolean) => void) => {
    const { dataProvider } = controller;
    dataProvider.cachedGeocode({ placeId: prediction.place_id }, (error, results) => {
      // Only the first geocoding result counts; an empty list means the place is dropped.
      const place = results?.[0];
      if (error || !place) {
        done(false);
        return;
      }
      // Set before the panorama is known, so a place keeps its location even when it turns out to
      // have no panorama.
      prediction.location = [place.latitude, place.longitude];
      dataProvider.cachedPanoramaByLocation(prediction.location, (noPanorama, panorama) => {
        prediction.panorama = panorama;
        done(!noPanorama);
      });
    });
  };

  return {
    googlePanoramaByLocation(
      _location: LatitudeLongitude,
      _options: PanoramaOptions,
      _callback: Callback<Panorama>,
    ): void {
      // Thrown at once rather than passed to the callback, so it also comes straight out of the
      // cached member that called it.
      throw noMaps();
    },
    googleGeocode(_request: GeocodeRequest, _callback: Callback<GeocodeResult[]>): void {
      throw noMaps();
    },
    googleAutoCompleteAddress(
      _query: string,
      _options: PredictionOptions,
      _callback: Callback<PlacePrediction[]>,
    ): void {
      throw noMaps();
    },
    /** The address of one tile of a panorama. */
    googlePanoramaUrl(id: string, tile: { x?: number; y?: number; zoom?: number } = {}): string {
      return getTileUrl(id, { ...tile, hosts: controller.paths.panoramaHosts, protocol: 'https' });
    },

    cachedGeocode(request: GeocodeRequest, callback: Callback<GeocodeResult[]>): void {
      // The key is the request's JSON, which depends on the order of properties. The same fields
      // in another order only cost one more lookup.
      geocodes(
        JSON.stringify(request),
        (answer) => controller.dataProvider.googleGeocode(request, answer),
        callback,
      );
    },
    cachedAutoCompleteAddress(
      query: string,
      options: PredictionOptions,
      callback: Callback<PlacePrediction[]>,
    ): void {
      predictions(
        JSON.stringify({ query, opt: options }),
        (answer) => controller.dataProvider.googleAutoCompleteAddress(query, options, answer),
        callback,
      );
    },
    cachedPanoramaByLocation(
      location: LatitudeLongitude,
      ...rest: [options: PanoramaOptions, callback: Callback<Panorama>] | [callback: Callback<Panorama>]
    ): void {
      // The options may be left out; the number of remaining arguments tells which form was used.
      const [options, callback] = rest.length === 2 ? rest : [{}, rest[0]];
      // Settles the radius for the key: a call without one and a call with 50 share an entry.
      const radius = typeof options.radius === 'number' ? options.radius : DEFAULT_RADIUS;
      panoramas(
        JSON.stringify({ location, radius }),
        (answer) => controller.dataProvider.googlePanoramaByLocation(location, options, answer),
        callback,
      );
    },

    /** Keeps the places that have a panorama, each once, in their order. */
    googleFilteredPanoramas(places: PlacePrediction[], callback: (places: PlacePrediction[]) => void): void {
      const found = new Set<PlacePrediction>();
      // Starts at the full count before any lookup begins, so even lookups that answer within the
      // call cannot finish early. Each must answer exactly once, or the callback would come too
      // soon or not at all.
      let waiting = places.length;
      const finish = () => {
        // Answers may arrive in any order, so the result is taken from the original list.
        const kept = places.filter((place) => found.has(place));
        // Keeps the first place of each id: a, b, a becomes a, b.
        callback(kept.filter(({ id }, i) => kept.findIndex((other) => other.id === id) === i));
      };
      // With no places no lookup would ever reach `finish`, so it is scheduled here.
      if (!waiting) {
        time.setTimeout(finish, 0);
        return;
      }
      for (const place of places) {
        findPanorama(place, (isThere) => {
          if (isThere) found.add(place);
          waiting--;
          if (!waiting) finish();
        });
      }
    },

    setDataStreetViewResults(results: PlacePrediction[]): void {
      streetViewResults = results;
    },
    getDataStreetViewResults: (): PlacePrediction[] | undefined => streetViewResults,
  };
}

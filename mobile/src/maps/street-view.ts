/*
 * Looks up panoramas, address predictions and geocodes, by a route that cocoonCheck decides at
 * each call. On the phone askHiddenPage gives the request a unique name, keeps a function under it
 * in __sv and calls the hidden context; answerMaps later passes the result to the function of that
 * name. On a plain page the lookup functions are called directly.
 */
import { cocoonCheck } from '@talvino/customizer/util/cocoon-check';
import { host } from '@talvino/host/host';
import type {
  GeocodeRequest,
  GeocodeResult,
  Panorama,
  PanoramaOptions,
  PlacePrediction,
  PredictionOptions,
} from '@talvino/renderer/controllers/data-provider/maps';
import type { LatitudeLongitude } from '@talvino/renderer/controllers/street-view/defaultStreetviewLocations';
import { withPatience } from '@talvino/time';
import { autocompleteAddress } from './google-autocomplete-address';
import { geocode } from './google-geocode';
import type { __sv as hiddenFunctions } from './hidden-maps';
import { findPanorama } from './lookups';
import type { Point } from './services';

type Callback<T> = (error?: Error, result?: T) => void;
type Service = keyof typeof hiddenFunctions;
/**
 * Drops the leading name from a hidden function's parameters: askHiddenPage makes the name itself,
 * so callers pass only the rest.
 */
type WithoutName<Args extends unknown[]> = Args extends [string, ...infer Rest] ? Rest : never;

const DEFAULT_RADIUS = 50;
const nothing = () => {};

/** How a request's answer is called, and what is said when there is none. */
const requests = {
  getPanoramaByLocation: { prefix: 'onPanoID', failure: 'could not find panorama by location' },
  getAutoComplete: { prefix: 'onAutoComplete', failure: 'could not autocomplete by location' },
  getGeocode: { prefix: 'onGeocode', failure: 'could not geocode by data' },
};

/** Who waits for an answer of the hidden page, by the name that it was asked with. */
export const __sv: Record<string, (result: unknown) => void> = {};
/**
 * One count for all three services, so two requests cannot share a name even when they ask the
 * same thing.
 */
let requestCount = 0;

/** For the hidden page. */
export function answerMaps(name: string, result: unknown): void {
  // One that comes too late was given up.
  if (Object.hasOwn(__sv, name)) __sv[name]!(result);
}

function askHiddenPage<T, S extends Service>(
  service: S,
  callback: Callback<T>,
  ...args: WithoutName<Parameters<(typeof hiddenFunctions)[S]>>
): void {
  const { prefix, failure } = requests[service];
  const name = `${prefix}${requestCount++}`;
  // Runs for an answer as well as for silence. The error it is given is ignored, since the caller
  // hears the service's own failure text. The name goes before the callback runs, so a repeated
  // answer finds nobody.
  const finish = withPatience<T>(name, (_error, result) => {
    delete __sv[name];
    if (result === undefined) callback(new Error(failure));
    else callback(undefined, result);
  });
  // Stands before the call, so that an answer cannot come before its receiver. A null means
  // nothing was found and becomes undefined, which ends as the failure; an empty list is still a
  // result.
  __sv[name] = (result) => finish(undefined, (result as T | null) ?? undefined);
  host.hiddenContext.call(service, name, ...args);
}

/** Options may be left out, and so may the callback. */
type OptionsAndCallback<Options, T> = [options?: Options, callback?: Callback<T>] | [callback: Callback<T>];

/**
 * Tells the two call forms apart by the first argument. With ('paris', callback) the rest is
 * [callback], which gives empty options and that callback; with nothing given, the answer goes to
 * a function that does nothing.
 */
function sort<Options extends object, T>([first, second]: OptionsAndCallback<Options, T>): {
  options: Partial<Options>;
  callback: Callback<T>;
} {
  return typeof first === 'function'
    ? { options: {}, callback: first }
    : { options: first ?? {}, callback: second ?? nothing };
}

const toPoint = (place: LatitudeLongitude | Point): Point =>
  Array.isArray(place) ? { lat: place[0], lng: place[1] } : place;

/**
 * Looks places up with the maps vendor. On the phone only the hidden page knows the vendor; a plain page asks by
 * itself.
 */
export const maps = {
  getPanoramaByLocation(
    place: LatitudeLongitude | Point,
    ...rest: OptionsAndCallback<PanoramaOptions, Panorama>
  ): void {
    const { options, callback } = sort(rest);
    // Tested by type and not by truth, so a radius of 0 stays 0 and only a missing one becomes 50.
    const radius = typeof options.radius === 'number' ? options.radius : DEFAULT_RADIUS;
    const anySource = options.anySource === true;
    const location = toPoint(place);
    if (cocoonCheck()) {
      askHiddenPage('getPanoramaByLocation', callback, location, radius, anySource);
      return;
    }
    void findPanorama(location, radius, anySource, (panorama) => {
      if (panorama) callback(undefined, panorama);
      else callback(new Error('could not get street view data'));
    });
  },

  getAutoComplete(query: string, ...rest: OptionsAndCallback<PredictionOptions, PlacePrediction[]>): void {
    const { options, callback } = sort(rest);
    if (cocoonCheck()) askHiddenPage('getAutoComplete', callback, options.bounds ?? null, query);
    else autocompleteAddress(query, options, callback);
  },

  getGeocode(request: GeocodeRequest, callback: Callback<GeocodeResult[]> = nothing): void {
    if (cocoonCheck()) askHiddenPage('getGeocode', callback, request);
    else geocode(request, callback);
  },
};

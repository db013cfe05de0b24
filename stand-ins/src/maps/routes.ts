/*
 * Answers the maps script and what it asks for: a place to stand at, suggestions, addresses and
 * pictures. The JSON answers come from the list of places through small converters that give the
 * same id, description and point everywhere. Tiles and photos go through one `Panoramas` that the
 * router's requests share, and with it the pictures already opened.
 */
import { readFile } from 'node:fs/promises';
import type { Assets } from '../assets';
import { anyNumber } from '../http/query';
import { type Request, Router } from '../http/Router';
import { findPageFile } from '../pages/files';
import { Panoramas } from './panoramas';
import { describe, findStandpoint, type Place, places, searchPlaces } from './places';

/** A panorama at its finest zoom. */
const TILES = { worldSize: { width: 13312, height: 6656 }, tileSize: { width: 512, height: 512 } };

const toPoint = ({ location: [lat, lng] }: Place) => ({ lat, lng });
const toPrediction = (place: Place) => ({
  id: place.id,
  place_id: place.id,
  description: describe(place),
  terms: [place.name, place.region, place.country].map((value) => ({ value })),
});
const toResult = (place: Place) => ({
  place_id: place.id,
  formatted_address: describe(place),
  geometry: { location: toPoint(place) },
});

/** The maps vendor: its script, what that asks, and the pictures of places. */
export function mapRoutes(assets: Assets): Router {
  const panoramas = new Panoramas(assets);
  /** Pictures are drawn into the app's canvas, whatever server it came from. */
  const share = ({ response }: Request) => {
    // Called only once the picture is there, so an error thrown while drawing does not get these
    // headers and is not kept for an hour.
    response.setHeader('Access-Control-Allow-Origin', '*');
    response.setHeader('Cache-Control', 'max-age=3600');
  };

  return new Router({
    'GET /services.js': async () => ({
      file: { type: 'text/javascript', bytes: await readFile(findPageFile('maps.js')!) },
    }),

    'GET /panorama': ({ query }) => {
      const place = findStandpoint(
        [anyNumber(query, 'lat'), anyNumber(query, 'lng')],
        anyNumber(query, 'radius'),
      );
      // Also the answer within the radius of a place that has no picture. Only a user farther away
      // is taken on to another place.
      if (!place) return { status: 'ZERO_RESULTS' };
      // A user's photo with the id `abc` is named `F:-abc`; the photo route below takes the id
      // after the dash, the tile route takes the bare id.
      const pano = place.photo ? `F:-${place.id}` : place.id;
      const location = { pano, description: describe(place), latLng: toPoint(place) };
      return { status: 'OK', result: { location, tiles: TILES } };
    },
    'GET /predictions': ({ query }) => ({
      status: 'OK',
      result: searchPlaces(query.get('input') ?? '').map(toPrediction),
    }),
    'GET /geocode': ({ query }) => {
      const id = query.get('placeId');
      // An id goes before an address. An unknown id, or neither of the two, gives an empty list
      // and still the status OK.
      const found = id ? places.filter((place) => place.id === id) : searchPlaces(query.get('address') ?? '');
      return { status: 'OK', result: found.map(toResult) };
    },

    'GET /tiles/cbk': async (request) => {
      const panorama = request.query.get('panoid') ?? '';
      // The order of the keys must match the names on the left; `x` is the column and `y` the row.
      const [zoom, x, y] = ['zoom', 'x', 'y'].map((key) => anyNumber(request.query, key));
      const file = await panoramas.tile(panorama, zoom!, x!, y!);
      share(request);
      return { file };
    },
    'GET /photos/-{id}/w{width}-h{height}-n-k-no/': async (request) => {
      const [id, width, height] = request.params;
      // Text that is no number becomes NaN here, which `photo` refuses with a 400.
      const file = await panoramas.photo(id!, Number(width), Number(height));
      share(request);
      return { file };
    },
  });
}

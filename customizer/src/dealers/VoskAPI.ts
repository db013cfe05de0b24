/*
 * Finds dealers near a place and looks up, for each of them, whether its stock holds a car like
 * the one in the query. VoskAPI checks the query and findDealers asks for the dealers; the colour
 * is then reduced to a paint code, and one inventory search per dealer runs in parallel. Each
 * request goes through `ask`, which rejects on an error or an answer without a Response, and one
 * rejection fails the whole result.
 */
import { deployment } from '@talvino/deployment/services';
import type { DealerRecord, InventoryVehicle, VehicleSearch } from '../model/records';
import { Ajax } from '../util/Ajax';

export interface DealerQuery {
  /** The paint's colour, as a hash sign and six hexadecimal digits. */
  color: string;
  model: string;
  body: string;
  latitude?: number;
  longitude?: number;
  lat?: number;
  lon?: number;
  /** Searched in place of the position. */
  zip?: string;
  radius?: number;
  count?: number;
}

/** The carmaker's paint codes. */
const PAINTS = [
  ['CY', 0xe43300],
  ['PQ', 0xe10010],
  ['UX', 0xbebfc1],
  ['J4', 0x0f1e8f],
  ['J7', 0x685e61],
  ['H3', 0xffd21e],
  ['NH', 0x152623],
  ['RR', 0xac1115],
  ['UA', 0x000000],
  ['G1', 0x000000],
  ['YZ', 0xffffff],
] as const;

const TRIMS = new Map([
  ['vimbra', ['K17-VIMBRA', 'K17-VIMBRAPREMIUM']],
  ['duxel', ['K17-DUXEL', 'K17-DUXELPREMIUM']],
  ['pelso', ['K17-PELSO']],
]);

/**
 * Both paths already carry a query, which is why `ask` can start each further term with "&".
 */
const DEALERS = 'dealer/Dealers.json?make=Vosk';
const INVENTORY =
  'inventory/Search.json?make=Vosk&model=Talvino&year=2015;2016;2017&showFeatureDetails=true&limit=3';

/**
 * Red, green and blue from 0 to 255: 0xe43300 becomes [228, 51, 0].
 */
const components = (color: number) => [color >> 16, (color >> 8) & 0xff, color & 0xff];

export function nearestPaintCode(color: string): string {
  const wanted = components(Number.parseInt(color.replace('#', ''), 16));
  let nearest: { code: string; distance: number } = { code: '', distance: Number.POSITIVE_INFINITY };
  for (const [code, paint] of PAINTS) {
    const distance = components(paint).reduce((sum, value, i) => sum + (value - wanted[i]!) ** 2, 0);
    // Squared distance is enough for comparing. Of two equal paints the earlier wins, so black
    // gives UA and never G1.
    if (distance < nearest.distance) nearest = { code, distance };
  }
  return nearest.code;
}

/** Asks for a path with its fixed terms, followed by those of the query. */
function ask<T>(path: string, query: Record<string, string | number | undefined>): Promise<T> {
  // Undefined terms are left out, since they would otherwise be sent as the word "undefined".
  const terms = Object.entries(query)
    .filter(([, value]) => value !== undefined)
    .map(([key, value]) => `&${key}=${encodeURIComponent(value!)}`);
  const url = deployment.dealerServices + path + terms.join('');
  return new Promise((resolve, reject) => {
    Ajax<{ Response?: T }>({ url, json: {} }, (error, _response, answer) => {
      if (error) console.error('Bad xhr request');
      if (!error && answer?.Response) resolve(answer.Response);
      else reject(error ?? new Error('The dealer service gave no answer that can be read.'));
    });
  });
}

function matchVehicles(vehicles: InventoryVehicle[], model: string, paint: string) {
  const trims = TRIMS.get(model);
  // For a model without known trims the result is undefined, which spreads to nothing: the search
  // then has neither trimMatch nor exteriorColorMatch.
  if (!trims) return undefined;
  const ofTrim = vehicles.filter(({ Trim }) => trims.includes(Trim.ID));
  return {
    trimMatch: ofTrim.length > 0,
    exteriorColorMatch: ofTrim.some(({ ImageToken }) => ImageToken.split('..')[1] === paint),
  };
}

async function searchInventory(dealer: DealerRecord, model: string, paint: string): Promise<VehicleSearch> {
  const { VehicleSearch: search } = await ask<{ VehicleSearch?: VehicleSearch }>(INVENTORY, {
    dealerPACode: dealer.PACode,
    postalCode: dealer.Address.PostalCode,
    exteriorColor: paint,
  });
  // The count arrives as text or not at all; a missing one counts as 0.
  const count = Number(search?.Counts?.Matching ?? 0);
  // A single vehicle comes as a bare object and several as a list; both end up as a list.
  const vehicles = [search?.Vehicles?.Vehicle ?? []].flat();
  return {
    ...search,
    bodyStyleMatch: count > 0,
    ...(count > 0 && matchVehicles(vehicles, model, paint)),
  };
}

/** Dealers near a place, each with whether it has cars in stock like this one. */
export function VoskAPI(query: DealerQuery): Promise<DealerRecord[]> {
  const { color, model, body } = query;
  // Thrown at once and not as a rejection, because this function is not async; a `catch` on the
  // promise would not see it.
  if (!color || !model || !body) throw new Error('needs model, color and body in options!');
  return findDealers(query);
}

async function findDealers(query: DealerQuery): Promise<DealerRecord[]> {
  const { color, model, zip, radius = 100, count = 3 } = query;
  const { Dealer: dealers } = await ask<{ Dealer: DealerRecord[] }>(DEALERS, {
    maxDealers: count,
    minDealers: count,
    ...(zip
      ? { postalCode: zip }
      : { latitude: query.lat ?? query.latitude, longitude: query.lon ?? query.longitude }),
    radius,
  });
  const paint = nearestPaintCode(color);
  const searches = await Promise.all(dealers.map((dealer) => searchInventory(dealer, model, paint)));
  // Promise.all keeps the order of the dealers, so index i belongs to the same dealer in both
  // lists.
  return dealers.map((dealer, i) => ({ ...dealer, VehicleSearch: searches[i] }));
}

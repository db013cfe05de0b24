import { anyNumber } from '../http/query';
import { Router } from '../http/Router';
import { DEFAULT_PLACE, findDealers } from './dealers';

const MAX_DEALERS = 25;
const TRIMS = ['K17-VIMBRA', 'K17-VIMBRAPREMIUM', 'K17-DUXEL', 'K17-DUXELPREMIUM', 'K17-PELSO'];

/** The carmaker's dealer search, and what each dealer has in stock. */
export const dealerRoutes = new Router({
  'GET /dealer/Dealers.json': ({ query }) => {
    const place = {
      latitude: anyNumber(query, 'latitude', DEFAULT_PLACE.latitude),
      longitude: anyNumber(query, 'longitude', DEFAULT_PLACE.longitude),
    };
    const count = Math.min(MAX_DEALERS, Math.max(0, anyNumber(query, 'maxDealers', 3)));
    return { Response: { Dealer: findDealers(place, count) } };
  },

  // Every dealer has a stock of its own, and the same one each time it is asked.
  'GET /inventory/Search.json': ({ query }) => {
    const dealer = anyNumber(query, 'dealerPACode', 0);
    const color = query.get('exteriorColor') ?? '';
    const stock = TRIMS.filter((_, i) => (dealer + i) % 3 !== 2).slice(0, anyNumber(query, 'limit', 3));
    const Vehicle = stock.map((ID) => ({ Trim: { ID }, ImageToken: `TALVINO..${color}..${ID}` }));
    return { Response: { VehicleSearch: { Counts: { Matching: stock.length }, Vehicles: { Vehicle } } } };
  },
});

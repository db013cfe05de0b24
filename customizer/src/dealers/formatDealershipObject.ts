import { deployment } from '@talvino/deployment/services';
import type { DealerCell } from '@talvino/renderer/grid/types';
import type { DealerRecord } from '../model/records';

/** A blank in the address of a map is a "+". */
const encode = (text: string) => encodeURIComponent(text).replaceAll('%20', '+');

/** Dealers as the lists show them; each leads to its place on a map. */
export function formatDealershipObject(dealers: DealerRecord[]): DealerCell[] {
  return dealers.map(({ Name, Address, Phone, Latitude, Longitude, VehicleSearch: search }) => ({
    labels: [
      Name,
      Address.Street1,
      `${Address.City}, ${Address.State} ${Address.PostalCode}`,
      Phone,
      search?.bodyStyleMatch ?? false,
      search?.exteriorColorMatch ?? false,
      search?.wheelMatch ?? false,
    ],
    data: { latitude: Latitude, longitude: Longitude, phone: Phone },
    url: `${deployment.mapSite}?q=${encode(Name.replace(/[,.]/g, ''))}&ll=${Latitude},${Longitude}`,
  }));
}

import type { DealerRecord } from '@talvino/customizer/model/records';

export interface Place {
  latitude: number;
  longitude: number;
}

/** Where somebody is taken to be whose place is not known. */
export const DEFAULT_PLACE: Place = { latitude: 42.3314, longitude: -83.0458 };

/** Made-up dealers, each at its distance (in degrees) from whoever asks. */
const DEALERS = [
  { name: 'Northgate Vosk', street: '1200 Northgate Avenue', phone: '555-0101', north: 0.04, east: 0.02 },
  { name: 'Harbor Street Vosk', street: '87 Harbor Street', phone: '555-0102', north: -0.07, east: 0.05 },
  { name: 'Vosk of Millbrook', street: '410 Old Mill Road', phone: '555-0103', north: 0.11, east: -0.12 },
  { name: 'Easton & Sons Vosk', street: '9 Market Square', phone: '555-0104', north: -0.18, east: -0.09 },
  { name: 'Lakeview Vosk', street: '2300 Lakeview Drive', phone: '555-0105', north: 0.26, east: 0.17 },
];

export function findDealers(
  { latitude, longitude }: Place,
  count: number,
  postalCode = '00000',
): DealerRecord[] {
  return DEALERS.slice(0, count).map(({ name, street, phone, north, east }, i) => ({
    PACode: `0${1000 + i}`,
    Name: name,
    Latitude: Number((latitude + north).toFixed(5)),
    Longitude: Number((longitude + east).toFixed(5)),
    Address: { Street1: street, City: 'Millbrook', State: 'MI', PostalCode: postalCode },
    Phone: phone,
  }));
}

/*
 * Places a fixed set of dealers around whatever position is asked for. findDealers adds each one's
 * offset to that position, so they are near the user anywhere, while streets and phone numbers
 * stay the same. Nothing is kept between calls, so equal arguments give equal answers.
 */
import type { DealerRecord } from '@talvino/customizer/model/records';

export interface Place {
  latitude: number;
  longitude: number;
}

/** Where a user is taken to be whose place is not known. */
export const DEFAULT_PLACE: Place = { latitude: 42.3314, longitude: -83.0458 };

/** Made-up dealers, each at its distance (in degrees) from the user. */
const DEALERS = [
  {
    name: 'Vosk Northgate',
    street: '1200 Marlowe Avenue',
    town: ['Fenwick', 'MI', '48201'],
    phone: '(313) 555-0142',
    north: 0.04,
    east: 0.02,
  },
  {
    name: 'Vosk of Harbor City',
    street: '88 Pier Street',
    town: ['Harbor City', 'MI', '48226'],
    phone: '(313) 555-0187',
    north: -0.07,
    east: 0.05,
  },
  {
    name: 'Lindgren Motors',
    street: '4410 Quarry Road',
    town: ['Alder Falls', 'OH', '43604'],
    phone: '(419) 555-0119',
    north: 0.11,
    east: -0.12,
  },
  {
    name: 'Easton & Sons Vosk',
    street: '9 Market Square',
    town: ['Millbrook', 'MI', '48117'],
    phone: '(734) 555-0163',
    north: -0.18,
    east: -0.09,
  },
  {
    name: 'Lakeview Vosk',
    street: '2300 Lakeview Drive',
    town: ['Port Ansel', 'MI', '48039'],
    phone: '(810) 555-0128',
    north: 0.26,
    east: 0.17,
  },
] as const;

/**
 * A count above five gives all five. It must not be negative, as slice() would then count from the
 * end. From the default place the first dealer lies at 42.3314 + 0.04 = 42.3714 and -83.0458 +
 * 0.02 = -83.0258; toFixed cuts the noise of the addition. Its code is the text "01000", with a
 * leading zero that a number would lose.
 */
export function findDealers({ latitude, longitude }: Place, count: number): DealerRecord[] {
  return DEALERS.slice(0, count).map(({ name, street, town, phone, north, east }, i) => ({
    PACode: `0${1000 + i}`,
    Name: name,
    Latitude: Number((latitude + north).toFixed(5)),
    Longitude: Number((longitude + east).toFixed(5)),
    Address: { Street1: street, City: town[0], State: town[1], PostalCode: town[2] },
    Phone: phone,
  }));
}

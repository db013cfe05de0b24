/*
 * Checks the way from a query to the dealers' cells: the choice of the paint code, the requests
 * sent, the merging of stock into dealers, failures, and the labels and map address. answerFetch
 * supplies the service's answers, and its list of requests lets the tests compare the exact
 * addresses.
 */
import { afterEach, expect, test, vi } from 'vitest';
import type { DealerRecord } from '../model/records';
import { answerFetch } from '../testing/answerFetch';
import { formatDealershipObject } from './formatDealershipObject';
import { type DealerQuery, nearestPaintCode, VoskAPI } from './VoskAPI';

afterEach(() => vi.unstubAllGlobals());

/**
 * The name holds an ampersand, a comma and a full stop on purpose, for the last test.
 */
const dealer = (PACode: string): DealerRecord => ({
  PACode,
  Name: 'Smith & Sons, Inc.',
  Latitude: 48.1,
  Longitude: 11.5,
  Address: { Street1: 'Main', City: 'Ville', State: 'MI', PostalCode: '80331' },
  Phone: '555',
});
const query: DealerQuery = { color: '#AC1115', model: 'duxel', body: 'b', lat: 48, lon: 11 };

// #DDDDDD is the close case: its squared distance to UX is 961 + 900 + 784 = 2645, and to white 3
// × 1156 = 3468.
test.each([
  ['#050505', 'UA'],
  ['#DDDDDD', 'UX'],
  ['#F0F0F0', 'YZ'],
])('the paint nearest to %s is %s', (color, code) => expect(nearestPaintCode(color)).toBe(code));

test('each dealer says whether it has cars like this one', async () => {
  // Dealer a has a single vehicle that is not in a list, and a count as text; dealer b has an
  // answer without any search.
  const stock: Record<string, object> = {
    a: {
      VehicleSearch: {
        Counts: { Matching: '2' },
        Vehicles: { Vehicle: { Trim: { ID: 'K17-DUXEL' }, ImageToken: 'T..RR..x' } },
      },
    },
    b: {},
  };
  const asked = answerFetch(({ url }) => {
    // Only inventory requests carry a dealer's code, so its absence marks the question for
    // dealers.
    const code = new URL(url, 'http://x').searchParams.get('dealerPACode');
    return { Response: code ? stock[code] : { Dealer: [dealer('a'), dealer('b')] } };
  });
  // The zip contains a term of its own, which must arrive encoded and not as a second radius.
  const found = await VoskAPI({ ...query, zip: '1&radius=9' });
  expect(found.map(({ VehicleSearch }) => VehicleSearch)).toEqual([
    expect.objectContaining({ bodyStyleMatch: true, trimMatch: true, exteriorColorMatch: true }),
    { bodyStyleMatch: false },
  ]);
  expect(asked.map(({ url }) => url)).toEqual([
    '/dealers/dealer/Dealers.json?make=Vosk&maxDealers=3&minDealers=3&postalCode=1%26radius%3D9&radius=100',
    ...['a', 'b'].map(
      (code) =>
        `/dealers/inventory/Search.json?make=Vosk&model=Talvino&year=2015;2016;2017&showFeatureDetails=true&limit=3&dealerPACode=${code}&postalCode=80331&exteriorColor=RR`,
    ),
  ]);
});

test('one failed search fails them all, and a question without a car is none', async () => {
  // Keeps the message that `ask` logs on an error out of the test's output.
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const asked = answerFetch(({ url }) =>
    url.includes('dealerPACode=b')
      ? new Response('', { status: 500 })
      : { Response: { Dealer: [dealer('a'), dealer('b')] } },
  );
  await expect(VoskAPI(query)).rejects.toThrow('500');
  // With no zip in the query, the position is sent.
  expect(asked[0]?.url).toContain('&latitude=48&longitude=11&');
  // Wrapped in a function because the error is thrown before there is a promise.
  expect(() => VoskAPI({ ...query, color: '' })).toThrow('needs model, color and body in options!');
});

test('a dealer’s name reaches the map whole', () => {
  const [cell] = formatDealershipObject([dealer('a')]);
  // The three false values stand for a dealer whose stock was not searched.
  expect(cell?.labels).toEqual(['Smith & Sons, Inc.', 'Main', 'Ville, MI 80331', '555', false, false, false]);
  expect(cell?.url).toMatch(/\?q=Smith\+%26\+Sons\+Inc&ll=48\.1,11\.5$/);
});

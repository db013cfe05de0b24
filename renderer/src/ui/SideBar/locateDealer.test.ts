/*
 * Tests locateDealer from the position request to what the user is told, with geolocation,
 * controller and clock all replaced. Alerts, the stored dealers and page changes go into one list,
 * so each case checks their content and their order together.
 */
import { host } from '@talvino/host/host';
import { ManualTime, useTimeSource } from '@talvino/time';
import { afterEach, expect, test, vi } from 'vitest';
import type { ViewsAndUI } from '../../controllers/ViewsAndUI';
import { locateDealer } from './locateDealer';

const DEALER = { name: 'Northgate' };

afterEach(() => {
  useTimeSource();
  vi.restoreAllMocks();
});

interface Case {
  /** Milliseconds until the phone knows where it is; never without. */
  delay?: number;
  /**
   * An empty list means a search that found nothing; leaving it out makes the search fail.
   */
  dealers?: object[];
  section?: string;
  shown: (string | object)[];
}

// In the last case the position comes after 9000, when the user has already been told that it
// could not be found. The dealers must then neither be stored nor opened.
test.each<[string, Case]>([
  ['dealers are shown', { delay: 100, dealers: [DEALER], shown: [[DEALER], 'dealershipSummary'] }],
  ['nobody sells such cars here', { delay: 100, dealers: [], shown: ['No dealers found near you.'] }],
  ['the search fails', { delay: 100, shown: ['The dealers could not be reached. Please try again.'] }],
  ['the phone does not know', { shown: ["Couldn't get current location!"] }],
  [
    'the answer comes when the user has gone on',
    { delay: 9000, dealers: [DEALER], section: 'garageUi', shown: ["Couldn't get current location!"] },
  ],
])('%s', async (_name, { delay, dealers, section = 'carSummary', shown }) => {
  const clock = new ManualTime();
  useTimeSource(clock);
  const coords = { latitude: 1, longitude: 2 } as GeolocationCoordinates;
  vi.spyOn(host.geolocation, 'getCurrentPosition').mockImplementation((answer) => {
    // Without a delay neither callback is called, as with a phone that stays silent.
    if (delay) clock.setTimeout(() => answer({ coords } as GeolocationPosition), delay);
  });
  const told: (string | object)[] = [];
  const tell = (what: string | object) => void told.push(what);
  const now = (done: () => void) => done();
  const busy = vi.fn();
  const controller = {
    alert: tell,
    pleaseWait: { show: now, hide: (done: () => void) => busy(done()) },
    userData: { data: { currentLocation: coords }, changeCurrentLocation() {} },
    navigation: { getCurrentSectionName: () => section, go: tell },
    dataProvider: { getCurrentCar: () => ({ model: 'duxel' }), setDataDealershipSummary: tell },
    VoskApi: Object.assign(
      () => (dealers ? Promise.resolve(dealers) : Promise.reject(new Error('offline'))),
      { formatDealershipObject: (found: object[]) => found },
    ),
  };
  locateDealer(controller as unknown as ViewsAndUI);
  // Goes past the longest delay of 9000, so the late answer arrives within the test too.
  clock.advance(10_000);
  // The dealer search settles through promises, which the manual clock does not drive, so the
  // check is repeated until they are through.
  await vi.waitFor(() => expect(told).toEqual(shown));
  // The page is free again.
  expect(busy).toHaveBeenCalledOnce();
});

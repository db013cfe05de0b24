/*
 * Checks the phone's side of the maps lookups, with the call to the hidden page replaced by a spy
 * and time moved by hand. The first test looks at what goes out: services, arguments and numbered
 * names. The second plays the hidden page, answering by those names through answerMaps. Both share
 * the module's counter and its __sv record, so each has to leave no request waiting.
 */
import { host } from '@talvino/host/host';
import { ManualTime, useTimeSource } from '@talvino/time';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { __sv, answerMaps, maps } from './street-view';

let clock: ManualTime;
const forward = vi.spyOn(host.hiddenContext, 'call').mockImplementation(() => {});
/** What the hidden page was asked, with the names that the answers go to. */
const asked = () =>
  forward.mock.calls.map(([service, name, ...args]) => ({ service, name: String(name), args }));

beforeEach(() => {
  clock = new ManualTime();
  useTimeSource(clock);
  forward.mockClear();
});
afterEach(() => useTimeSource());

test('requests are numbered in their order, whatever they ask', () => {
  maps.getPanoramaByLocation([48.8594282, 2.2940661]);
  maps.getGeocode({ placeId: 'p' });
  maps.getAutoComplete('paris', { bounds: { location: [1, 2], radius: 30 } });
  maps.getAutoComplete('paris', () => {});
  maps.getPanoramaByLocation({ lat: 1, lng: 2 }, { radius: 0, anySource: true });
  expect(asked().map(({ service, args }) => [service, ...args])).toEqual([
    ['getPanoramaByLocation', { lat: 48.8594282, lng: 2.2940661 }, 50, false],
    ['getGeocode', { placeId: 'p' }],
    ['getAutoComplete', { location: [1, 2], radius: 30 }, 'paris'],
    ['getAutoComplete', null, 'paris'],
    ['getPanoramaByLocation', { lat: 1, lng: 2 }, 0, true],
  ]);
  // The counter belongs to the module and is not reset, so the numbers are compared with the first
  // one seen, not with zero.
  const names = asked().map(({ name }) => name);
  const first = Number(/\d+$/.exec(names[0]!));
  const prefixes = ['onPanoID', 'onGeocode', 'onAutoComplete', 'onAutoComplete', 'onPanoID'];
  expect(names).toEqual(prefixes.map((prefix, i) => `${prefix}${first + i}`));
  // Lets the five unanswered requests run out, else they would still stand in __sv when the next
  // test expects it empty.
  clock.advance(60_000);
});

test('answers find their request in any order, each once; silence ends in an error', () => {
  const [found, missing, silent] = [vi.fn(), vi.fn(), vi.fn()];
  maps.getPanoramaByLocation([1, 2], found);
  maps.getGeocode({ address: 'nowhere' }, missing);
  maps.getAutoComplete('x', {}, silent);
  const [first, second, third] = asked().map(({ name }) => name);
  const panorama = { id: 'p' };
  answerMaps(second!, null);
  answerMaps(first!, panorama);
  // The first answer has removed the name, so this second one reaches nobody and found keeps its
  // single call.
  answerMaps(first!, null);
  clock.advance(60_000);
  answerMaps(third!, [panorama]);
  expect(found.mock.calls).toEqual([[undefined, panorama]]);
  expect(missing.mock.calls).toEqual([[new Error('could not geocode by data')]]);
  expect(silent.mock.calls).toEqual([[new Error('could not autocomplete by location')]]);
  expect(__sv).toEqual({});
});

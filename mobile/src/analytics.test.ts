/*
 * Tests the analytics forwarder with a mocked host and a clock moved by hand, reading what was
 * sent from the calls to the hidden page. The queue and the started flag live in the module, so a
 * fresh copy is loaded before each test.
 */
import { host } from '@talvino/host/host';
import type { AnalyticsTag } from '@talvino/renderer/controllers/analytics/AnalyticsController';
import { ManualTime } from '@talvino/time';
import { beforeEach, expect, test, vi } from 'vitest';

vi.mock('@talvino/host/host', () => ({
  host: { hiddenContext: { call: vi.fn() }, getAdvertisingIdentifier: undefined },
}));

const time = new ManualTime();
let analytics: typeof import('./analytics').analytics;
const tag = (pageName: string): AnalyticsTag => ({ pageName, sProps: {}, eVars: {}, events: {} });
const sent = () => vi.mocked(host.hiddenContext.call).mock.calls.map(([, message]) => message);

beforeEach(async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  vi.mocked(host.hiddenContext.call).mockClear();
  host.getAdvertisingIdentifier = undefined;
  // Each test starts a new app.
  vi.resetModules();
  // The reset also renews the time module, so the manual clock goes into the copy that analytics
  // is about to import.
  const { useTimeSource } = await import('@talvino/time');
  useTimeSource(time);
  ({ analytics } = await import('./analytics'));
});

test('what is reported before the hidden page stands is sent then, as it was, in its order', () => {
  const first = { ...tag('home'), events: { event14: 'x', event43: 'x' } };
  analytics(first);
  // The queue holds a clone, so this change must not show.
  first.pageName = 'changed';
  analytics(tag('second'));
  expect(sent()).toEqual([]);
  analytics.start();
  analytics.start();
  // Starting sends the first tag at once; the second waits for a timer of 0 ms.
  time.advance(10);
  expect(sent()).toEqual([
    { pageName: 'home', sProps: {}, eVars: {}, events: 'event14,event43,' },
    { pageName: 'second', sProps: {}, eVars: {}, events: '' },
  ]);
});

test('the device is named by a digest only, and may keep its name', () => {
  // Set before the start, which reads it once.
  host.getAdvertisingIdentifier = () => 'ab-1';
  analytics.start();
  analytics(tag('home'));
  expect(sent()).toMatchObject([{ idfa: expect.stringMatching(/^[0-9a-f]{32}$/) }]);
});

test('without the hidden page everything is dropped', () => {
  analytics(tag('home'));
  analytics.enabled = false;
  analytics.start();
  analytics(tag('next'));
  time.advance(10);
  expect(sent()).toEqual([]);
});

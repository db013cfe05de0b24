/*
 * Runs the sink and the desktop reporter against a test page that records what is sent. Each test
 * reads the recorded hits back and compares their names and variables.
 */
import { AnalyticsDesktop } from '@talvino/customizer/AnalyticsDesktop';
import { beforeEach, expect, test, vi } from 'vitest';
import { AnalyticsObject, type Hit } from '../measurement/AnalyticsObject';
import { TestPage } from '../testing/TestPage';
import { createSink } from './createSink';

// The sink logs the whole analytics object for each message that it sends.
beforeEach(() => void vi.spyOn(console, 'debug').mockImplementation(() => {}));

function start() {
  const page = new TestPage();
  const s = new AnalyticsObject({ page, server: '/analytics', reportSuites: 'suite', account: {} });
  return { page, s, sink: createSink(s, () => {}), hits: () => page.sent.map(({ body }) => body as Hit) };
}

test('links and pages are sent with the variables that they name; the others stay', () => {
  const { s, sink, hits } = start();
  sink({
    pev2: 'a link',
    eVars: { eVar3: 'x' },
    sProps: { prop5: '', prop6: 'y' },
    events: 'event14,event43,',
  });
  expect(s).toMatchObject({ linkTrackVars: 'eVar3,prop5,prop6,channel,hier1', linkTrackEvents: '' });
  // This report names prop5 alone, so eVar3 and prop6 move from the hit's variables to its others,
  // with the texts that the first report left.
  sink({ sProps: { prop5: '' } });
  expect(hits()).toMatchObject([
    {
      kind: 'link',
      name: 'a link',
      events: 'event14,event43,',
      variables: { eVar3: 'x', prop5: '', prop6: 'y' },
    },
    { kind: 'page', name: '', events: '', variables: { prop5: '' }, others: { eVar3: 'x', prop6: 'y' } },
  ]);
});

test('what counts once is sent once for each name', () => {
  const { sink, hits } = start();
  // The second and fourth are dropped although save came between them, because the filter keeps
  // all names and not just the latest.
  for (const pev2 of ['dashboard', 'dashboard', 'save', 'dashboard']) sink({ pev2, once: true });
  expect(hits().map(({ name }) => name)).toEqual(['dashboard', 'save']);
});

test('advertisers hear only of what names them exactly', () => {
  const { page, sink } = start();
  // With a blank behind each colon the key matches neither text that firePixels looks for, so only
  // the hit goes out.
  sink({ pageName: 'home', 'AdLens: 1st call: cat': 'tcexp' });
  expect(page.sent).toHaveLength(1);
  // Object.assign gets the undeclared key past the type check that an object literal would fail.
  sink(Object.assign({ pageName: 'home', idfa: 'a1' }, { 'Double Click:1st call:cat': 'share' }));
  expect(page.sent.at(-1)!.address).toMatch(
    /\/activity;src=100;type=talvino;dc_muid=a1;cat=share;u1=vosktalvino;u2=0;.*;u10=;ord=[\d.e+]+\?$/,
  );
});

test('a page without the measuring library says so and goes on', () => {
  const warn = vi.fn();
  createSink(undefined, warn)({ pageName: 'home' });
  expect(warn).toHaveBeenCalledExactlyOnceWith(expect.stringContaining('no analytics included in app'));
});

test('a desktop page measures by itself, and leaves out what has no name or comes again', () => {
  const { s, hits } = start();
  const report = AnalyticsDesktop(s);
  report({ props: { prop5: 'x' } });
  // The report above has no name and the second one here repeats home, so the only hit carries y.
  for (const prop5 of ['y', 'z'])
    report({ pageName: 'home', sProps: { prop5 }, events: { event1: 'x', event2: 'x' }, once: true });
  expect(hits()).toMatchObject([{ name: 'home', events: 'event1,event2,', variables: { prop5: 'y' } }]);
});

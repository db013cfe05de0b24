/*
 * Runs the configured site against a TestPage and a clock moved by hand, and judges it by what
 * comes out: requests, frames, written cookies and the variables left on the analytics object.
 * Most tests open a page, send hits through view or the media module, and then read that state.
 * Visits are remembered in the page's cookies, so several views on one page belong to one visitor,
 * and moving the clock more than 30 minutes between them starts a new visit.
 */
import { deployment } from '@talvino/deployment/services';
import { ManualTime, useTimeSource } from '@talvino/time';
import { beforeEach, describe, expect, test } from 'vitest';
import type { AnalyticsObject, Hit } from '../measurement/AnalyticsObject';
import { readCookie } from '../measurement/cookies';
import { TestPage } from '../testing/TestPage';
import { configureSite } from './configureSite';
import { containsEvent } from './helpers';
import { isInternal, trafficsource } from './trafficSource';
import { finCookieVal, setRegionVariables, updateCookie } from './visitorCookies';

const MINUTE = 60_000;
const SITE = 'https://vosk.example/cars';
let clock: ManualTime;

beforeEach(() => {
  // Months count from zero, so 5 is June. The time is local, as in popDT, which makes "20150612
  // 18" of it in any time zone.
  clock = new ManualTime(new Date(2015, 5, 12, 18, 5).getTime());
  useTimeSource(clock);
  // Vitest runs a function returned from beforeEach as cleanup after the test.
  return () => useTimeSource();
});

const open = (address?: string, referrer?: string) => {
  const page = new TestPage(address, referrer);
  return { page, ...configureSite(page) };
};
/**
 * The same list also holds the requests to "/signals", so hits are picked out by the end of their
 * address.
 */
const hitsOf = ({ sent }: TestPage) =>
  sent.filter(({ address }) => address.endsWith('/hits')).map(({ body }) => body as Hit);

/** Sends a page view about these variables, and tells what stood in them then. */
function view(s: AnalyticsObject, variables: Partial<AnalyticsObject> = {}): AnalyticsObject {
  // The object keeps its variables from one view to the next. Without emptying events first,
  // event17 of an earlier hit would still be found; variables comes last so that a test can set
  // its own events.
  Object.assign(s, { events: '' }, variables);
  s.t();
  return s;
}

// From the banner row on, most rows carry parameters of lower rank too, which fixes the order of
// the checks in camp. The Google search for vosk-parts.example contains a sister site's host, yet
// counts as a search because trafficsource asks refSearch before it settles on the sister site.
test.each([
  ['', '', 'typed-bookmarked'],
  ['', 'https://www.google.de/search?q=red+car', 'search-natural'],
  ['', 'https://www.google.com/search?q=vosk-parts.example', 'search-natural'],
  ['', 'https://vosk-parts.example/wheels', 'qtr:vosk-parts.example'],
  ['', 'https://m.facebook.com/', 'social'],
  ['', 'https://somebody.example/', 'natural-referrer'],
  ['?referrer=https%3A%2F%2Ftwitter.com%2Fa', '', 'social'],
  ['?bannerid=1&emailid=2&searchid=3', 'https://www.google.com/', 'banner'],
  ['?emailid=2&searchid=3', '', 'email'],
  ['?SEARCHID=3&scmp=4', '', 'search-paid'],
  ['?scmp=4&qtrcmp=5', '', 'social-placement'],
  ['?qtrcmp=spring-tier2', '', 'qtr:tier2'],
  ['?qtrcmp=spring', '', 'qtr:other'],
])('a visit to "%s" from "%s" counts as %s', (query, referrer, label) => {
  expect(trafficsource(open(SITE + query, referrer).s)).toBe(label);
});

// Just the host is compared: in the last row the site's name stands in the path, which is cut off
// at the first slash.
test.each([
  ['', false],
  ['https://www.vosk.example/a', true],
  ['http://news.example/vosk.example', false],
])('a referrer "%s" is internal: %s', (referrer, isSo) => {
  expect(isInternal(open(SITE, referrer).s)).toBe(isSo);
});

test.each([
  [SITE, deployment.analytics.vehicleSite.reportSuites],
  ['https://www.support.vosk.example/a', 'vosksupport'],
  ['https://test.support.vosk.example/a', 'vosksupportdev'],
  ['https://other.example/?from=support.vosk.example', 'vosksupportdev'],
])('%s reports to %s', (address, suites) => {
  expect(open(address).s.reportSuites).toBe(suites);
});

test('only the first hit of a visit tells where it comes from', () => {
  const { page, s } = open();
  // Three signs of a new visit: event17 in the current events, the frames so far and the hits so
  // far.
  const starts = () => [containsEvent(s, 'event17'), page.frames.length, hitsOf(page).length];
  expect(view(s)).toMatchObject({
    eVar8: 'typed-bookmarked',
    prop48: 'typed-bookmarked',
    eVar36: '20150612 18',
  });
  expect(starts()).toEqual([true, 1, 1]);
  expect(page.frames[0]).toMatch(
    /^http:\/\/\S*\/activityi;src=100;type=talvino;cat=adobesvi;u2=[0-9A-F]{16}-[0-9A-F]{16};ord=[\d.e+]+\?$/,
  );
  expect(s.prop60).toBe(readCookie(page, 's_fid'));
  for (let i = 0; i < 3; i++) {
    // The three steps add up to an hour, but each hit renews the visit, so no gap reaches 30
    // minutes.
    clock.advance(20 * MINUTE);
    view(s);
  }
  expect(starts()).toEqual([false, 1, 4]);
  clock.advance(31 * MINUTE);
  view(s);
  expect(starts()).toEqual([true, 2, 5]);
});

test('without cookies every hit starts a visit, and nothing breaks', () => {
  const { page, s } = open(`${SITE}?campid=spring`);
  page.keepsCookies = false;
  // Nothing can be remembered here, so the campaign passes as new on both hits.
  for (let i = 0; i < 2; i++) expect(view(s)).toMatchObject({ campaign: 'spring', prop17: '' });
  clock.advance(4000);
  expect(containsEvent(s, 'event17')).toBe(true);
  expect(page.frames).toHaveLength(2);
});

test('a campaign is reported once in a visit, but remembered', () => {
  const { page, s } = open(`${SITE}?campid=spring&bannerid=b7&searchid=9`);
  expect(view(s, { pageName: 'Home' })).toMatchObject({
    campaign: 'b7',
    eVar9: 'b7',
    prop17: 'b7',
    prop19: 'b7: home',
    eVar26: '9',
    events: expect.stringContaining('event53,event54'),
  });
  // The first view left b7 in campaign, so it is emptied by hand. The address still names the
  // campaign, and the second view must not fill it in again.
  view(s, { campaign: '' });
  expect([s.campaign, s.prop17, s.eVar26, containsEvent(s, 'event53')]).toEqual(['', 'b7', '', false]);
  expect(finCookieVal(page, 'zq_v1_v10', 'v0')).toBe('b7');
});

test('a badly written search does not stop the hit, and keeps its words', () => {
  // A lone percent sign is no valid escape, and decodeURIComponent throws on it. The key cd gives
  // a rank, which is why event50 and event51 are expected in the hit.
  const { page, s } = open(`${SITE}?q=own`, 'https://www.google.com/?q=100%&cd=3');
  view(s);
  expect(s).toMatchObject({ eVar50: 'natural:100%', products: expect.not.stringContaining('event50') });
  expect(hitsOf(page)[0]!.events).toContain('event50,event51');
  expect(view(open(`${SITE}?q=own`, 'https://www.google.com/').s).prop50).toBe('natural:no keyword');
});

describe('the value of a visit', () => {
  // With event5 the plain value is 26.91 and the weighted one 26.91 * 0.76 = 20.4516, rounded to
  // 20.45. Together with event2 it is 13.25 + 26.91 = 40.16, and the later label wins. A hit with
  // event1 has the factor 1 whatever the model. For event3 with an unlisted eVar28 the search has
  // already stopped, so event9 adds nothing.
  test.each<
    [events: string, variables: Record<string, string>, plain: string, weighted: string, label: string]
  >([
    ['event5', { prop16: 'vosk talvino' }, '+26.91', '+20.45', 'event: mail brochure'],
    ['event2,event5', {}, '+40.16', '+40.16', 'event: mail brochure'],
    ['event1,event3', { prop16: 'vosk talvino' }, '+1.17', '+1.17', 'event: find dealer'],
    ['event3,event9', { eVar28: 'other' }, '', '', ''],
    ['event19', { eVar28: 'si: vls' }, '+7.58', '+7.58', 'event: search inventory'],
    ['event13', { prop20: 'email opt-in full' }, '+10.2', '+10.2', 'event: updates opt-in'],
    ['event13', { prop20: 'email opt-in full', eVar28: 'sweeps entry' }, '', '', ''],
    ['event21', {}, '+5.12', '+5.12', ''],
    ['event14', {}, '', '', ''],
  ])('%s with %o', (events, variables, plain, weighted, label) => {
    const { s } = open();
    expect(view(s, { ...variables, events })).toMatchObject({
      eVar39: plain,
      eVar37: weighted,
      eVar48: label,
    });
  });

  test('is told at the start of the next one', () => {
    const { s } = open();
    view(s, { events: 'event5', prop16: 'vosk talvino' });
    // The new value is not in these amounts: checklast has to report and clear the old totals
    // before popval adds to them.
    expect(s).toMatchObject({ eVar38: '+0', eVar40: '+0' });
    // prop16 still names the model, so 3.72 * 0.76 gives 2.83. The totals become 20.45 + 2.83 =
    // 23.28 weighted and 26.91 + 3.72 = 30.63 plain.
    view(s, { events: 'event12' });
    clock.advance(31 * MINUTE);
    expect(view(s)).toMatchObject({
      eVar38: '+23.28',
      eVar40: '+30.63',
      products: ';;;;event38=23.28,;;;;event40=30.63',
    });
    // Reporting set the totals back to 0, and the hit in between added nothing.
    clock.advance(31 * MINUTE);
    expect(view(s)).toMatchObject({ eVar40: '+0' });
  });
});

test('a visitor cookie holds one entry for each key, whatever is in it', () => {
  const page = new TestPage('https://www.vosk.example/');
  for (const [key, value] of [
    ['ev1', ''],
    ['ev2', ''],
    ['ev2', '1,5|a;100%'],
    ['v', 'x'],
  ])
    updateCookie(page, 'zq', key!, value!, 365);
  // Commas part the entries and bars part key from value, so both are escaped inside a value. An
  // empty value is stored as "none", and the second ev2 takes the place of the first.
  expect(page.cookie).toBe('zq=ev1|none,ev2|1%2C5%7Ca%3B100%25,v|x');
  expect(finCookieVal(page, 'zq', 'ev2')).toBe('1,5|a;100%');
  // A key has to match as a whole; "ev" is just the beginning of two others.
  expect(finCookieVal(page, 'zq', 'ev')).toBe('not in the cookie');
  // The 365 days include 29 February 2016, so the cookie ends on 11 June and not on the 12th.
  expect(page.written.at(-1)).toMatch(/; path=\/; domain=\.vosk\.example; expires=Sat, 11 Jun 2016/);

  const { page: local } = open();
  updateCookie(local, 'zq', 'a', 'b', 365);
  expect(local.written.at(-1)).not.toContain('domain');
});

test('the region comes from the cookie of other pages', () => {
  const { s } = open();
  setRegionVariables(s, 'ZIP=90210&pacode=LA&marketing=west+coast');
  expect(s).toMatchObject({ zip: '90210', eVar1: 'LA', prop1: 'LA', eVar2: 'west coast', eVar3: '' });
});

test('a film is measured at its start, its quarters and its end', () => {
  const { page, s, media } = open();
  const film = { name: 'Film', isFirstTime: true, percent: 0 };
  media.report({ ...film, event: 'OPEN' });
  media.report({ ...film, event: 'MILESTONE', milestone: 50, percent: 50 });
  media.report({ ...film, event: 'MILESTONE', milestone: 50, percent: 50, isFirstTime: false });
  // At 98 percent the label changes but no hit goes out; the CLOSE at 100 sends the third one and
  // empties the label.
  media.report({ ...film, event: 'CLOSE', percent: 98 });
  expect(s.prop57).toBe('Film : 100%');
  media.report({ ...film, event: 'CLOSE', percent: 100 });
  expect(hitsOf(page).map(({ variables }) => variables.prop57)).toEqual([
    'Film : 0%',
    'Film : 50%',
    'Film : 100%',
  ]);
  // These are the progressEvents for 0, 50 and 100 percent.
  expect(hitsOf(page).map(({ events }) => /event(56|57|58|59|60)/.exec(events)?.[0])).toEqual([
    'event56',
    'event59',
    'event60',
  ]);
  expect(s).toMatchObject({ prop57: '', linkTrackVars: 'None', events: '' });
});

test('links to files and to other sites count when they are followed', () => {
  const page = new TestPage(SITE);
  const follow: (() => void)[] = [];
  // Links have to be on the page before configureSite, since trackLinks goes through them once.
  // The ending is compared in lower case, and the query is dropped before the internal filters are
  // tried, so the last link counts as external.
  for (const href of [`${SITE}/a.PDF?from=b`, `${SITE}/b`, 'https://news.example/?by=vosk.example'])
    page.links.push({ href, dataset: {}, addEventListener: (_type, listener) => follow.push(listener) });
  configureSite(page);
  for (const click of follow) click();
  const names = hitsOf(page).map(({ kind, name }) => [kind, name]);
  expect(names).toEqual([
    ['link', `${SITE}/a.PDF`],
    ['link', 'https://news.example/'],
  ]);
});

test('audiences hear of the page and of what each hit names', () => {
  const { page, s } = open('https://vosk.example/?a=1');
  const signals = () =>
    page.sent.filter(({ address }) => address.endsWith('/signals')).map(({ body }) => body);
  const [first] = signals();
  expect(first).toMatchObject({ c_a: '1', c_host: 'vosk.example', c_scheme: 'https' });
  expect(first).not.toHaveProperty('c_path');
  // prop6 has a value but is not named in linkTrackVars, so it must stay out of the signal.
  Object.assign(s, { linkTrackVars: 'prop5', prop5: 'x', prop6: 'y' });
  s.tl(true, 'o', 'link');
  expect(signals()[1]).toMatchObject({ c_prop5: 'x' });
  expect(signals()[1]).not.toHaveProperty('c_prop6');
});

test('the first hit waits for the author of the post that led here, but not for ever', async () => {
  const page = new TestPage(SITE, 'https://t.co/abc');
  page.answer = 'Ann';
  const { s } = configureSite(page);
  view(s);
  expect(hitsOf(page)).toHaveLength(0);
  // Lets the waiting promise callbacks run, so that the answer arrives and the held hit is sent.
  await Promise.resolve().then(() => {});
  // Later hits name the author, too, and so would the first one if the answer came before it.
  view(s);
  const origin = { 'a.socialcontentprovider': 'Twitter', 'a.socialauthor': 'Ann' };
  expect(hitsOf(page).map(({ contextData }) => contextData)).toEqual([origin, origin]);

  const silent = new TestPage(SITE, 'https://t.co/abc');
  // This promise stays pending for good, so moving the clock is what releases the hit.
  silent.ask = () => new Promise(() => {});
  view(configureSite(silent).s);
  clock.advance(3000);
  expect(hitsOf(silent)).toHaveLength(1);
});

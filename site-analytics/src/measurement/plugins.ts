import type { AnalyticsObject } from './AnalyticsObject';
import { DAY, MINUTE, readCookie, writeCookie } from './cookies';
import { readQuery } from './readQuery';
import type { PageLink } from './SitePage';

/** Appends to a list that commas part, unless the value as a whole stands there already. */
export function appendToList(list: string, value: string, mode: 'exact' | 'anyCase' = 'anyCase'): string {
  const fold = (text: string) => (mode === 'exact' ? text : text.toLowerCase());
  if (!list) return value;
  return list.split(',').some((element) => fold(element) === fold(value)) ? list : `${list},${value}`;
}

/** Answers the value, or the one of an earlier hit while there is none. */
export function persistValue({ page }: AnalyticsObject, value: string, cookie: string, days: number): string {
  if (value) writeCookie(page, cookie, value, days * DAY);
  return readCookie(page, cookie);
}

/** Whether this is the first hit for half an hour. Without cookies it cannot be told, and it is not. */
export function isVisitStart({ page }: AnalyticsObject, cookie: string): boolean {
  const isKnown = Boolean(readCookie(page, cookie));
  return writeCookie(page, cookie, '1', 30 * MINUTE) && !isKnown;
}

/** The tests that the address names, and those that the page has noted since the last hit. */
export function listTests(s: AnalyticsObject): string {
  const fromAddress = readQuery(s.page.address, 's_tnt');
  const tests = (fromAddress && `${fromAddress},`) + s.pendingTests;
  s.pendingTests = '';
  return tests;
}

/** Names where the visitor comes from, when it is one of the given platforms. */
export function notePlatform(s: AnalyticsObject, platforms: readonly (readonly [string, string])[]): void {
  const referrer = (s.referrer || s.page.referrer).toLowerCase();
  const platform = platforms.findLast(([host]) => referrer.includes(host));
  if (platform) s.contextData['a.socialcontentprovider'] = platform[1];
}

const POSTS = /^https?:\/\/t\.co\/|pinterest\.com\/pin\/|tumblr\.com\/|youtube\.com\//;
const PATIENCE = 3000;

/** Asks who wrote the post that led here. The first hit waits for the answer, but not for long. */
export async function noteAuthor(s: AnalyticsObject, service: string): Promise<void> {
  const referrer = s.referrer || s.page.referrer;
  if (!POSTS.test(referrer)) return;
  const release = s.hold(PATIENCE);
  const author = await s.page.ask(`${service}?post=${encodeURIComponent(referrer)}`);
  release(author === undefined ? {} : { 'a.socialauthor': author || 'Not Found' });
}

const withIds = new WeakSet<object>();

/** Gives the links of a page their ids, once. */
export function nameLinks({ page }: AnalyticsObject, getId: (link: PageLink) => string): void {
  if (withIds.has(page)) return;
  withIds.add(page);
  for (const link of page.links) link.dataset.objectId = getId(link);
}

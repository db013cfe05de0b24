import { time } from '@talvino/time';
import type { AnalyticsObject } from '../measurement/AnalyticsObject';
import { decode, readRawCookie, writeRawCookie } from '../measurement/cookies';
import { readQuery } from '../measurement/readQuery';
import type { SitePage } from '../measurement/SitePage';
import { containsEvent } from './helpers';

/** The testing service looks a year back. */
const DAYS = 365;
const NONE = 'none';
const DEALER_FUND_KEY = 'DealerFund';

const encode = (value: string) => value.replace(/[%;,|]/g, encodeURIComponent);

export const cookieRead = (page: SitePage, name: string): string | undefined => readRawCookie(page, name);

/** Without a number of days the cookie ends with the browser's session. */
export function setCookie(page: SitePage, name: string, value: string, days?: number): void {
  const expires = new Date(time.now());
  expires.setDate(expires.getDate() + (days ?? 0));
  writeRawCookie(page, name, value, days === undefined ? undefined : expires);
}

/** Sets one entry of a cookie that holds several, as in "v1|north,v3|none". */
export function updateCookie(page: SitePage, name: string, key: string, value: string, days: number): void {
  const entry = `${key}|${encode(value || NONE)}`;
  const entries = cookieRead(page, name)?.split(',').filter(Boolean) ?? [];
  const place = entries.findIndex((text) => text.startsWith(`${key}|`));
  entries.splice(place < 0 ? entries.length : place, 1, entry);
  setCookie(page, name, entries.join(','), days);
}

export function finCookieVal(page: SitePage, name: string, key: string): string {
  const entry = cookieRead(page, name)
    ?.split(',')
    .find((text) => text.startsWith(`${key}|`));
  return entry ? decode(entry.slice(key.length + 1)) : 'not in the cookie';
}

/** Where the visitor lives, as other pages of the maker have found out. */
export function setRegionVariables(s: AnalyticsObject, regions: string): void {
  const read = (key: string) => readQuery(`?${regions}`, key);
  s.zip = read('zip') || s.zip;
  for (const [number, key] of ['PACode', 'Marketing', DEALER_FUND_KEY].entries()) {
    const value = read(key);
    if (!value) continue;
    s[`eVar${number + 1}`] = value;
    s[`prop${number + 1}`] = value;
  }
}

/** Conversion variables by the cookie that remembers them. The campaign counts as number 0. */
const variableCookies: [cookie: string, numbers: number[]][] = [
  ['zq_v16', [16]],
  ['zq_v54', [54]],
  ['zq_v1_v10', [0, 1, 3, 8]],
  ['zq_v11_v20', [16, 17, 18]],
  ['zq_v21_v30', [26]],
  ['zq_v31_v40', [31, 32, 33, 40]],
  ['zq_v41_v50', [42, 45, 48, 50]],
  ['zq_v61_v70', [61, 62, 63, 65, 66]],
];
/** Events likewise, some with a variable that tells more. */
const eventCookies: [cookie: string, events: [event: number, detail?: `eVar${number}`][]][] = [
  ['zq_ev1_ev10', [[1], [3], [5], [9], [2, 'eVar16'], [8, 'eVar27']]],
  ['zq_ev11_ev20', [[12], [13], [18], [19]]],
];

/** Remembers what this hit tells about the visitor. */
export function rememberVisitor(s: AnalyticsObject): void {
  const { page } = s;
  const remember = (cookie: string, key: string, value: string) =>
    updateCookie(page, cookie, key, value, DAYS);
  for (const [cookie, numbers] of variableCookies) {
    for (const number of numbers) {
      const value = number ? s[`eVar${number}`]! : s.campaign;
      if (value) remember(cookie, `v${number}`, value);
    }
  }
  for (const [cookie, events] of eventCookies) {
    for (const [event, detail] of events) {
      if (containsEvent(s, `event${event}`)) remember(cookie, `ev${event}`, detail ? s[detail]! : NONE);
    }
  }
  if (!containsEvent(s, 'event17')) return;
  remember('zq_entpg', 'entpg', s.pageName);
  if (page.referrer) remember('zq_refdom', 'refdom', page.referrer.split('/')[2] ?? '');
}

import { time } from '@talvino/time';
import type { AnalyticsObject } from '../measurement/AnalyticsObject';
import { MINUTE, readCookie, writeCookie } from '../measurement/cookies';
import { readQuery } from '../measurement/readQuery';
import type { PageLink } from '../measurement/SitePage';

/** A visit is over when nothing has happened for this long. */
export const VISIT = 30 * MINUTE;

/** A parameter of the page's own address. */
export const queryOf = ({ page }: AnalyticsObject, key: string): string => readQuery(page.address, key);

/** Whether a list of names, which is "None" when it is not used, is in use. */
export const isListUsed = (list: string): boolean => list !== '' && list !== 'None';

export const lastNonEmpty = (...texts: string[]): string | undefined => texts.findLast(Boolean);

export const s_getObjectID = (link: PageLink): string => link.href;

export const padFrontZero = (number: number): string => (number < 10 ? `0${number}` : String(number));

/** The local day and hour: "20150612 18". */
export function popDT(): string {
  const now = new Date(time.now());
  const day = now.getFullYear() + padFrontZero(now.getMonth() + 1) + padFrontZero(now.getDate());
  return `${day} ${padFrontZero(now.getHours())}`;
}

export const containsEvent = ({ events }: AnalyticsObject, name: string): boolean =>
  events.split(',').includes(name);

/** Lets a value through once in a visit. */
export function getCustomValOnce({ page }: AnalyticsObject, value: string, cookie: string): string {
  const remembered = readCookie(page, cookie);
  const kept = value || remembered;
  if (!writeCookie(page, cookie, kept, VISIT)) writeCookie(page, cookie, kept);
  return value === remembered ? '' : value;
}

export function setSuite({ page }: AnalyticsObject, value: string, cookie: string): void {
  writeCookie(page, cookie, value || 'novalue', VISIT);
}

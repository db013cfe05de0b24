import { time } from '@talvino/time';
import type { SitePage } from './SitePage';

export const MINUTE = 60_000;
export const DAY = 24 * 60 * MINUTE;

/** The cookie's text as it was written; nothing when there is no such cookie. */
export function readRawCookie({ cookie }: SitePage, name: string): string | undefined {
  const entry = cookie.split('; ').find((text) => text.startsWith(`${name}=`));
  return entry?.slice(name.length + 1);
}

/** Cookies are shared by all hosts of a domain; one without a domain, or with a number for a name, keeps its own. */
function domainOf({ address }: SitePage): string | undefined {
  const { hostname } = new URL(address);
  const labels = hostname.split('.');
  const isNumber = hostname.startsWith('[') || /^\d+$/.test(labels.at(-1)!);
  return labels.length < 2 || isNumber ? undefined : `.${labels.slice(-2).join('.')}`;
}

/** Without a moment at which it expires the cookie ends with the browser's session. */
export function writeRawCookie(page: SitePage, name: string, text: string, expires?: Date): void {
  const domain = domainOf(page);
  page.cookie = [
    `${name}=${text}`,
    'path=/',
    ...(domain ? [`domain=${domain}`] : []),
    ...(expires ? [`expires=${expires.toUTCString()}`] : []),
  ].join('; ');
}

export const readCookie = (page: SitePage, name: string): string => decode(readRawCookie(page, name) ?? '');

/** Whether the cookie reads back: not every page may keep some. A life of 0 ends with the browser's session. */
export function writeCookie(page: SitePage, name: string, value: string, life = 0): boolean {
  const expires = value ? life && time.now() + life : 1;
  writeRawCookie(page, name, encodeURIComponent(value), expires ? new Date(expires) : undefined);
  return readCookie(page, name) === value;
}

/** Other pages may have written what is no good encoding; that is taken as it stands. */
export function decode(text: string): string {
  try {
    return decodeURIComponent(text);
  } catch {
    return text;
  }
}

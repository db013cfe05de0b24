import type { AnalyticsObject } from '../measurement/AnalyticsObject';
import { appendToList } from '../measurement/plugins';
import { readQuery } from '../measurement/readQuery';
import { queryOf } from './helpers';
import { searchEngines, sisterSites, socialSites, tier2Markers } from './tables/referrers';

const referrerOf = (s: AnalyticsObject) => queryOf(s, 'referrer') || s.page.referrer;

/** Says in a word where the visit comes from. */
export function trafficsource(s: AnalyticsObject): string {
  const referrer = referrerOf(s);
  const sister = sisterSites.find(({ hosts }) => hosts.some((host) => referrer.includes(host)));
  return sister && !refSearch(s, referrer) ? `qtr:${sister.domain}` : camp(s);
}

/** The campaign that the address names, else the kind of page that led here. */
export function camp(s: AnalyticsObject): string {
  const referrer = referrerOf(s);
  if (queryOf(s, 'bannerid')) return 'banner';
  if (queryOf(s, 'emailid')) return 'email';
  if (queryOf(s, 'searchid')) {
    labelKeyword(s, 'paid');
    return 'search-paid';
  }
  if (queryOf(s, 'scmp')) return 'social-placement';
  const dealerCampaign = queryOf(s, 'qtrcmp');
  if (dealerCampaign)
    return tier2Markers.some((marker) => dealerCampaign.includes(marker)) ? 'qtr:tier2' : 'qtr:other';
  if (!referrer) return 'typed-bookmarked';
  if (refSearch(s, referrer)) {
    labelKeyword(s, 'natural');
    return 'search-natural';
  }
  return refSocial(referrer) ? 'social' : 'natural-referrer';
}

export function labelKeyword(s: AnalyticsObject, kind: 'paid' | 'natural'): void {
  s.prop50 = `${kind}:${s.prop50}`;
  s.eVar50 = s.prop50;
}

/** Whether a search engine led here; then its keyword is noted, and the rank of the result if it tells one. */
export function refSearch(s: AnalyticsObject, referrer: string): boolean {
  const engine = searchEngines.find(({ host }) => referrer.includes(host));
  if (!engine) return false;
  s.prop50 = readQuery(referrer, engine.keyword) || 'no keyword';
  s.eVar50 = s.prop50;
  const ranks = (engine.ranks ?? []).map((key) => readQuery(referrer, key)).filter(Boolean);
  if (ranks.length)
    for (const event of ['event50', 'event51']) s.events = appendToList(s.events, event, 'exact');
  for (const rank of ranks) s.products = appendToList(s.products, `;;;;event50=${rank}`, 'exact');
  return true;
}

export const refSocial = (referrer: string): boolean => socialSites.some((site) => referrer.includes(site));

/** Whether one of the maker's own pages led here. */
export function isInternal({ page, internalFilters }: AnalyticsObject): boolean {
  if (!page.referrer) return false;
  const [host = ''] = page.referrer
    .replace('www.', '')
    .replace('https://', '')
    .replace('http://', '')
    .split('/');
  return internalFilters.split(',').some((filter) => host.includes(filter));
}

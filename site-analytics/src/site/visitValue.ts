import type { AnalyticsObject } from '../measurement/AnalyticsObject';
import { DAY, readCookie, writeCookie } from '../measurement/cookies';
import { appendToList } from '../measurement/plugins';
import { containsEvent, isListUsed, VISIT } from './helpers';
import { actions, modelFactors, optIns } from './tables/actions';

/** What a visitor's steps towards a purchase are worth: weighted by the model, and plain. */
interface Value {
  weighted: number;
  plain: number;
}

const TOTALS = { weighted: 'visivalm', plain: 'visivale' };
const round = (value: number) => Math.round(100 * value) / 100;

function reportAmount(s: AnalyticsObject, number: number, amount: number): void {
  s.products = appendToList(s.products, `;;;;event${number}=${amount}`, 'exact');
  s[`eVar${number}`] = `+${amount}`;
}

const addEvents = (s: AnalyticsObject, ...names: string[]) => {
  for (const name of names) s.events = appendToList(s.events, name, 'exact');
};

function readTotals({ page }: AnalyticsObject): Value {
  const weighted = Number.parseFloat(readCookie(page, TOTALS.weighted));
  const plain = Number.parseFloat(readCookie(page, TOTALS.plain));
  return Number.isNaN(weighted + plain) ? { weighted: 0, plain: 0 } : { weighted, plain };
}

/** The first hit of a visit reports what the last one was worth. */
export function checklast(s: AnalyticsObject): void {
  const { page } = s;
  if (!readCookie(page, 'lastcheck')) {
    const { weighted, plain } = readTotals(s);
    addEvents(s, 'event38', 'event40');
    reportAmount(s, 38, weighted);
    reportAmount(s, 40, plain);
    for (const cookie of Object.values(TOTALS)) writeCookie(page, cookie, '0');
  }
  writeCookie(page, 'lastcheck', '1', VISIT);
}

/** Finds what the hit tells about the visitor's way to a purchase, and reports its value. */
export function popval(s: AnalyticsObject): void {
  const amounts: Value = { weighted: 0, plain: 0 };
  if (isListUsed(s.linkTrackVars)) s.linkTrackVars += ',eVar49,eVar48,products,eVar39,eVar37,prop48,prop49';

  const optIn = optIns[s.prop20!];
  if (optIn && containsEvent(s, 'event13') && s.eVar28 !== 'sweeps entry') {
    s.eVar48 = 'event: updates opt-in';
    s.eVar49 = optIn;
    appendVal(s, amounts, 10.2);
  }
  if (containsEvent(s, 'event2')) {
    s.eVar48 = 'event: b&p finished';
    appendVal(s, amounts, 13.25);
  }
  const action = actions.find(({ event, isAlso }) => (event && containsEvent(s, event)) || isAlso?.(s));
  const detail = action?.details ? action.details[s.eVar28!] : action?.detail;
  if (action && (detail || !action.details)) {
    s.eVar48 = action.label ?? s.eVar48!;
    s.eVar49 = detail ?? s.eVar49!;
    appendVal(s, amounts, action.value);
  }

  s.eVar37 = '';
  s.eVar39 = '';
  if (amounts.weighted) reportAmount(s, 37, amounts.weighted);
  if (amounts.plain) reportAmount(s, 39, amounts.plain);
  s.prop48 = s.eVar48 || s.prop48!;
  s.prop49 = s.eVar49 || s.prop49!;
}

/** Adds a value to this hit's amounts and to the visitor's totals. */
export function appendVal(s: AnalyticsObject, amounts: Value, value: number): void {
  const weighted = round(value * gmmv(s));
  amounts.weighted += weighted;
  amounts.plain += value;
  addEvents(s, 'event43', 'event37', 'event39');
  if (isListUsed(s.linkTrackVars)) {
    if (!s.linkTrackVars.includes('events') || !isListUsed(s.linkTrackEvents)) s.linkTrackVars += ',events';
    s.linkTrackEvents += ',event43,event37,event39';
  }
  const totals = readTotals(s);
  writeCookie(s.page, TOTALS.weighted, String(round(totals.weighted + weighted)), 365 * DAY);
  writeCookie(s.page, TOTALS.plain, String(round(totals.plain + value)), 365 * DAY);
}

/** How much a visitor's interest in the model counts. Visitors who look for a dealer may buy any. */
export const gmmv = (s: AnalyticsObject): number =>
  containsEvent(s, 'event1') ? 1 : (modelFactors[s.prop16!] ?? 1);

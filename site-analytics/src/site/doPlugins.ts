/*
 * Fills in the variables of an analytics object just before each hit, from the page's address, its
 * cookies and what the page has set. The object keeps its texts between hits, so some steps
 * overwrite a variable every time and others fill it only while it is empty. Cookies carry values
 * and the marks of a visit over to later pages. The last steps depend on whether the address
 * belongs to the support site.
 */
import { deployment } from '@talvino/deployment/services';
import type { AnalyticsObject } from '../measurement/AnalyticsObject';
import { readCookie, writeCookie } from '../measurement/cookies';
import { appendToList, listTests, nameLinks, notePlatform, persistValue } from '../measurement/plugins';
import { s_visIdFloodlight } from './adNetwork';
import {
  getCustomValOnce,
  isListUsed,
  lastNonEmpty,
  popDT,
  queryOf,
  s_getObjectID,
  setSuite,
  VISIT,
} from './helpers';
import { socialPlatforms } from './tables/referrers';
import { isInternal, labelKeyword, refSearch, trafficsource } from './trafficSource';
import { cookieRead, rememberVisitor, setRegionVariables } from './visitorCookies';
import { checklast, popval } from './visitValue';

const { vehicleSite, supportSite, spanishSuite, adNetwork } = deployment.analytics;

const REGION = 'vosk-us';
/** Says which version of all this has measured. */
const STAMP = '150402';

/** Completes the variables before each hit. Every step sees what the earlier ones wrote. */
export function s_doPlugins(s: AnalyticsObject): void {
  nameLinks(s, s_getObjectID);
  // Must come before the steps that build prop19, prop35 and prop39 from the name.
  s.pageName = s.pageName.toLowerCase();
  readCampaigns(s);
  notePlatform(s, socialPlatforms);
  // Follows notePlatform, which so judges the referrer of the page and not the one that the query
  // gives.
  s.referrer = queryOf(s, 'referrer') || s.referrer;
  readMailCampaign(s);
  readTests(s);
  noteVisitStart(s);
  noteKeyword(s);
  // A link's hit reports only the variables that its list names, so those that are set here have
  // to be added to a list in use.
  if (isListUsed(s.linkTrackVars))
    s.linkTrackVars +=
      ',prop37,prop39,pageName,eVar52,prop52,prop14,eVar14,prop15,eVar15,zip,prop1,prop2,prop3,eVar1,eVar2,eVar3';
  setFixedVariables(s);
  const isSupport = isSupportSite(s.page.address);
  const regions = cookieRead(s.page, 'regions');
  if (regions && !isSupport) setRegionVariables(s, regions);
  setBoth(s, 41, queryOf(s, 'leadsource'));
  s.products = '';
  if (isSupport) VoskSupport(s);
  else setVehicleSiteVariables(s);
  rememberVisitor(s);
}

export const isSupportSite = (address: string): boolean => address.includes(supportSite.host);

/** The traffic and the conversion variable of one number. */
function setBoth(s: AnalyticsObject, number: number, text: string): void {
  s[`eVar${number}`] = text;
  s[`prop${number}`] = text;
}

const addEvents = (s: AnalyticsObject, events: string) => {
  s.events = appendToList(s.events, events);
};

function readCampaigns(s: AnalyticsObject): void {
  // A campaign that the page has set, or that an earlier hit left here, wins over the address.
  if (!s.campaign) {
    const campaign = lastNonEmpty(queryOf(s, 'campid'), queryOf(s, 'sReferrer'), queryOf(s, 'bannerid'));
    s.campaign = getCustomValOnce(s, campaign ?? '', 'cmp_getval');
  }
  if (s.campaign) {
    s.eVar9 = s.campaign;
    addEvents(s, 'event53');
  }
  // Kept for 90 days: a later page view without a campaign still reports the last one in prop17.
  s.prop17 = persistValue(s, s.campaign, 's_p17_pers', 90);

  setBoth(s, 26, queryOf(s, 'searchid'));
  s.eVar26 = getCustomValOnce(s, s.eVar26!, 'eVar26_getval');
  if (s.eVar26) addEvents(s, 'event54');

  const globalCampaign = lastNonEmpty(s.eVar30!, queryOf(s, 'glbcmp'), queryOf(s, 'qtrcmp'));
  s.eVar30 = getCustomValOnce(s, globalCampaign ?? '', 'eVar30_getval');
  s.prop30 = persistValue(s, s.eVar30, 's_p30_pers', 90);
  // Campaign spring on page home gives spring: home. Without a campaign eVar30 leads, and without
  // both the page name stands alone.
  const leading = s.campaign || s.eVar30;
  s.prop19 = leading ? `${leading}: ${s.pageName}` : s.pageName;

  s.eVar13 = getCustomValOnce(s, s.eVar13 || queryOf(s, 'intcmp'), 'int_getval');
  // Zero days makes a session cookie, so the last eVar13 lives on in prop13 until the browser's
  // session ends.
  s.prop13 = persistValue(s, s.eVar13, 's_p13_pers', 0);
  s.eVar60 ||= queryOf(s, 'scmp');
}

function readMailCampaign(s: AnalyticsObject): void {
  const mail = queryOf(s, 'emailid');
  s.prop33 = persistValue(s, mail, 's_cp_pers', 90);
  s.eVar33 = getCustomValOnce(s, mail, 'eVar33_getval');
  s.eVar31 = getCustomValOnce(s, queryOf(s, 'cks') || s.eVar31!, 'eVar31_getval');
}

/** Which variants of the site's pages the visitor is shown. */
function readTests(s: AnalyticsObject): void {
  const test = lastNonEmpty(s.prop32!, s.prop65!, s.prop66!);
  s.prop35 = test ? `${test}: ${s.pageName}` : s.pageName;
  s.prop67 = lastNonEmpty(s.eVar32!, s.eVar65!, s.eVar66!) ?? s.prop67!;
  // The index picks the number: hptid goes to 61, vhptid to 62 and rsttid to 63. The next line
  // reads these eVars, so it has to follow.
  for (const [i, key] of ['hptid', 'vhptid', 'rsttid'].entries()) setBoth(s, 61 + i, queryOf(s, key));
  s.prop64 = lastNonEmpty(s.eVar61!, s.eVar62!, s.eVar63!) ?? s.prop64!;
  // Call it once per hit, as listTests empties the pending tests when it reads them.
  s.tnt = listTests(s);
}

function noteVisitStart(s: AnalyticsObject): void {
  const { page, reportSuites } = s;
  const suites = readCookie(page, 's_suite') || 'nosuite';
  // The cookie strings suites together: for suite abc, nosuite becomes nosuiteabc, in which a
  // later hit finds abc.
  const isKnown = suites.includes(reportSuites);

  // No such cookie means that a visit begins. The ad network hears of that in any case; the
  // traffic source is noted only for a new suite and a visitor from outside.
  if (!readCookie(page, 'v_starting')) {
    s_visIdFloodlight(s, {
      advertiser: adNetwork.advertiser,
      type: adNetwork.activityType,
      category: 'adobesvi',
      idKey: 'u2',
      isForced: true,
    });
    if (!isKnown && !isInternal(s)) {
      s.eVar8 = trafficsource(s);
      s.prop48 = s.eVar8;
      s.prop49 = s.eVar8;
      s.prop8 = persistValue(s, s.eVar8, 's_p_s_prop8', 0);
      s.eVar36 = getCustomValOnce(s, popDT(), 'ev_36_getval');
      addEvents(s, 'event17,event52');
    }
  }
  // Renewed with every hit, and only after the check above, which would otherwise never see a
  // visit begin.
  writeCookie(page, 'v_starting', 'nfp', VISIT);
  if (!isKnown) setSuite(s, suites + reportSuites, 's_suite');
}

function noteKeyword(s: AnalyticsObject): void {
  if (!refSearch(s, s.page.referrer)) return;
  labelKeyword(s, queryOf(s, 'searchid') ? 'paid' : 'natural');
  s.eVar50 = getCustomValOnce(s, s.eVar50!, 'eVar50_getval');
}

function setFixedVariables(s: AnalyticsObject): void {
  s.prop37 = STAMP;
  // Filled only while empty, so a later page name does not replace the first one here.
  s.prop39 ||= s.pageName;
  setBoth(s, 52, s.page.address);
  // The server fills in what the request says.
  setBoth(s, 47, 'D=UserAgent');
}

function setRegion(s: AnalyticsObject, domain: string): void {
  setBoth(s, 14, REGION);
  setBoth(s, 15, domain);
}

export function setVehicleSiteVariables(s: AnalyticsObject): void {
  setRegion(s, vehicleSite.domain);
  setBoth(s, 4, s.reportSuites.includes(spanishSuite) ? 'esp' : 'eng');
  s.eVar22 = getCustomValOnce(s, s.eVar22!, 'ev22_getval');
  s.prop22 = s.eVar22;
  s.eVar5 = queryOf(s, 'gnav');
  // Values a and b give a:b in both variables. When one is missing, the pair from an earlier hit
  // stays.
  if (s.eVar12 && s.eVar16) {
    s.prop36 = `${s.eVar12}:${s.eVar16}`;
    s.eVar34 = s.prop36;
  }
  checklast(s);
  popval(s);
}

export function VoskSupport(s: AnalyticsObject): void {
  setRegion(s, supportSite.domain);
}

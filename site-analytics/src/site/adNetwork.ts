import { time } from '@talvino/time';
import type { AnalyticsObject } from '../measurement/AnalyticsObject';
import { readCookie } from '../measurement/cookies';
import { isVisitStart } from '../measurement/plugins';
import { activityRoot } from '../sink/pixels';

const VISITOR = 's_fid';
/** Milliseconds in which the measuring library may still name the visitor. */
const PATIENCE = 4000;

const readVisitorId = ({ page }: AnalyticsObject) =>
  (readCookie(page, VISITOR).match(/[0-9A-F]+-[0-9A-F]+/g) ?? []).join(',');

export interface Activity {
  advertiser: string;
  type: string;
  category: string;
  /** The field that takes the visitor's id. */
  idKey: string;
  /** Not only at the start of a visit. */
  isForced: boolean;
}

/** Tells the ad network which visitor this is. */
export function s_visIdFloodlight(s: AnalyticsObject, activity: Activity): void {
  const { advertiser, type, category, idKey, isForced } = activity;
  if (!isForced && !isVisitStart(s, 's_visit')) return;
  const address = `${activityRoot(s.page)}/activityi;src=${advertiser};type=${type};cat=${category};${idKey}=`;
  const id = readVisitorId(s);
  if (id) s_dfaCall(s, address, id);
  else time.setTimeout(() => s_dfaCall(s, address), PATIENCE);
}

export function s_dfaCall(s: AnalyticsObject, address: string, id = readVisitorId(s)): void {
  s.prop60 = readCookie(s.page, VISITOR);
  s.page.openFrame(`${address}${id};ord=${1e13 * Math.random()}?`);
}

import { deployment } from '@talvino/deployment/services';
import type { SitePage } from '../measurement/SitePage';

/** What the ad network is told with every category. */
const DETAILS = 'u1=vosktalvino;u2=0;u3=0;u4=0;u5=;u6=0;u7=0;u8=;u9=;u10=;';

/** Where the ad network counts; what is counted follows. */
export const activityRoot = ({ address }: SitePage): string =>
  `${new URL(address).protocol}//${deployment.analytics.adNetwork.host}`;

export function describeActivity(category: string, idfa?: string | null): string {
  const { advertiser, activityType } = deployment.analytics.adNetwork;
  const device = idfa ? `dc_muid=${idfa};` : '';
  return `src=${advertiser};type=${activityType};${device}cat=${category};${DETAILS}ord=${1e13 * Math.random()}?`;
}

/** Counts one purchase-like step with the search advertisers, and again for the segment that it belongs to. */
export function fireSearchPixel(page: SitePage, category: string): void {
  const { pixelHost, userId } = deployment.analytics.searchAds;
  const root = `${new URL(page.address).protocol}//${pixelHost}/${userId}`;
  const properties = `ev_vosk_t1_${category}=1&ev_transid=${Math.random()}`;
  page.send(`${root}/transaction?${properties}`);
  page.send(`${root}/segment?341`);
}

/** Tells the advertisers that the tag names, each with the category that it gives. */
export function firePixels(page: SitePage, message: object, countActivity: (category: string) => void): void {
  for (const [key, value] of Object.entries(message)) {
    if (typeof value !== 'string' || !value) continue;
    // The table's keys have a blank behind each colon, so for now no advertiser hears of anything.
    if (key.includes('Double Click:1st call:cat')) countActivity(value);
    else if (key.includes('AdLens:1st call:cat')) fireSearchPixel(page, value);
  }
}

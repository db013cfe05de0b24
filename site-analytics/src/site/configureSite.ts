/*
 * Builds the analytics object for a page from the deployment's settings and connects links, media
 * and audience to it. The address decides which site's report suites and internal filters it gets.
 */
import { deployment } from '@talvino/deployment/services';
import { AnalyticsObject } from '../measurement/AnalyticsObject';
import { noteAuthor } from '../measurement/plugins';
import type { SitePage } from '../measurement/SitePage';
import { connectAudience } from './audience';
import { isSupportSite, s_doPlugins } from './doPlugins';
import { measureMedia } from './media';
import { trackLinks } from './trackLinks';

/** Sets up the measuring of a page as all of the maker's sites have it. */
export function configureSite(page: SitePage) {
  const { trackingServer, account, authorService } = deployment.analytics;
  const { reportSuites, internalFilters } = chooseSite(page.address);
  const s = new AnalyticsObject({ page, server: trackingServer, reportSuites, account });
  s.internalFilters = internalFilters;
  trackLinks(s);
  s.doPlugins = s_doPlugins;
  // Not awaited, yet the hold on hits is in place when the call returns, since noteAuthor sets it
  // before its first await.
  void noteAuthor(s, authorService);
  return { s, media: measureMedia(s), audience: connectAudience(s) };
}

function chooseSite(address: string): { reportSuites: string; internalFilters: string } {
  const { vehicleSite, supportSite } = deployment.analytics;
  if (!isSupportSite(address)) return vehicleSite;
  const [host] = address
    .replace('www.', '')
    .replace(/^https?:\/\//, '')
    .split('/');
  const { production, development } = supportSite.reportSuites;
  return { ...supportSite, reportSuites: host === supportSite.host ? production : development };
}

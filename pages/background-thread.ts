import { callApp, joinApp } from '@talvino/host/insideHiddenContext';
import { __sv } from '@talvino/mobile/maps/hidden-maps';
import { BrowserPage } from '@talvino/site-analytics/measurement/SitePage';
import type { AnalyticsMessage } from '@talvino/site-analytics/sink/AnalyticsMessage';
import { createSink } from '@talvino/site-analytics/sink/createSink';
import { configureSite } from '@talvino/site-analytics/site/configureSite';

/** The maps work without the analytics, too. */
function startAnalytics() {
  try {
    return configureSite(new BrowserPage()).s;
  } catch (error) {
    console.error(error);
    return undefined;
  }
}

/** Is read in the app's console, which shows nothing of this page. */
const warn = (text: string) => callApp('warn', text);

warn('Omniture intialized');
const sink = createSink(startAnalytics(), warn);
joinApp({
  ...__sv,
  analytics(message: AnalyticsMessage) {
    warn('analytics stuff');
    sink(message);
  },
});

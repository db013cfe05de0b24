import { callApp, joinApp } from '@talvino/host/insideHiddenContext';
import { __sv } from '@talvino/mobile/maps/hidden-maps';
import { BrowserPage } from '@talvino/site-analytics/measurement/SitePage';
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

const analytics = createSink(startAnalytics(), (text) => callApp('warn', text));
joinApp({ ...__sv, analytics });

/*
 * Turns a message from the app into one hit, then into calls to the advertisers that its fields
 * name. It is filtered, written onto the shared analytics object and sent in that order, so a
 * dropped repeat reaches no advertiser either.
 */
import type { AnalyticsObject } from '../measurement/AnalyticsObject';
import type { AnalyticsMessage } from './AnalyticsMessage';
import { applyTag, createOnceFilter, sendTag } from './applyTag';
import { activityRoot, describeActivity, firePixels } from './pixels';

const PAGE = 'indexBackgroundThread.html';

/** Takes the app's reports on the page that measures; `warn` is heard in the app's own console. */
export function createSink(s: AnalyticsObject | undefined, warn: (text: string) => void) {
  // Made once per sink, so names that count once are remembered across all its messages.
  const isToSend = createOnceFilter();
  return (message: AnalyticsMessage = {}): void => {
    if (!s) {
      warn(`${PAGE}: no analytics included in app`);
      return;
    }
    warn(`${PAGE}: sending analytics with options`);
    if (!isToSend(message)) return;
    applyTag(s, message);
    console.debug('Tracking data', s);
    sendTag(s);
    const { page } = s;
    firePixels(page, message, (category) =>
      page.send(`${activityRoot(page)}/activity;${describeActivity(category, message.idfa)}`),
    );
  };
}

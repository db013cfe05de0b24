/*
 * Turns a tag into settings of the page's measuring object `s`, sends it and fires pixels. A tag
 * that passes the filter goes through applyTag, then linkTrackEvents is set, and sendTag follows
 * only with a pev2 or a pageName, whereas firePixels is called in either case.
 */
import type { AnalyticsTag } from '@talvino/renderer/controllers/analytics/AnalyticsController';
import type { AnalyticsObject } from '@talvino/site-analytics/measurement/AnalyticsObject';
import { applyTag, createOnceFilter, sendTag } from '@talvino/site-analytics/sink/applyTag';
import { activityRoot, describeActivity, firePixels } from '@talvino/site-analytics/sink/pixels';

/** Some pages name the variables in short. */
interface DesktopTag extends Partial<AnalyticsTag> {
  evars?: Record<string, string>;
  props?: Record<string, string>;
  realEvents?: string;
}

/** What a desktop page, which measures by itself, gives the controller as its `analyticsCall`. */
export function AnalyticsDesktop(s: AnalyticsObject | undefined): (tag: DesktopTag) => void {
  const isToSend = createOnceFilter();
  return (tag) => {
    if (!s) {
      console.warn('No analytics included in app.');
      return;
    }
    if (!isToSend(tag)) return;
    const { pev2, pageName, evars, props, events = {}, realEvents = '' } = tag;
    // The long names win; the short ones step in only where these are undefined.
    const { eVars = evars, sProps = props } = tag;
    // Each name ends in its own comma: the keys a and b become "a,b,".
    const eventList = Object.keys(events).map((name) => `${name},`);
    applyTag(s, { pev2, pageName, eVars, sProps, events: eventList.join('') });
    s.linkTrackEvents = realEvents;
    if (pev2 || pageName) sendTag(s);
    firePixels(s.page, tag, (category) =>
      s.page.openFrame(`${activityRoot(s.page)}/activityi;${describeActivity(category)}`, 'doubleclick'),
    );
  };
}

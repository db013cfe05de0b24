import { host } from '@talvino/host/host';
import type { AnalyticsTag } from '@talvino/renderer/controllers/analytics/AnalyticsController';
import { md5Hex } from '@talvino/renderer/util/hashes';
import type { AnalyticsMessage } from '@talvino/site-analytics/sink/AnalyticsMessage';
import { time } from '@talvino/time';

/** Reported before the hidden page stood. */
const queue: AnalyticsTag[] = [];
let isStarted = false;

/** Takes the app's reports to the hidden page, which measures. The app never waits for it. */
function send(tag: AnalyticsTag, done?: () => void): void {
  if (!analytics.enabled) {
    console.debug('Skipping analytics');
    return;
  }
  if (!isStarted) {
    console.debug('Deferring analytics');
    queue.push(structuredClone(tag));
    return;
  }
  const { appIDFA } = analytics;
  const message: AnalyticsMessage = {
    ...tag,
    events: Object.keys(tag.events)
      .map((name) => `${name},`)
      .join(''),
    ...(appIDFA !== undefined && { idfa: appIDFA }),
  };
  console.debug('Send analytics');
  host.hiddenContext.call('analytics', message);
  console.debug('Done async');
  if (done) time.setTimeout(done, 0);
}

/** Sends what has waited, one tag after the other, and from now on each at once. */
function start(): void {
  if (isStarted) return;
  const identifier = host.getAdvertisingIdentifier?.();
  if (identifier !== undefined)
    analytics.appIDFA = identifier === null ? null : md5Hex(identifier.toUpperCase());
  isStarted = true;
  sendNext();
}

function sendNext(): void {
  // A tag that is dropped has no callback.
  if (!analytics.enabled) queue.length = 0;
  const tag = queue.shift();
  if (tag) send(tag, sendNext);
}

interface Forwarder {
  (tag: AnalyticsTag, done?: () => void): void;
  start(): void;
  /** Without the hidden page nothing is sent. */
  enabled: boolean;
  /** Digest of the device's advertising identifier: null when the device keeps it, missing when it has none. */
  appIDFA?: string | null;
}

export const analytics: Forwarder = Object.assign(send, { start, enabled: true });

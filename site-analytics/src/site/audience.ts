/*
 * Connects the analytics object to the audience service and reports to it at once. The first
 * report holds the address's parameters and parts, and the visitor's ids are synced after it.
 * Later hits arrive through s.onSend, which forward sets.
 */
import { deployment } from '@talvino/deployment/services';
import type { AnalyticsObject } from '../measurement/AnalyticsObject';
import { AudienceLibrary } from '../measurement/AudienceLibrary';
import { readCookie } from '../measurement/cookies';

const PREFIX = 'c_';
const SYNC_MINUTES = 20_160;

/**
 * The highest number of each family, counted from 0: hier with 4 gives hier0 to hier4, five names.
 */
const families = { eVar: 75, prop: 75, pev: 3, hier: 4, list: 3 };
const variables = [
  ...['pageName', 'channel', 'campaign', 'products', 'events', 'pe', 'referrer', 'server', 'purchaseID'],
  ...['zip', 'state'],
  ...Object.entries(families).flatMap(([family, last]) =>
    Array.from({ length: last + 1 }, (_, number) => `${family}${number}`),
  ),
];

/** Lets the audience service know what the analytics know. */
export function connectAudience(s: AnalyticsObject): AudienceLibrary {
  const { partner, server, visitorProvider, cksProvider } = deployment.analytics.audience;
  const { page } = s;
  const audience = new AudienceLibrary(page, {
    partner,
    server,
    visitorCookie: { name: 'aam_uuid', days: 30 },
  });
  audience.forward(s, variables, PREFIX);

  const { host, hostname, pathname, protocol, searchParams } = new URL(page.address);
  const parameters = [...searchParams].filter(([key]) => key);
  if (parameters.length) audience.addSignals(Object.fromEntries(parameters), PREFIX);
  const path = pathname.slice(1);
  // Comes after the parameters, so a query key named host gives way to the real host.
  audience.addSignals({ host, hostname, ...(path && { path }), scheme: protocol.slice(0, -1) }, PREFIX);
  audience.submit();

  // Takes what stands between the first bar and the next bracket, so a|b[c gives b. Without a
  // match the id is empty and syncId sends nothing.
  const [, visitor = ''] = /\|([^[]*)/.exec(readCookie(page, 's_vi')) ?? [];
  audience.syncId(visitorProvider, visitor, SYNC_MINUTES);
  audience.syncId(cksProvider, s.eVar31!, SYNC_MINUTES);
  return audience;
}

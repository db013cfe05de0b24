import { host } from '@talvino/host/host';
import { settings } from '../settings';
import { Ajax, type AjaxOptions } from '../util/Ajax';
import type { UserRecord } from './records';
import { session } from './session';

/** Who the server takes this app's user for. */
export interface Greeting {
  /** "authenticated" for a login that the server still knows. */
  status?: string;
  csrftoken?: string;
  sessionid?: string;
  user?: UserRecord;
}

/** Stands in the storage from a logout until the server has heard of it. */
const LOGOUT_TO_SEND = 'logoutToSend';
export const isLogoutToSend = () => host.storage.getItem(LOGOUT_TO_SEND) !== null;
/** The next greeting tells the server first. */
export const rememberLogout = () => host.storage.setItem(LOGOUT_TO_SEND, 'true');

const ask = <T>(name: string, options: Partial<AjaxOptions>) =>
  new Promise<T | undefined>((resolve) => {
    const url = `${settings.DB_URL}/api/v1/my_user/${name}/`;
    Ajax<T>({ json: {}, withCredentials: true, ...options, url }, (error, _response, answer) =>
      resolve(error ? undefined : answer),
    );
  });

async function askWhoThisIs(options: Partial<AjaxOptions>): Promise<Greeting | undefined> {
  if (isLogoutToSend()) {
    const answer = await ask<Greeting>('logout', options);
    if (answer?.status !== 'success') return undefined;
    host.storage.removeItem(LOGOUT_TO_SEND);
  }
  const greeting = await ask<Greeting>('startup', options);
  // The user has left meanwhile.
  if (isLogoutToSend()) return askWhoThisIs(options);
  if (greeting) session.confirm(greeting.csrftoken, greeting.sessionid);
  return greeting;
}

let underWay: Promise<Greeting | undefined> | undefined;

/**
 * Asks the server who this is, and takes over the session that it answers with; nothing comes back without an answer.
 * Calls at the same time share one answer: each would begin a session, and the others would be worth nothing.
 */
export function greet(options: Partial<AjaxOptions> = {}): Promise<Greeting | undefined> {
  underWay ??= askWhoThisIs(options).finally(() => {
    underWay = undefined;
  });
  return underWay;
}

import { settings } from '../settings';
import { Ajax, type AjaxCallback, type AjaxOptions } from '../util/Ajax';
import { session } from './session';

/** What the app server answers to most requests. */
export interface ServerAnswer {
  status?: string;
  error?: string;
  reason?: string;
}

/** Calls the app server as the current user: with its cookies, and with the token that proves who asks. */
export function callServer<T>(
  path: string,
  { headers, ...options }: AjaxOptions,
  callback: AjaxCallback<T>,
): void {
  if (!session.token && options.method) console.warn('WARNING: the CRF token is not set.');
  Ajax<T>(
    {
      json: {},
      withCredentials: true,
      ...options,
      url: settings.DB_URL + path,
      headers: { 'X-CSRFToken': session.token, ...headers },
    },
    callback,
  );
}

/** Why a call failed, in words; nothing when it did not. */
export function failureOf(
  error: Error | undefined,
  answer: ServerAnswer | undefined,
  otherwise: string,
): string | undefined {
  if (!error && answer?.status === 'success') return undefined;
  return answer?.reason || answer?.error || otherwise;
}

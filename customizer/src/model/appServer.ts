import { settings } from '../settings';
import { Ajax, type AjaxCallback, type AjaxOptions, type AjaxResponse } from '../util/Ajax';
import { session } from './session';

/** What the app server answers to most requests. */
export interface ServerAnswer {
  status?: string;
  error?: string;
  reason?: string;
}

/** Proves to the server that a request comes from this app, not from a page that borrows its cookies. */
export const tokenHeader = (token = session.token) => ({ 'X-CSRFToken': token });

/**
 * An answer can come late. Called with what names its user, its car or whatever else it is about, this tells later
 * whether that is still the same.
 */
export function staysSame(read: () => unknown): () => boolean {
  const before = read();
  return () => read() === before;
}

/** Calls the app server as the current user: with its cookies, and with the token where something changes. */
export function callServer<T>(
  path: string,
  { headers, ...options }: AjaxOptions,
  callback: (error?: Error, answer?: T, response?: AjaxResponse) => void,
): void {
  const isChange = options.method !== undefined && options.method !== 'GET';
  if (!session.token && isChange) console.warn('WARNING: the CRF token is not set.');
  const call = (receive: AjaxCallback<T>) =>
    Ajax<T>(
      {
        json: {},
        withCredentials: true,
        ...options,
        url: settings.DB_URL + path,
        headers: { ...(isChange && tokenHeader()), ...headers },
      },
      receive,
    );
  const finish: AjaxCallback<T> = (error, response, answer) => callback(error, answer, response);
  call((error, response, answer) => {
    if (isChange && response?.statusCode === REFUSED) renewSession(() => call(finish));
    else finish(error, response, answer);
  });
}

const REFUSED = 403;

/** The server no longer knows the session: it ended there, or the answer that brought a new one was lost. */
function renewSession(done: () => void): void {
  Ajax<{ csrftoken?: string; sessionid?: string }>(
    { url: `${settings.DB_URL}/api/v1/my_user/startup/`, json: {}, withCredentials: true },
    (_error, _response, answer) => {
      if (answer?.csrftoken) session.set(answer.csrftoken, answer.sessionid ?? '');
      done();
    },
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

/** What a message stands between in a printed list, plain or inside another text. */
const LIST_MARKS = [
  ["[u'", "'"],
  ['[u\\"', '\\"'],
] as const;

/** The message inside a server's error text, which may come as the printed form of a list. */
export function parseError(text: string): string {
  if (/[\r\n]/.test(text)) return text;
  for (const [opening, closing] of LIST_MARKS) {
    const [start, end] = [text.lastIndexOf(opening), text.lastIndexOf(closing)];
    if (start > 0 && end >= start + opening.length) return text.slice(start + opening.length, end);
  }
  return text;
}

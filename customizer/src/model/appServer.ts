import { Signal } from '@talvino/signal';
import { settings } from '../settings';
import { Ajax, type AjaxCallback, type AjaxOptions, type AjaxResponse } from '../util/Ajax';
import { greet } from './greeting';
import { session } from './session';

/** What the app server answers to most requests. */
export interface ServerAnswer {
  status?: string;
  error?: string;
  reason?: string;
}

/** Proves to the server that a request comes from this app, not from a page that borrows its cookies. */
export const tokenHeader = () => ({ 'X-CSRFToken': session.token });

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
  const { userId } = session;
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
    if (!NOT_KNOWN.includes(response?.statusCode ?? 0)) {
      finish(error, response, answer);
      return;
    }
    // The session ended at the server, or the answer that brought a new one was lost.
    void greet().then((greeting) => {
      const knownId = greeting?.user?.id ?? '';
      if (greeting && knownId !== session.userId) strangerSignal.dispatch();
      // What one user wanted is not done for another, who has logged in since or in another window.
      if (greeting && (!userId || !knownId || userId === knownId)) call(finish);
      else finish(error, response, answer);
    });
  });
}

/** Answers to a request without a login, and to one without the session's token. */
const NOT_KNOWN = [401, 403];

/** The server, asked because it had refused something, does not take the app's user for the one who is logged in. */
export const strangerSignal = new Signal();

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

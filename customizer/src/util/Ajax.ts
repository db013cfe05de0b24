import { time } from '@talvino/time';

export interface AjaxOptions {
  url?: string;
  uri?: string;
  method?: 'GET' | 'POST' | 'PUT' | 'DELETE';
  /** The body of a POST or PUT. For any method it asks for the answer to be read as JSON. */
  json?: object;
  /** A body as it stands, in place of JSON. */
  body?: BodyInit;
  headers?: Record<string, string>;
  timeout?: number;
  /** Sends the server's cookies along. */
  withCredentials?: boolean;
}

export interface AjaxResponse {
  statusCode: number;
  text: string;
}

export type AjaxCallback<T> = (error?: Error, response?: AjaxResponse, body?: T) => void;

const TIMEOUT = 30_000;

const parse = (text: string): unknown => {
  try {
    return JSON.parse(text);
  } catch {
    return text;
  }
};

async function send({ url, uri, method = 'GET', json, body, headers, ...options }: AjaxOptions) {
  const abort = new AbortController();
  const milliseconds = typeof options.timeout === 'number' ? options.timeout : TIMEOUT;
  const timer = time.setTimeout(
    () => abort.abort(new Error(`no answer within ${milliseconds} ms`)),
    milliseconds,
  );
  const sendsJson = json !== undefined && (method === 'POST' || method === 'PUT');
  try {
    const answer = await fetch(url ?? uri ?? '', {
      method,
      headers: { ...(sendsJson && { 'Content-Type': 'application/json' }), ...headers },
      body: sendsJson ? JSON.stringify(json) : body,
      credentials: options.withCredentials ? 'include' : 'same-origin',
      signal: abort.signal,
    });
    return { statusCode: answer.status, text: await answer.text() };
  } finally {
    time.clearTimeout(timer);
  }
}

/**
 * Calls a server. The callback runs once, error first, and again only if it throws. An answer outside 2xx is an error
 * that still brings what the server said. A body that should be JSON and is not arrives as text.
 */
export function Ajax<T = string>(options: AjaxOptions | string, callback: AjaxCallback<T> = () => {}): void {
  const call = typeof options === 'string' ? { uri: options } : options;
  const finish: AjaxCallback<T> = (...result) => {
    try {
      callback(...result);
    } catch (problem) {
      // An answer that the caller stumbles over is a failed one, too: nothing behind it may wait for ever.
      console.error(problem);
      callback(problem as Error);
    }
  };
  send(call).then(
    (response) => {
      const body = (call.json ? parse(response.text) : response.text) as T;
      const isGood = String(response.statusCode).startsWith('2');
      finish(isGood ? undefined : new Error(`invalid status code ${response.statusCode}`), response, body);
    },
    (error: Error) => finish(error),
  );
}

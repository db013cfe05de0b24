import { PATIENCE, time } from '@talvino/time';

/** What is known of a transfer; `total` only when the server says it. */
export type ProgressReport = Pick<ProgressEvent, 'loaded' | 'total' | 'lengthComputable'>;

/** The share that has come; without a known length, each report brings half of the rest. */
export const estimateShare = ({ loaded, total, lengthComputable }: ProgressReport, before: number): number =>
  lengthComputable && total ? loaded / total : 1 - (1 - before) / 2;

export interface RequestOptions<Value = unknown> {
  uri: string;
  contentType?: string;
  responseType?: XMLHttpRequestResponseType;
  parser?: (body: unknown) => Value;
}

type Handler<Value> = (error: Error | null, value: Value | undefined, url: string) => void;
type Complete = (error: Error | null, response?: { statusCode: number }, body?: unknown) => void;

/** A transfer that can be stopped. */
export interface Request {
  url: string;
  readyState: number;
  status: number;
  onprogress: ((event: ProgressReport) => void) | null;
  abort(): void;
  /** Ends it at once, with an error. */
  fail(error: Error): void;
}

export type RequestFunction = (options: RequestOptions, complete: Complete, reuse?: Request) => Request;

/** An answer from memory still comes later than the call, in milliseconds. */
const CACHED_ANSWER_DELAY = 50;
/** One connection in many breaks: then the file is asked for again, after so many milliseconds. */
const RETRY_DELAY = 500;
const OPENED = 1;
const LOADING = 3;

class PlatformRequest implements Request {
  url = '';
  onprogress: Request['onprogress'] = null;
  private readonly xhr = new XMLHttpRequest();
  private complete?: Complete;

  get readyState(): number {
    return this.xhr.readyState;
  }

  get status(): number {
    return this.xhr.status;
  }

  start(options: RequestOptions, complete: Complete): this {
    this.url = options.uri;
    this.complete = complete;
    this.send(options, () =>
      time.setTimeout(() => {
        const fail = () => this.end(new Error(`cannot reach ${options.uri}`));
        // It may have been given up, and the object may serve another file.
        if (this.complete === complete) this.send(options, fail);
      }, RETRY_DELAY),
    );
    return this;
  }

  private send({ uri, contentType, responseType = '' }: RequestOptions, onBroken: () => void): void {
    const { xhr } = this;
    xhr.open('GET', uri);
    xhr.responseType = responseType;
    if (contentType) xhr.setRequestHeader('Accept', contentType);
    xhr.onprogress = (event) => this.onprogress?.(event);
    xhr.onload = () => this.end(null, { statusCode: xhr.status }, xhr.response);
    xhr.onerror = onBroken;
    xhr.onabort = () => this.end(new Error(`Aborted ${uri}.`));
    xhr.send();
  }

  abort(): void {
    this.xhr.abort();
  }

  fail(error: Error): void {
    const { complete } = this;
    // The transfer's own end is not reported: by then the object may serve another file.
    this.complete = undefined;
    this.xhr.abort();
    complete?.(error);
  }

  private end(...answer: Parameters<Complete>): void {
    const { complete } = this;
    this.complete = undefined;
    complete?.(...answer);
  }
}

const platformRequest: RequestFunction = (options, complete, reuse) =>
  (reuse instanceof PlatformRequest ? reuse : new PlatformRequest()).start(options, complete);

/** Fetches files, keeps every answer for the life of the program, and counts what is under way. */
export class GeometryRequests {
  maxConcurrentXhr = 5;
  pooling = true;
  debugLevel = 0;
  requestFunction: RequestFunction = platformRequest;
  inFlight = 0;
  private readonly pool: Request[] = [];
  private readonly cache = new Map<string, unknown>();

  get hasFreeSlot(): boolean {
    return this.inFlight < this.maxConcurrentXhr;
  }

  /** Answers with the transfer, or with nothing when the file is at hand. */
  request<Value>(
    options: RequestOptions<Value>,
    onProgress: (event: ProgressReport) => void,
    handler: Handler<Value>,
  ): Request | undefined {
    const { uri } = options;
    if (this.cache.has(uri)) {
      this.log('cached', uri);
      time.setTimeout(() => {
        onProgress({ loaded: 1, total: 0, lengthComputable: false });
        handler(null, this.cache.get(uri) as Value, uri);
      }, CACHED_ANSWER_DELAY);
      return undefined;
    }
    this.log('requesting', uri);
    const reuse = this.pooling ? this.pool.shift() : undefined;
    // Large files may take long, but something has to come all the time.
    const giveUp = () => started.fail(new Error(`no answer for ${uri}`));
    let timer = time.setTimeout(giveUp, PATIENCE);
    const started = this.requestFunction(
      options,
      (error, response, body) => {
        time.clearTimeout(timer);
        if (this.pooling) this.pool.push(started);
        this.inFlight--;
        this.answer(options, handler, error, response?.statusCode, body);
      },
      reuse,
    );
    started.onprogress = (event) => {
      time.clearTimeout(timer);
      timer = time.setTimeout(giveUp, PATIENCE);
      onProgress(event);
    };
    this.inFlight++;
    return started;
  }

  abort(request: Request): void {
    const { readyState, status, url } = request;
    if (this.debugLevel >= 1) console.log('Abort status.', readyState, status);
    if (readyState === OPENED || readyState === LOADING) {
      request.abort();
      this.log('Aborted.', url);
    } else {
      request.fail(new Error('Aborted before it started.'));
      this.log('Aborted before it started.', url);
    }
  }

  private answer<Value>(
    { uri, responseType, parser }: RequestOptions<Value>,
    handler: Handler<Value>,
    error: Error | null,
    statusCode = 0,
    body?: unknown,
  ): void {
    if (error) {
      handler(error, undefined, uri);
      return;
    }
    if (!String(statusCode).startsWith('2')) {
      handler(new Error(`http status code: ${statusCode}`), undefined, uri);
      return;
    }
    const isParsed = responseType?.toLowerCase() === 'json';
    let value: Value;
    try {
      value = isParsed || !parser ? (body as Value) : parser(body);
      if (!value) throw new Error('nothing in it');
    } catch (failure) {
      handler(new Error(`cannot parse file: ${(failure as Error).message}`), undefined, uri);
      return;
    }
    this.cache.set(uri, value);
    handler(null, value, uri);
  }

  private log(text: string, url: string): void {
    if (this.debugLevel >= 2) console.log(text, url);
  }
}

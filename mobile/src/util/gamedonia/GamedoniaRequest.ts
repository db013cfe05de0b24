import { hmac } from '@noble/hashes/hmac.js';
import { sha1 } from '@noble/hashes/legacy.js';
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js';
import { settings } from '@talvino/customizer/settings';
import { deployment } from '@talvino/deployment/services';
import type { RequestCallbacks } from '@talvino/renderer/game/types';
import { md5Hex } from '@talvino/renderer/util/hashes';
import { PATIENCE, time } from '@talvino/time';

/** What the app shows and signs its calls with. */
export interface GameKeys {
  /** Signs requests. It counts as the text that it is written as. */
  gameSecret: string;
  /** The backend knows the app by one of these. */
  devNormal: string;
  prodNormal: string;
}

interface Content {
  apiKey: string;
  body?: object | null;
  authorization?: string | null;
  sessionToken: string | null;
}

type Write<T> = [
  path: string,
  apiKey: string,
  body: object | null,
  authorization: string | null,
  sessionToken: string | null,
  callbacks: RequestCallbacks<T>,
];

const JSON_TYPE = 'application/json';
const getAddress = () => new URL(deployment.gameBackend.address, settings.DB_URL || location.href).href;

/** An empty answer counts as an empty record; one that cannot be read is none. */
function parse<T>(text: string): T | undefined {
  try {
    return JSON.parse(text || '{}');
  } catch {
    return undefined;
  }
}

/** Signs what the app asks of the race's backend, and carries it there. */
export class Transport {
  /** Which of the two keys names the app. */
  production = false;

  constructor(private keys?: GameKeys) {}

  post<T>(...request: Write<T>): void {
    this.write('POST', ...request);
  }

  put<T>(...request: Write<T>): void {
    this.write('PUT', ...request);
  }

  get<T>(path: string, apiKey: string, sessionToken: string | null, callbacks: RequestCallbacks<T>): void {
    this.send('GET', path, { apiKey, sessionToken }, callbacks);
  }

  /** Empty until the first request has fetched the keys. */
  getApiKey(): string {
    const { devNormal = '', prodNormal = '' } = this.keys ?? {};
    return this.production ? prodNormal : devNormal;
  }

  sign(method: string, body: string, contentType: string, date: string, path: string): string {
    return this.digest([method, md5Hex(body), contentType, date, path]);
  }

  /** Covers where something is asked for, not what. */
  signGetOrDelete(method: string, date: string, path: string): string {
    return this.digest([method, date, path.replace(/\?.*/s, '')]);
  }

  encodeBase64(text: string): string {
    return btoa(String.fromCharCode(...utf8ToBytes(text)));
  }

  private digest(lines: string[]): string {
    const secret = utf8ToBytes(this.keys?.gameSecret ?? '');
    return bytesToHex(hmac(sha1, secret, utf8ToBytes(lines.join('\n'))));
  }

  private write<T>(
    method: string,
    ...[path, apiKey, body, authorization, sessionToken, callbacks]: Write<T>
  ): void {
    this.send(method, path, { apiKey, body, authorization, sessionToken }, callbacks);
  }

  private send<T>(
    method: string,
    path: string,
    content: Content,
    { success, error }: RequestCallbacks<T>,
  ): void {
    const abort = new AbortController();
    const timer = time.setTimeout(() => abort.abort(), PATIENCE);
    this.fetchText(method, path, content, abort.signal)
      .finally(() => time.clearTimeout(timer))
      .then(
        ([status, text]) => {
          const answer = status === 200 ? parse<T>(text) : undefined;
          if (answer === undefined) return error(status, text);
          try {
            success(answer);
          } catch (problem) {
            // An answer that the caller stumbles over is a failed one, too: requests behind it must not wait for ever.
            console.error(problem);
            error(status, text);
          }
        },
        () => error(0, ''),
      );
  }

  private async fetchText(
    method: string,
    path: string,
    { apiKey, body, authorization, sessionToken }: Content,
    signal: AbortSignal,
  ): Promise<[status: number, text: string]> {
    // As it is now: the record may change while the keys are on their way.
    const text = body ? JSON.stringify(body) : undefined;
    this.keys ??= await fetchKeys(signal);
    const headers = {
      ...this.signatureHeaders(method, path, text),
      'X-Gamedonia-ApiKey': apiKey || this.getApiKey(),
      ...(authorization && { Authorization: authorization }),
      ...(sessionToken && { 'X-Gamedonia-SessionToken': sessionToken }),
    };
    const response = await fetch(getAddress() + path, { method, headers, body: text, signal });
    return [response.status, await response.text()];
  }

  private signatureHeaders(method: string, path: string, body?: string): Record<string, string> {
    const date = new Date(time.now()).toUTCString();
    if (method === 'GET') {
      return { 'X-Date': date, 'X-Gamedonia-Signature': this.signGetOrDelete(method, date, path) };
    }
    // A login has no body, and proves itself by what it knows.
    if (body === undefined) return {};
    return {
      'Content-Type': JSON_TYPE,
      'X-Date': date,
      'X-Gamedonia-Signature': this.sign(method, body, JSON_TYPE, date, path),
    };
  }
}

/** The backend hands them to the app, so that none stands in the code. */
async function fetchKeys(signal: AbortSignal): Promise<GameKeys> {
  const response = await fetch(`${getAddress()}/keys`, { signal });
  if (!response.ok) throw new Error(`no keys: status ${response.status}`);
  return response.json();
}

export const GamedoniaRequest = new Transport();

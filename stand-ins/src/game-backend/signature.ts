/*
 * Checks that a request carries a known app key and a signature made with the game secret, and
 * refuses it with 401 otherwise. Both checks read their headers through `readHeader`.
 */
import { createHash, createHmac } from 'node:crypto';
import type { IncomingMessage } from 'node:http';
import type { GameKeys } from '@talvino/mobile/util/gamedonia/GamedoniaRequest';
import { isSameText } from '../app-server/secrets';
import { HttpError } from '../http/HttpError';
import type { Request } from '../http/Router';

export function readHeader({ headers }: IncomingMessage, name: string): string {
  // A missing header, or one that Node gives as a list, becomes an empty text.
  const value = headers[name];
  return typeof value === 'string' ? value : '';
}

/** Only the app has one of the keys. */
export function requireApp({ devNormal, prodNormal }: GameKeys, incoming: IncomingMessage): void {
  const key = readHeader(incoming, 'x-gamedonia-apikey');
  if (![devNormal, prodNormal].some((known) => isSameText(key, known))) {
    throw new HttpError(401, 'The API key is missing or wrong.');
  }
}

/** The signature covers where something is asked for, and the bytes of what is sent. */
export function requireSignature(
  { gameSecret }: GameKeys,
  { incoming, path }: Pick<Request, 'incoming' | 'path'>,
  body: Buffer,
): void {
  const method = incoming.method!;
  // A GET signs three lines: method, date and path. Other methods put the body's MD5 and the
  // content type after the method, even when the body is empty, so five lines are signed.
  const content =
    method === 'GET'
      ? []
      : [createHash('md5').update(body).digest('hex'), readHeader(incoming, 'content-type')];
  const text = [method, ...content, readHeader(incoming, 'x-date'), path].join('\n');
  const signature = createHmac('sha1', gameSecret).update(text).digest('hex');
  if (!isSameText(readHeader(incoming, 'x-gamedonia-signature'), signature)) {
    throw new HttpError(401, 'The signature is missing or wrong.');
  }
}

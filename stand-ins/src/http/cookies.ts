/*
 * Reads one cookie from a request's header and sets one on a response.
 */
import type { IncomingMessage, ServerResponse } from 'node:http';

export function readCookie(incoming: IncomingMessage, name: string): string | undefined {
  const pairs = (incoming.headers.cookie ?? '').split(';').map((pair) => pair.trim().split('='));
  return pairs.find(([key]) => key === name)?.[1];
}

/** Out of reach of scripts and of other sites. */
export function setHiddenCookie(
  response: ServerResponse,
  name: string,
  value: string,
  seconds: number,
): void {
  // `setHeader` replaces a Set-Cookie value set earlier, so a second call on the same response
  // drops the first cookie.
  response.setHeader('Set-Cookie', `${name}=${value}; Max-Age=${seconds}; Path=/; HttpOnly; SameSite=Lax`);
}

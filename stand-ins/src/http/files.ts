import { createReadStream } from 'node:fs';
import { readFile, stat } from 'node:fs/promises';
import type { IncomingMessage, ServerResponse } from 'node:http';
import { extname, join } from 'node:path';
import { pipeline } from 'node:stream';
import { promisify } from 'node:util';
import { gzip } from 'node:zlib';

const TYPES: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript',
  '.json': 'application/json',
  '.css': 'text/css; charset=utf-8',
  '.svg': 'image/svg+xml',
  '.webp': 'image/webp',
  '.woff2': 'font/woff2',
  '.jpg': 'image/jpeg',
  '.png': 'image/png',
  '.ogg': 'audio/ogg',
  '.mp3': 'audio/mpeg',
  '.wav': 'audio/wav',
};

/** Pictures, sounds and geometry are small already. */
const COMPRESSIBLE = new Set(['.html', '.js', '.json', '.css', '.svg', '.bin']);
/** Each file is compressed once for all requests, until it changes. */
const compressed = new Map<string, { tag: string; bytes: Promise<Buffer> }>();

function compress(file: string, tag: string): Promise<Buffer> {
  const known = compressed.get(file);
  if (known?.tag === tag) return known.bytes;
  const bytes = readFile(file).then((content) => promisify(gzip)(content));
  compressed.set(file, { tag, bytes });
  return bytes;
}

/** The path below a root that an address asks for, or nothing when it tries to leave it. */
export function pathInside(root: string, path: string): string | undefined {
  const parts = path.split('/').filter(Boolean);
  const isPlain = parts.length > 0 && parts.every((part) => !part.startsWith('.') && !/[\\\0:]/.test(part));
  return isPlain ? join(root, ...parts) : undefined;
}

/** Sends a file, or answers 404. The browser keeps its copy as long as the file stays the same. */
export async function sendFile(
  incoming: IncomingMessage,
  response: ServerResponse,
  file?: string,
): Promise<void> {
  const found = file ? await stat(file).catch(() => undefined) : undefined;
  if (!file || !found?.isFile()) {
    response.writeHead(404, { 'Content-Type': 'text/plain' }).end('Not found');
    return;
  }
  if (incoming.method !== 'GET' && incoming.method !== 'HEAD') {
    response.writeHead(405, { Allow: 'GET, HEAD' }).end();
    return;
  }
  const tag = `"${found.size.toString(36)}-${Math.round(found.mtimeMs).toString(36)}"`;
  if (incoming.headers['if-none-match'] === tag) {
    response.writeHead(304, { ETag: tag }).end();
    return;
  }
  const headers = {
    'Content-Type': TYPES[extname(file)] ?? 'application/octet-stream',
    'Cache-Control': 'no-cache',
    ETag: tag,
  };
  if (COMPRESSIBLE.has(extname(file)) && /\bgzip\b/.test(String(incoming.headers['accept-encoding']))) {
    const bytes = await compress(file, tag);
    response.writeHead(200, { ...headers, 'Content-Encoding': 'gzip', 'Content-Length': bytes.length });
    response.end(incoming.method === 'HEAD' ? undefined : bytes);
    return;
  }
  response.writeHead(200, { ...headers, 'Content-Length': found.size });
  if (incoming.method === 'HEAD') response.end();
  // Closes the file and the connection, whichever of them breaks off first.
  else pipeline(createReadStream(file), response, () => {});
}

/*
 * Runs a small HTTP server on the loopback address that reads and replaces JSON files in one
 * folder. A request passes the check of its origin, then that of its name, and is then a write for
 * PUT and a read otherwise. Each step refuses by throwing, and the one catch turns the error into
 * an answer.
 */
import { readFile } from 'node:fs/promises';
import { createServer } from 'node:http';
import { join } from 'node:path';
import { writeWhole } from '@talvino/sample-assets/frame/folders';
import { readFields } from './http/body';
import { HttpError } from './http/HttpError';
import { refuse } from './http/Router';

const PORT = 3000;
const LIBRARY_LIMIT = 4 * 1024 * 1024;
/** Whatever tree the page reads from, only the data files themselves are open to it. */
const DATA_FILE = /^\/[\w./-]*\bdata\/([\w-]+\.json)$/;

/** Lets the paint editor read and write the asset tree's data files. Only the app's own page may ask. */
export function serveDataFiles(folder: string, appPort: number): void {
  const origins = ['127.0.0.1', 'localhost'].map((host) => `http://${host}:${appPort}`);
  const server = createServer(async (incoming, response) => {
    try {
      const { origin = '' } = incoming.headers;
      // A request without an Origin header counts as '' and is refused too. Coming before the
      // headers, this gives other pages no leave to read the answer.
      if (!origins.includes(origin)) throw new HttpError(403, 'Only the app may ask.');
      response.setHeader('Access-Control-Allow-Origin', origin);
      response.setHeader('Access-Control-Allow-Methods', 'GET, PUT');
      // Browsers ask by OPTIONS before a PUT to another origin, and need the headers above in the
      // reply.
      if (incoming.method === 'OPTIONS') {
        response.writeHead(204).end();
        return;
      }
      // The captured name holds no slash, so join() stays in the folder: "/a/data/paints.json"
      // gives "paints.json".
      const name = DATA_FILE.exec(incoming.url ?? '')?.[1];
      if (!name) throw new HttpError(403, 'There are only data files here.');
      const file = join(folder, name);
      if (incoming.method === 'PUT') {
        const record = await readFields(incoming, LIBRARY_LIMIT);
        writeWhole(file, JSON.stringify(record, null, '\t'));
        response.end('written');
      } else {
        const text = await readFile(file).catch(() => undefined);
        if (!text) throw new HttpError(404, 'Not found');
        response.end(text);
      }
    } catch (error) {
      refuse(response, error);
    }
  });
  // Without a listener, a port already in use would end the whole process.
  server.on('error', (error) => console.error(`Data files cannot be edited: ${error.message}`));
  server.listen(PORT, '127.0.0.1', () => console.log(`Data files can be edited: ${folder}`));
}

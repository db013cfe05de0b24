/*
 * Starts the local app as one process on one port: asset generator, app server with its store, and
 * the pages through Vite. The store is seeded before the HTTP server is made, and Vite comes after
 * that because its web socket attaches to the server. Listening is last, so no request arrives
 * before all of them exist. The greeting waits for the first stage of the assets.
 */
import { existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import type { AddressInfo } from 'node:net';
import { fileURLToPath } from 'node:url';
import { startGenerator } from '@talvino/sample-assets/generator';
import { sampleCars } from '@talvino/sample-assets/sample-cars';
import { createServer } from 'vite';
import { AppServer } from './app-server/AppServer';
import { type Account, seed } from './app-server/seed';
import { serveDataFiles } from './data-file-server';
import { serve } from './server';

const DEFAULT_PORT = 8080;
const root = fileURLToPath(new URL('../../', import.meta.url));

const assets = startGenerator();
const data = `${root}.data`;
mkdirSync(data, { recursive: true });
const app = new AppServer(data);
const account = rememberAccount(await seed(app, sampleCars));
const server = serve({
  app,
  assets,
  account,
  // Wrapped in a function because vite is declared further down: reading it here at once would
  // throw a ReferenceError.
  pages: (incoming, response) => vite.middlewares(incoming, response),
  mayReverseChallenges: process.argv.includes('--reverse-challenges'),
});
const vite = await createServer({
  root: `${root}pages`,
  configFile: `${root}vite.config.ts`,
  appType: 'mpa',
  // The page hears of changed sources through the same port.
  server: { middlewareMode: true, ws: { server } },
});

// Only this machine reaches the app: the stand-ins are no servers for others.
const wantedPort = Number(process.env.PORT ?? DEFAULT_PORT);
server.listen(wantedPort, '127.0.0.1', async () => {
  // Port 0 takes any free one.
  const { port } = server.address() as AddressInfo;
  // Takes the port really bound, which differs from the wanted one when that is 0.
  if (process.argv.includes('--edit-data')) serveDataFiles(`${assets.folder}/assets/data`, port);
  const greet = () => {
    if (account) console.log(`An account to look at: ${account.email}, password ${account.password}`);
    console.log(`Talvino Customizer: http://127.0.0.1:${port}/`);
  };
  await assets.firstStageDone;
  greet();
  // Again below the lines about the files that took longer.
  if (await Promise.race([assets.finished.then(() => false), soon()])) void assets.finished.then(greet);
});
server.on('error', (error: NodeJS.ErrnoException) => {
  const isTaken = error.code === 'EADDRINUSE';
  console.error(
    isTaken
      ? `Port ${wantedPort} is taken. Is the app running already? PORT=… chooses another.`
      : error.message,
  );
  process.exit(1);
});

/** Only the first start knows the sample account's password. */
function rememberAccount(account?: Account): Account | undefined {
  const file = `${data}/sample-account.json`;
  if (account) writeFileSync(file, JSON.stringify(account));
  // A fresh account wins over the file; with neither, the result is undefined and the greeting
  // leaves out the account line.
  return account ?? (existsSync(file) ? JSON.parse(readFileSync(file, 'utf8')) : undefined);
}

/**
 * Resolves to true after half a second, against the false of finished assets: if they are done in
 * 200 ms, the greeting is not repeated.
 */
function soon(): Promise<true> {
  return new Promise((resolve) => setTimeout(() => resolve(true), 500));
}

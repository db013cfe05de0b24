/*
 * Builds the app and serves it with its API and sample assets from one local server, for the
 * benchmarks and for the test run alike. Benchmarks call serveApp themselves; the test runner
 * calls the default export once, which hands address, account and the left-out assets to the tests
 * through provide. Both have to call stop, which closes the server before the data it works on is
 * removed.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import type { AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { pathInTrees } from '@talvino/sample-assets/frame/folders';
import { startGenerator } from '@talvino/sample-assets/generator';
import { kinds } from '@talvino/sample-assets/kinds';
import { sampleCars } from '@talvino/sample-assets/sample-cars';
import { AppServer } from '@talvino/stand-ins/app-server/AppServer';
import { type Account, seed } from '@talvino/stand-ins/app-server/seed';
import { pathInside, sendFile } from '@talvino/stand-ins/http/files';
import { serve } from '@talvino/stand-ins/server';
import { build } from 'vite';
import type { TestProject } from 'vitest/node';

/**
 * Makes provide here and inject in the tests agree on names and types.
 */
declare module 'vitest' {
  interface ProvidedContext {
    address: string;
    /** An account with a car. */
    account: Account;
    /** Assets that are not made for tests: files, and folders that end in a slash. */
    leftOut: string[];
  }
}

const PICTURE = 'mobile/car-select-duxel.jpg';
const root = fileURLToPath(new URL('..', import.meta.url));

/** Everything but pictures that no test waits for: they take long. */
const isNeeded = ({ name, stage }: (typeof kinds)[number]) =>
  stage === 'first' || !/^(people|pictures|street-view)/.test(name);
/**
 * A kind is left out if its name begins with people, pictures or street-view and its stage is not
 * the first. Its files are listed by their paths in the served trees.
 */
const leftOut = kinds
  .filter((kind) => !isNeeded(kind))
  .flatMap((kind) => kind.files().map((file) => pathInTrees(kind, file)));

/** Serves the app as it is deployed, with all services, on a port of its own. */
export async function serveApp() {
  const pages = join(root, '.cache/e2e-pages');
  await build({
    configFile: join(root, 'vite.config.ts'),
    logLevel: 'warn',
    build: { outDir: pages, emptyOutDir: true },
  });
  const assets = startGenerator(kinds.filter(isNeeded));
  // A fresh folder for each call keeps accounts and cars of one run from showing up in another.
  const data = mkdtempSync(join(tmpdir(), 'e2e-'));
  const app = new AppServer(data);
  const car = sampleCars.find(({ model }) => model === 'duxel')!;
  const account = await seed(app, [{ ...car, name: 'Sample', picture: PICTURE }]);
  const server = serve({
    app,
    assets,
    pages: (incoming, response) => {
      // The request's url is a bare path, which URL cannot parse without a base; the host given
      // here is never contacted.
      const { pathname } = new URL(incoming.url!, 'http://localhost');
      void sendFile(incoming, response, pathInside(pages, pathname === '/' ? 'index.html' : pathname));
    },
  });
  // Port 0 lets the system pick a free one, so the address can be read only after the server
  // listens.
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve));
  // The address is handed out only now, so no page asks for assets of the first stage before they
  // are made.
  await assets.firstStageDone;
  return {
    address: `http://127.0.0.1:${(server.address() as AddressInfo).port}/`,
    account: account!,
    async stop() {
      // Connections that browsers keep open would otherwise hold up close().
      server.closeAllConnections();
      await new Promise((resolve) => server.close(resolve));
      app.close();
      rmSync(data, { recursive: true });
    },
  };
}

/** One server for all tests. */
export default async function setUp(project: TestProject) {
  const app = await serveApp();
  project.provide('address', app.address);
  project.provide('account', app.account);
  project.provide('leftOut', leftOut);
  // The runner calls the returned function when the tests are over.
  return () => app.stop();
}

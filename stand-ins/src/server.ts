import { createServer, type IncomingMessage, type Server, ServerResponse } from 'node:http';
import type { Socket } from 'node:net';
import { analyticsRoutes } from './analytics/routes';
import type { AppServer } from './app-server/AppServer';
import { letterRoutes } from './app-server/letterPages';
import type { Account } from './app-server/seed';
import type { Assets } from './assets';
import { carSheetRoutes } from './car-sheet/routes';
import { dealerRoutes } from './dealers/routes';
import { gameRoutes } from './game-backend/routes';
import { geolocationRoutes } from './geolocation/routes';
import { pathInside, sendFile } from './http/files';
import { HttpError } from './http/HttpError';
import { decodePath, type Router, refuse, send } from './http/Router';
import { mapRoutes } from './maps/routes';
import { merchandiseRoutes } from './merchandise/routes';
import { findPageFile } from './pages/files';
import { startPage } from './pages/startPage';
import { termsRoutes } from './pages/termsPage';
import { outboxRoutes, shareRoutes } from './sharing/routes';
import { sharedCarRoutes } from './sharing/sharedCar';
import { socialRoutes } from './social/routes';

export interface ServerParts {
  app: AppServer;
  assets: Assets;
  /** To look at: the start page tells it. */
  account?: Account;
  /** Serves the app's own pages. */
  pages: (incoming: IncomingMessage, response: ServerResponse) => void;
  /** For testing the race alone. */
  mayReverseChallenges?: boolean;
}

/** The outside services, each below a path of its own; the app server's paths stand at the root. */
const SERVICES: Record<string, Router> = {
  '/analytics': analyticsRoutes,
  '/dealers': dealerRoutes,
  '/geolocation': geolocationRoutes,
  '/letters': letterRoutes,
  '/merchandise': merchandiseRoutes,
  '/outbox': outboxRoutes,
  '/terms.html': termsRoutes,
};

/** Goes with every street view that is shared. */
const STREET_VIEW_PICTURE = 'car/Pinterest_1.jpg';

function readUrl({ url = '/' }: IncomingMessage): URL {
  const address = `http://localhost${url}`;
  if (!URL.canParse(address)) throw new HttpError(400, 'The address is not well formed.');
  return new URL(address);
}

/** One server for the app, its assets and everything that the app would find outside. */
export function serve({ app, assets, account, pages, mayReverseChallenges }: ServerParts): Server {
  const services: Record<string, Router> = {
    ...SERVICES,
    ...shareRoutes(app),
    '/game': gameRoutes(app, mayReverseChallenges),
    '/maps': mapRoutes(assets),
    '/pdf': carSheetRoutes(app, assets),
    '/share.html': sharedCarRoutes(app, assets),
    '/social': socialRoutes(app, assets),
  };
  const sendAsset = async (incoming: IncomingMessage, response: ServerResponse, path: string) => {
    const file = pathInside(assets.folder, path);
    if (file) await assets.whenReady(path.split('/').filter(Boolean).join('/'));
    await sendFile(incoming, response, file);
  };

  const sendPicture = async (incoming: IncomingMessage, response: ServerResponse, path: string) => {
    if (path === STREET_VIEW_PICTURE) {
      await sendFile(incoming, response, findPageFile('pictures/street-view.jpg'));
      return;
    }
    const picture = app.pictures.find(path);
    if (picture) {
      send(response, { file: picture });
      return;
    }
    await sendAsset(incoming, response, `assets/${app.pictures.findAsset(path) ?? 'no-such-picture'}`);
  };

  const answer = async (incoming: IncomingMessage, response: ServerResponse) => {
    const url = readUrl(incoming);
    const path = decodePath(url.pathname);
    if (await app.api.handle(incoming, response, url)) return;
    const [, root = ''] = url.pathname.split('/');
    const rest = url.pathname.slice(root.length + 1);
    const service = services[`/${root}`];
    if (service) {
      url.pathname = rest;
      if (!(await service.handle(incoming, response, url))) await sendFile(incoming, response);
    } else if (root === 'assets' || root === 'assets2') {
      // Deployed trees have their version in the path; here there is only one.
      await sendAsset(incoming, response, path.replace(/^\/assets\/v\/[^/]+/, '/assets'));
    } else if (path === '/stand-ins/') {
      send(response, startPage(account));
    } else if (root === 'stand-ins') {
      await sendFile(incoming, response, findPageFile(path.slice('/stand-ins/'.length)));
    } else if (root === 'cloud') {
      await sendPicture(incoming, response, path.slice('/cloud/'.length));
    } else if (root === 'api') {
      await sendFile(incoming, response);
    } else {
      pages(incoming, response);
    }
  };

  const handle = (incoming: IncomingMessage, response: ServerResponse) => {
    answer(incoming, response).catch((error) => refuse(response, error));
  };
  const server = createServer(handle);
  // Clients end idle connections: a server that does so on a busy machine loses the request that comes just then.
  server.keepAliveTimeout = 0;
  // Browsers that offer a newer protocol are content with this one; web sockets belong to the page's reloading.
  server.on('upgrade', (incoming, socket: Socket) => {
    if (incoming.headers.upgrade?.toLowerCase() === 'websocket') return;
    const response = new ServerResponse(incoming);
    response.shouldKeepAlive = false;
    response.assignSocket(socket);
    response.on('finish', () => socket.end());
    handle(incoming, response);
  });
  return server;
}

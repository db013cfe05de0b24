import type { IncomingMessage, ServerResponse } from 'node:http';
import { HttpError } from './HttpError';

export interface Request {
  incoming: IncomingMessage;
  response: ServerResponse;
  /** The parts of the path that the route leaves open. */
  params: string[];
  query: URLSearchParams;
}

export interface Picture {
  type: string;
  bytes: Uint8Array;
}

/** What a route answers: a record is sent as JSON, a picture as it is, nothing as an empty answer. */
export type Answer = object | { file: Picture } | undefined;
type Handler = (request: Request) => Answer | Promise<Answer>;

const PATTERN_CHARACTERS = /[.*+?^${}()|[\]\\]/g;

/** A table of "METHOD /path/{open}/part/" to what answers it. */
export class Router {
  private readonly routes: { method: string; pattern: RegExp; handler: Handler }[];

  constructor(table: Record<string, Handler>) {
    this.routes = Object.entries(table).map(([route, handler]) => {
      const [method, path] = route.split(' ') as [string, string];
      const pattern = path
        .split(/\{\w+\}/)
        .map((text) => text.replace(PATTERN_CHARACTERS, '\\$&'))
        .join('([^/]*)');
      return { method, pattern: new RegExp(`^${pattern}$`), handler };
    });
  }

  /** Answers the request, or leaves it alone when no route has its path. */
  async handle(incoming: IncomingMessage, response: ServerResponse, url: URL): Promise<boolean> {
    const here = this.routes.filter(({ pattern }) => pattern.test(url.pathname));
    if (!here.length) return false;
    try {
      const route = here.find(({ method }) => method === incoming.method);
      if (!route)
        throw new HttpError(405, `This path takes ${here.map(({ method }) => method).join(', ')} only.`);
      const params = route.pattern.exec(url.pathname)!.slice(1).map(decodePath);
      send(response, await route.handler({ incoming, response, params, query: url.searchParams }));
    } catch (error) {
      refuse(response, error);
    }
    return true;
  }
}

export function decodePath(part: string): string {
  try {
    return decodeURIComponent(part);
  } catch {
    throw new HttpError(400, 'The path is not well formed.');
  }
}

export function send(response: ServerResponse, answer: Answer): void {
  if (answer === undefined) {
    response.writeHead(204).end();
  } else if ('file' in answer) {
    const { type, bytes } = answer.file as Picture;
    response.writeHead(200, { 'Content-Type': type, 'X-Content-Type-Options': 'nosniff' }).end(bytes);
  } else {
    response.writeHead(200, { 'Content-Type': 'application/json' }).end(JSON.stringify(answer));
  }
}

export function refuse(response: ServerResponse, error: unknown): void {
  // Whoever asked has hung up.
  if (response.destroyed) return;
  const known = error instanceof HttpError;
  if (!known) console.error(error);
  if (response.headersSent) {
    response.end();
    return;
  }
  const reason = known ? error.message : 'Something went wrong on the server.';
  response
    .writeHead(known ? error.status : 500, { 'Content-Type': 'application/json' })
    .end(JSON.stringify({ status: 'error', reason }));
}

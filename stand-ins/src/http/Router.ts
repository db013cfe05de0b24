import type { IncomingMessage, ServerResponse } from 'node:http';
import { HttpError } from './HttpError';

export interface Request {
  incoming: IncomingMessage;
  response: ServerResponse;
  /** The parts of the path that the route leaves open. */
  params: string[];
  /** Below where the routes are mounted. */
  path: string;
  query: URLSearchParams;
}

export interface Picture {
  type: string;
  bytes: Uint8Array;
}

/** Leads the browser on to another address. */
export class Redirect {
  constructor(readonly address: string) {}
}

/** What a route answers: a record is sent as JSON, a picture as it is, nothing as an empty answer. */
export type Answer = object | { file: Picture } | Redirect | undefined;
type Handler = (request: Request) => Answer | Promise<Answer>;
export type Routes = Record<string, Handler>;
/** What callers read of a refusal. */
type Describe = (error: HttpError) => object;

const describeRefusal: Describe = ({ message }) => ({ status: 'error', reason: message });

const PATTERN_CHARACTERS = /[.*+?^${}()|[\]\\]/g;

/** A table of "METHOD /path/{open}/part/" to what answers it. */
export class Router {
  private readonly routes: { method: string; pattern: RegExp; handler: Handler }[];

  constructor(
    table: Routes,
    private readonly describe = describeRefusal,
  ) {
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
      send(
        response,
        await route.handler({ incoming, response, params, path: url.pathname, query: url.searchParams }),
      );
    } catch (error) {
      refuse(response, error, this.describe);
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
  } else if (answer instanceof Redirect) {
    response.writeHead(302, { Location: answer.address }).end();
  } else if ('file' in answer) {
    const { type, bytes } = answer.file as Picture;
    response.writeHead(200, { 'Content-Type': type, 'X-Content-Type-Options': 'nosniff' }).end(bytes);
  } else {
    response.writeHead(200, { 'Content-Type': 'application/json' }).end(JSON.stringify(answer));
  }
}

export function refuse(response: ServerResponse, error: unknown, describe = describeRefusal): void {
  // The caller has hung up.
  if (response.destroyed) return;
  if (!(error instanceof HttpError)) console.error(error);
  if (response.headersSent) {
    response.end();
    return;
  }
  const refusal =
    error instanceof HttpError ? error : new HttpError(500, 'Something went wrong on the server.');
  response
    .writeHead(refusal.status, { 'Content-Type': 'application/json' })
    .end(JSON.stringify(describe(refusal)));
}

import { mkdtempSync, rmSync } from 'node:fs';
import type { Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { AppServer } from '../app-server/AppServer';
import { serve } from '../server';

/** All services on a port of their own, with a store and an asset tree that begin empty. */
export class TestServer {
  /** Holds the asset tree and, in "data", the store. */
  readonly folder = mkdtempSync(join(tmpdir(), 'stand-ins-'));
  app!: AppServer;
  root!: string;
  private server!: Server;

  static async start(): Promise<TestServer> {
    const server = new TestServer();
    await server.open();
    return server;
  }

  /** What was stored is there again, at another port. */
  async restart(): Promise<void> {
    await this.close();
    await this.open();
  }

  async remove(): Promise<void> {
    await this.close();
    rmSync(this.folder, { recursive: true });
  }

  private async open(): Promise<void> {
    const { folder } = this;
    this.app = new AppServer(join(folder, 'data'));
    this.server = serve({
      app: this.app,
      assets: { folder, whenReady: async () => true },
      pages: (_incoming, response) => response.writeHead(404).end(),
    });
    await new Promise<void>((resolve) => this.server.listen(0, '127.0.0.1', resolve));
    this.root = `http://127.0.0.1:${(this.server.address() as AddressInfo).port}`;
  }

  private async close(): Promise<void> {
    this.server.closeAllConnections();
    await new Promise((resolve) => this.server.close(resolve));
    this.app.close();
  }
}

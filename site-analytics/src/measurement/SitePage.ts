/** What the site's scripts see of the page that they run in, and how they reach the network. */
export interface SitePage {
  readonly address: string;
  readonly referrer: string;
  /** Reads all cookies and writes one, as a document does. */
  cookie: string;
  readonly links: Iterable<PageLink>;
  /** Does not wait for an answer. */
  send(address: string, body?: object): void;
  /** The answer, or nothing when there is none. */
  ask(address: string): Promise<string | undefined>;
  /** Lets an advertiser's page count, out of sight. It takes the place of an earlier one with the same id. */
  openFrame(address: string, id?: string): void;
}

export interface PageLink {
  readonly href: string;
  readonly dataset: Record<string, string | undefined>;
  addEventListener(type: 'click', listener: () => void): void;
}

export class BrowserPage implements SitePage {
  readonly address = document.URL;
  readonly referrer = document.referrer;
  readonly links = document.links;

  get cookie(): string {
    return document.cookie;
  }

  set cookie(cookie: string) {
    // biome-ignore lint/suspicious/noDocumentCookie: not every phone has the newer interface
    document.cookie = cookie;
  }

  send(address: string, body?: object): void {
    const request = body ? { method: 'POST', body: JSON.stringify(body) } : {};
    fetch(address, { ...request, keepalive: true }).catch(() => {});
  }

  ask(address: string): Promise<string | undefined> {
    return fetch(address).then(
      (response) => (response.ok ? response.text() : undefined),
      () => undefined,
    );
  }

  openFrame(address: string, id = ''): void {
    if (id) document.getElementById(id)?.remove();
    const frame = document.createElement('iframe');
    Object.assign(frame, { id, src: address, width: '1', height: '1', frameBorder: '0' });
    frame.style.display = 'none';
    // It has counted by then. Without cookies every hit opens one.
    if (!id) frame.addEventListener('load', () => frame.remove());
    document.body.append(frame);
  }
}

import { time } from '@talvino/time';
import type { PageLink, SitePage } from '../measurement/SitePage';

interface Cookie {
  text: string;
  expires: number;
}

/** A page without a browser: it keeps cookies as long as they live, and remembers what was sent. */
export class TestPage implements SitePage {
  readonly links: PageLink[] = [];
  readonly sent: { address: string; body?: object }[] = [];
  readonly frames: string[] = [];
  /** What was written, with its domain and its end. */
  readonly written: string[] = [];
  keepsCookies = true;
  answer: string | undefined;
  private readonly jar = new Map<string, Cookie>();

  constructor(
    readonly address = 'http://127.0.0.1:8080/indexBackgroundThread.html',
    readonly referrer = '',
  ) {}

  get cookie(): string {
    const alive = [...this.jar].filter(([, { expires }]) => expires > time.now());
    return alive.map(([name, { text }]) => `${name}=${text}`).join('; ');
  }

  set cookie(cookie: string) {
    this.written.push(cookie);
    const [, name, text] = /^([^=]+)=([^;]*)/.exec(cookie)!;
    const [, end] = /expires=([^;]+)/.exec(cookie) ?? [];
    if (this.keepsCookies) this.jar.set(name!, { text: text!, expires: end ? Date.parse(end) : Infinity });
  }

  send(address: string, body?: object): void {
    this.sent.push({ address, body });
  }

  async ask(): Promise<string | undefined> {
    return this.answer;
  }

  openFrame(address: string): void {
    this.frames.push(address);
  }
}

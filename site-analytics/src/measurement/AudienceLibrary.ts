import type { AnalyticsObject } from './AnalyticsObject';
import { DAY, readCookie, writeCookie } from './cookies';
import type { SitePage } from './SitePage';

type Signals = Record<string, string>;

interface Options {
  partner: string;
  server: string;
  visitorCookie: { name: string; days: number };
}

/** Tells the audience service what a visitor does, as signals, and by which ids others know the visitor. */
export class AudienceLibrary {
  private signals: Signals = {};

  constructor(
    private readonly page: SitePage,
    private readonly options: Options,
  ) {}

  addSignals(signals: Signals, prefix: string): void {
    for (const [name, value] of Object.entries(signals)) this.signals[prefix + name] = value;
  }

  submit(): void {
    const { partner, server, visitorCookie } = this.options;
    const visitor = readCookie(this.page, visitorCookie.name) || String(Math.random()).slice(2);
    writeCookie(this.page, visitorCookie.name, visitor, visitorCookie.days * DAY);
    this.page.send(server, { partner, visitor, ...this.signals });
    this.signals = {};
  }

  /** Forwards the given variables of every hit; of a link's, only those that were named for it. */
  forward(s: AnalyticsObject, variables: readonly string[], prefix: string): void {
    s.onSend = ({ kind }) => {
      const named = new Set(s.linkTrackVars.split(','));
      const sent = variables
        .filter((name) => kind === 'page' || named.has(name))
        .map((name) => [name, s.read(name)] as const)
        .filter(([, text]) => text);
      this.addSignals(Object.fromEntries(sent), prefix);
      this.submit();
    };
  }

  /** Ties the visitor to the id that a data provider knows; false without an id. */
  syncId(provider: string, userId: string, minutes: number): boolean {
    if (!userId) return false;
    const { partner, server } = this.options;
    this.page.send(server, { partner, provider, userId, minutes: String(minutes) });
    return true;
  }
}

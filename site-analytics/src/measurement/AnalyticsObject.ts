import { time } from '@talvino/time';
import { DAY, readCookie, writeCookie } from './cookies';
import type { SitePage } from './SitePage';

type Texts = Record<string, string>;

/** What the server is told about one page view or one used link. */
export interface Hit {
  kind: 'page' | 'link';
  name: string;
  reportSuites: string;
  account: Texts;
  events: string;
  /** The variables that were named for this hit, also the empty ones. */
  variables: Texts;
  /** What still stands in the others. It counts for pages only. */
  others: Texts;
  contextData: Texts;
}

interface Options {
  page: SitePage;
  server: string;
  reportSuites: string;
  account: Texts;
}

type Numbered = `prop${number}` | `eVar${number}`;
const isNumbered = (name: string): name is Numbered => /^(prop|eVar)\d+$/.test(name);

/** Beside the numbered ones. The name and the events stand in every hit anyway. */
const NAMED_VARIABLES = new Set(['channel', 'hier1', 'campaign', 'products', 'referrer', 'zip', 'tnt']);
const HIGHEST_NUMBER = 75;
const FALLBACK_ID = 's_fid';
const HEX_DIGITS = '0123456789ABCDEF';
const createId = () => Array.from({ length: 16 }, () => HEX_DIGITS[Math.floor(16 * Math.random())]).join('');

/**
 * Measures what happens on a page. Its variables keep their texts from one hit to the next until the page changes them.
 */
export class AnalyticsObject {
  [variable: Numbered]: string;
  pageName = '';
  /** The name of the link. */
  pev2 = '';
  channel = '';
  hier1 = '';
  campaign = '';
  events = '';
  products = '';
  /** Stands in for the page's own referrer, for one hit. */
  referrer = '';
  zip = '';
  /** The tests that the visitor takes part in. */
  tnt = '';
  pendingTests = '';
  /** What belongs to a hit for a link: names that commas part, or "None". */
  linkTrackVars = 'None';
  linkTrackEvents = 'None';

  contextData: Texts = {};
  internalFilters = '';
  /** Changes the variables before each hit. */
  doPlugins?: (s: AnalyticsObject) => void;
  /** Hears of each hit before the variables change again. */
  onSend?: (hit: Hit) => void;

  readonly page: SitePage;
  readonly reportSuites: string;
  private readonly server: string;
  private readonly account: Texts;
  /** Hits that wait for the author service's answer. */
  private held?: Hit[];

  constructor({ page, server, reportSuites, account }: Options) {
    this.page = page;
    this.server = server;
    this.reportSuites = reportSuites;
    this.account = account;
    for (let i = 0; i <= HIGHEST_NUMBER; i++) {
      this[`prop${i}`] = '';
      this[`eVar${i}`] = '';
    }
  }

  /** Tells that a page is looked at. */
  t(): void {
    this.send('page');
  }

  /** Tells that a link has been used. The link itself and its type matter only to pages that have some. */
  tl(_link: unknown, _type: string, name: string): void {
    this.send('link', name);
  }

  /** Reads a variable whose name is only known as a text; one that does not exist is empty. */
  read(name: string): string {
    const value: unknown = Reflect.get(this, name);
    return typeof value === 'string' ? value : '';
  }

  /** Writes a numbered variable. */
  write(name: string, text: string): void {
    if (isNumbered(name)) this[name] = text;
  }

  /** Keeps hits back until the returned function is called with what they still lack, or time runs out. */
  hold(patience: number): (contextData?: Texts) => void {
    const held: Hit[] = [];
    this.held = held;
    const release = (contextData: Texts = {}) => {
      time.clearTimeout(timer);
      if (this.held === held) this.held = undefined;
      Object.assign(this.contextData, contextData);
      for (const hit of held.splice(0)) {
        Object.assign(hit.contextData, contextData);
        this.post(hit);
      }
    };
    const timer = time.setTimeout(release, patience);
    return release;
  }

  private send(kind: Hit['kind'], linkName = ''): void {
    if (!readCookie(this.page, FALLBACK_ID))
      writeCookie(this.page, FALLBACK_ID, `${createId()}-${createId()}`, 730 * DAY);
    this.doPlugins?.(this);
    const hit = this.describe(kind, kind === 'link' ? linkName : this.pageName);
    this.onSend?.(hit);
    this.referrer = '';
    if (this.held) this.held.push(hit);
    else this.post(hit);
  }

  private describe(kind: Hit['kind'], name: string): Hit {
    const isVariable = (variable: string) => isNumbered(variable) || NAMED_VARIABLES.has(variable);
    const variables: Texts = {};
    for (const variable of this.linkTrackVars.split(','))
      if (isVariable(variable)) variables[variable] = this.read(variable);
    const others: Texts = {};
    for (const variable of Object.keys(this)) {
      const text = this.read(variable);
      if (text && isVariable(variable) && !(variable in variables)) others[variable] = text;
    }
    const { reportSuites, account, contextData, events } = this;
    return { kind, name, reportSuites, account, events, variables, others, contextData: { ...contextData } };
  }

  private post(hit: Hit): void {
    this.page.send(`${this.server}/hits`, hit);
  }
}

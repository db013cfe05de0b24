import type { TalvinoCustomizerRenderer } from '@talvino/renderer/Renderer';
import { isPromised } from '@talvino/sample-assets/frame/folders';
import type { ManualTime } from '@talvino/time';
import { decode } from 'fast-png';
import {
  type Browser,
  type BrowserContextOptions,
  type CDPSession,
  chromium,
  type Page,
  type Request,
  type Route,
} from 'playwright';
import { afterAll, inject } from 'vitest';
import { CHROMIUM_ARGS, findChromium } from '../scripts/chromium.mjs';
import { skipTutorials, standsOpen } from './inPage';
import { STOP_TIME } from './stopTime';

declare global {
  /** The page's window, inside functions that run there. */
  var Renderer: TalvinoCustomizerRenderer;
  /** The time of the page and of all frames in it. */
  var pageTime: ManualTime;
  /** Whether a worker still has to answer. */
  var hasErrands: () => boolean;
  /** Kept by tests. */
  var drawCalls: number;
  var entered: string[];
}

/** A phone whose picture is coarse: drawing takes most of the time. */
const PHONE: BrowserContextOptions = {
  viewport: { width: 667, height: 375 },
  deviceScaleFactor: 0.5,
  hasTouch: true,
  permissions: ['geolocation'],
  geolocation: { latitude: 48, longitude: 11 },
};
/** Not every surrounding and car has all of its pictures, and the street's take too long for tests. */
const OPTIONAL =
  /\/(maps\/tiles\/cbk\?.+|(textures(Mobile)?\/\w+\.(specular|alpha|normals)|cloud\/car\/\w+)\.(jpg|png))$/;
/** Its refusal tells the app that the user has not raced before. */
const RACE_LOGIN = '/game/v1/account/login';
const VERSIONED = /^\/assets\/v\/[^/]+/;

/** What may fail without being a fault of the app. */
function isExpected(url: string): boolean {
  if (OPTIONAL.test(url) || url.endsWith(RACE_LOGIN)) return true;
  if (!URL.canParse(url)) return false;
  const path = new URL(url).pathname.replace(VERSIONED, '/assets');
  return isPromised(path.slice(1), inject('leftOut'));
}

/** Milliseconds of the app's time between two looks at it, and between two frames of a gesture. */
const STEP = 250;
const FRAME = 16;
/** What has not happened in this much of the app's time never will: longer than the app itself waits for anything. */
const LIMIT = 300_000;

/** Milliseconds after which even the busiest machine has answered. */
const PATIENCE = 600_000;

/** Differences of a colour that can be seen, in steps of 256. */
const VISIBLE = 16;

type Point = [x: number, y: number];

interface AppOptions {
  /** What follows the address of the page. */
  query?: string;
  /** Runs before the page loads. */
  prepare?(page: Page): Promise<unknown>;
  /** Else they count as seen: each holds up the first visit of its section. */
  showsTutorials?: boolean;
}

/** One for each file of tests: pages of one browser wait for each other whenever they draw. */
let browser: Promise<Browser> | undefined;
afterAll(async () => (await browser)?.close());

const silent = new WeakSet<Request>();

/** How a file can fail to come. */
export const FAILURES = {
  'is missing': (route: Route) => route.fulfill({ status: 404 }),
  'brings error 500': (route: Route) => route.fulfill({ status: 500 }),
  /** The app's time goes on, while for every other answer it waits. */
  'never answers': (route: Route) => void silent.add(route.request()),
};

/** The app in a page of its own, whose time the test moves. */
export class App {
  /** Errors of the page and its console, each told once, after what the test was doing. */
  readonly problems = new Map<string, string>();
  /** What the test is doing. */
  step = 'start';
  /** What the app has told the user. */
  readonly messages: string[] = [];
  private readonly underWay = new Set<Request>();

  private constructor(
    readonly page: Page,
    private readonly devTools: CDPSession,
  ) {
    const note = (problem: string) => {
      if (!this.problems.has(problem)) this.problems.set(problem, this.step);
    };
    page.on('pageerror', (error) => note(error.stack ?? error.message));
    page.on('console', (message) => {
      const { url } = message.location();
      if (message.type() === 'error' && !isExpected(url)) note(`${message.text()} ${url}`);
      if (message.type() === 'warning') this.messages.push(message.text());
    });
    page.on('request', (request) => {
      // A new page no longer hears the answers to the last one.
      if (request.isNavigationRequest() && request.frame() === page.mainFrame()) this.underWay.clear();
      this.underWay.add(request);
    });
    page.on('requestfinished', (request) => this.underWay.delete(request));
    page.on('requestfailed', (request) => this.underWay.delete(request));
  }

  static async open({ query = '', prepare, showsTutorials }: AppOptions = {}): Promise<App> {
    browser ??= chromium.launch({ executablePath: findChromium(), args: CHROMIUM_ARGS });
    const context = await (await browser).newContext(PHONE);
    // Only the app's time ever runs out.
    context.setDefaultTimeout(0);
    // Requests that are under way when the last route is taken away would never end for the test.
    await context.route('**/no-such-file', (route) => route.abort());
    const page = await context.newPage();
    const app = new App(page, await context.newCDPSession(page));
    await page.addInitScript(STOP_TIME);
    if (!showsTutorials) await page.addInitScript(skipTutorials);
    await prepare?.(page);
    await page.goto(inject('address') + query, { waitUntil: 'commit' });
    return app;
  }

  /** Lets the app's time pass, with a display frame at its end. */
  async pass(milliseconds: number): Promise<void> {
    await this.answersCome();
    await this.page.evaluate((duration) => pageTime.frame(1, duration), milliseconds);
  }

  /** Lets the app's time pass until something holds; false when it never does. */
  async holds(isSo: () => unknown): Promise<boolean> {
    for (let passed = 0; passed < LIMIT; passed += STEP) {
      if (await isSo()) return true;
      await this.pass(STEP);
    }
    return false;
  }

  /** Waits until a section stands open: any one, or the named one. */
  reaches(section?: string): Promise<boolean> {
    return this.holds(() => this.page.evaluate(standsOpen, section));
  }

  /** Lets the page do something that calls back, and returns what it calls back with. */
  async does<T, A>(action: (done: (result?: T) => void, argument: A) => void, argument?: A) {
    await this.page.evaluate(
      `window.answer = undefined; (${action})((result) => { answer = { result } }, ${JSON.stringify(argument)})`,
    );
    if (!(await this.holds(() => this.page.evaluate('Boolean(answer)'))))
      throw new Error(`never called back: ${action}`);
    return this.page.evaluate<T | undefined>('answer.result');
  }

  /** Goes to a section and waits until the app can be used again. */
  async go(section: string, animated = true): Promise<boolean> {
    this.step = section;
    await this.page.evaluate(
      ([name, isAnimated]) => {
        Renderer.controller.navigation.go(name, isAnimated ? () => {} : undefined);
      },
      [section, animated] as const,
    );
    // Some sections lead on once the server has answered: the next one must not come before that on some machines only.
    await this.answersCome();
    return this.reaches();
  }

  /** How much of the screen looks otherwise than another one, from 0 to 1. */
  async differsFrom(other: App): Promise<number> {
    const [here, there] = await Promise.all(
      [this, other].map(async ({ page }) => decode(await page.screenshot())),
    );
    const isOther = here!.data.filter((value, i) => Math.abs(value - there!.data[i]!) > VISIBLE);
    return isOther.length / here!.data.length;
  }

  /** How many colours the screen shows; one of them when nothing is drawn. */
  async countColors(): Promise<number> {
    const { data, channels } = decode(await this.page.screenshot());
    const colors = new Set<string>();
    for (let i = 0; i < data.length; i += channels) colors.add(data.slice(i, i + channels).join());
    return colors.size;
  }

  /** Touches the screen in one place. */
  tap(x: number, y: number): Promise<void> {
    return this.drag([x, y]);
  }

  /** Touches a field, and answers the phone's question for its text. */
  async write(text: string, x: number, y: number): Promise<void> {
    // Two touches of fields soon after each other count as one.
    await this.pass(1000);
    await this.tap(x, y);
    const input = this.page.locator('dialog input');
    await input.fill(text);
    await input.press('Enter');
    await input.waitFor({ state: 'detached' });
  }

  /** Draws a finger over the screen, from point to point. */
  async drag(...[start, ...path]: [Point, ...Point[]]): Promise<void> {
    await this.touch('touchStart', start);
    let [fromX, fromY] = start;
    for (const [x, y] of path) {
      for (const share of [0.25, 0.5, 0.75, 1])
        await this.touch('touchMove', [fromX + share * (x - fromX), fromY + share * (y - fromY)]);
      [fromX, fromY] = [x, y];
    }
    await this.touch('touchEnd');
  }

  close(): Promise<void> {
    return this.page.context().close();
  }

  private async touch(type: 'touchStart' | 'touchMove' | 'touchEnd', point?: Point): Promise<void> {
    // What can be touched is decided in each frame.
    await this.pass(FRAME);
    const touchPoints = point ? [{ x: point[0], y: point[1] }] : [];
    await this.devTools.send('Input.dispatchTouchEvent', { type, touchPoints });
    await this.pass(FRAME);
  }

  /** The network, the server and the page's workers have a time of their own. */
  private async answersCome(): Promise<void> {
    const begin = Date.now();
    const getMissing = () => [...this.underWay].filter((request) => !silent.has(request));
    do {
      await new Promise((resolve) => setTimeout(resolve, 5));
      if (Date.now() - begin > PATIENCE)
        throw new Error(`never answered: ${getMissing().map((request) => request.url())}`);
    } while (getMissing().length || (await this.page.evaluate(() => hasErrands())));
  }
}

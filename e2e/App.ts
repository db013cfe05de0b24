import type { ViewsAndUI } from '@talvino/renderer/controllers/ViewsAndUI';
import type { TalvinoCustomizerRenderer } from '@talvino/renderer/Renderer';
import { type Browser, type BrowserContextOptions, chromium, type Page } from 'playwright';
import { inject } from 'vitest';

declare global {
  /** The page's window, inside functions that run there. */
  var Renderer: TalvinoCustomizerRenderer;
  /** Kept by tests. */
  var drawCalls: number;
  var entered: string[];
}

/** A small phone: drawing takes most of the time. */
const PHONE: BrowserContextOptions = {
  viewport: { width: 480, height: 270 },
  deviceScaleFactor: 0.5,
  hasTouch: true,
  permissions: ['geolocation'],
  geolocation: { latitude: 48, longitude: 11 },
};
/** Not every place has all of its pictures, and those of the race take too long to make for tests. */
const OPTIONAL =
  /\/(textures(Mobile)?\/\w+\.(specular|alpha|normals)|mobile\/game-splash|game\/backgrounds\/\w+)\.(jpg|png)$/;
/** Milliseconds of the app's time between two looks at it. */
const STEP = 250;

type Point = [x: number, y: number];

interface AppOptions {
  /** What follows the address of the page. */
  query?: string;
  /** Runs before the page loads. */
  prepare?(page: Page): Promise<unknown>;
}

let browser: Promise<Browser> | undefined;

/** The app in a page of its own, whose time the test moves. */
export class App {
  /** Errors of the page and its console, each told once, after what the test was doing. */
  readonly problems = new Map<string, string>();
  /** What the test is doing. */
  step = 'start';
  /** What the app has told the user. */
  readonly messages: string[] = [];

  private constructor(readonly page: Page) {
    const note = (problem: string) => {
      if (!this.problems.has(problem)) this.problems.set(problem, this.step);
    };
    page.on('pageerror', (error) => note(error.stack ?? error.message));
    page.on('console', (message) => {
      const { url } = message.location();
      if (message.type() === 'error' && !OPTIONAL.test(url)) note(`${message.text()} ${url}`);
      if (message.type() === 'warning') this.messages.push(message.text());
    });
  }

  static async open({ query = '', prepare }: AppOptions = {}): Promise<App> {
    browser ??= chromium.connect(inject('browserAddress'));
    const context = await (await browser).newContext(PHONE);
    const page = await context.newPage();
    const app = new App(page);
    await page.addInitScript(() => {
      // Tutorials hold up every first change of section.
      const { getItem } = Storage.prototype;
      Storage.prototype.getItem = function (key) {
        return key.startsWith('visitedTutorial-') ? 'true' : getItem.call(this, key);
      };
    });
    await page.clock.install();
    await prepare?.(page);
    await page.goto(inject('address') + query);
    return app;
  }

  /** Lets the app's time run until something holds; false when it never does. */
  async holds(isSo: () => unknown, seconds = 30): Promise<boolean> {
    const end = Date.now() + seconds * 1000;
    while (Date.now() < end) {
      if (await isSo()) return true;
      await this.page.clock.runFor(16);
      await this.page.clock.fastForward(STEP);
      // The network has a time of its own.
      await new Promise((resolve) => setTimeout(resolve, 5));
    }
    return false;
  }

  /** Waits until a section stands open: any one, or the named one. */
  reaches(section?: string, seconds?: number): Promise<boolean> {
    const isOpen = (name?: string) => {
      const controller: ViewsAndUI | undefined = globalThis.Renderer?.controller;
      // Asking `preloaderVisible` would change what the app itself hears next.
      if (!controller || controller.navigation.isAnimating || controller.preloading) return false;
      if (controller.preloader.visible) return false;
      const current = controller.navigation.getCurrentSectionName();
      return name ? current === name : current !== undefined;
    };
    return this.holds(() => this.page.evaluate(isOpen, section), seconds);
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
    return this.reaches(undefined, 40);
  }

  /** Moves a finger over the screen. */
  async drag([fromX, fromY]: Point, [toX, toY]: Point): Promise<void> {
    const devTools = await this.page.context().newCDPSession(this.page);
    const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', share?: number) =>
      devTools.send('Input.dispatchTouchEvent', {
        type,
        touchPoints:
          share === undefined ? [] : [{ x: fromX + share * (toX - fromX), y: fromY + share * (toY - fromY) }],
      });
    await touch('touchStart', 0);
    for (const share of [0.25, 0.5, 0.75, 1]) {
      await touch('touchMove', share);
      await this.page.clock.runFor(16);
    }
    await touch('touchEnd');
    await this.page.clock.runFor(16);
  }

  close(): Promise<void> {
    return this.page.context().close();
  }
}

import { time } from '@talvino/time';
import { type ContextCall, type ContextFunctions, listenForCalls } from './contextCalls';

/** The greeting of a page that stands can arrive after the event that it has loaded, in milliseconds. */
const GREETING_GRACE = 1000;
/** A page that has not come by then is given up, in milliseconds. */
const PATIENCE = 15_000;

/** A second page of the app's own, loaded out of sight. The two pages call each other's functions by name. */
export class HiddenContext {
  private frame?: HTMLIFrameElement;
  private stopListening?: () => void;
  private ready = false;
  /** Calls made before the page stood. */
  private waiting: ContextCall[] = [];

  get isLoaded(): boolean {
    return this.ready;
  }

  /** Loads the page, also in place of an earlier one. It counts as loaded when it says that it stands. */
  load(page: string, functions: ContextFunctions, done: (error?: Error) => void): void {
    this.unload();
    const frame = document.createElement('iframe');
    frame.hidden = true;
    // The page stands for itself: it must not look as if a link had led there.
    frame.referrerPolicy = 'no-referrer';
    frame.src = page;
    this.frame = frame;

    let isSettled = false;
    const settle = (error?: Error) => {
      if (this.frame !== frame || isSettled) return;
      isSettled = true;
      this.ready = !error;
      if (this.ready) for (const message of this.waiting.splice(0)) this.post(message);
      done(error);
    };
    time.setTimeout(() => settle(new Error(`${page} did not answer.`)), PATIENCE);
    frame.addEventListener('load', () => {
      // A page that failed to load also fires this event, but never greets.
      time.setTimeout(() => settle(new Error(`${page} did not start.`)), GREETING_GRACE);
    });
    document.body.append(frame);
    this.stopListening = listenForCalls(frame.contentWindow!, { ...functions, hello: () => settle() });
  }

  /** Calls a function of the hidden page, as soon as that stands. */
  call(name: string, ...args: unknown[]): void {
    const message: ContextCall = { call: name, args };
    if (this.ready) this.post(message);
    else this.waiting.push(message);
  }

  private post(message: ContextCall): void {
    this.frame?.contentWindow?.postMessage(message, location.origin);
  }

  private unload(): void {
    this.stopListening?.();
    this.frame?.remove();
    this.frame = undefined;
    this.ready = false;
  }
}

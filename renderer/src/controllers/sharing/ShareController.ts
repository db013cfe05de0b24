import type { ViewsAndUI } from '../ViewsAndUI';

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    share: ShareController;
  }
}

type Done = (error?: string) => void;
/** Shares something, and calls back with what went wrong, if anything did. */
export type ShareAction = (callback: Done) => void;

/** Addresses of the networks' own pages for a new post. */
interface SharePages {
  facebookShareGif(): string;
  /** By network; "url" is the GIF itself. */
  gifShare(page: string, gif: string): Record<string, string>;
}

const notImplemented: ShareAction = (callback) => callback('This share is not implemented.');
const STREET_VIEW_TARGETS = ['facebook', 'twitter', 'tumblr', 'pinterest', 'email'];

/** Ways of sharing by key, such as "gifMaker.twitter": screens attempt them, the phone's part registers them. */
export class ShareController {
  /** Share pages for a browser's window; the model brings it. */
  desktopShare?: SharePages;
  private readonly actions = new Map(
    STREET_VIEW_TARGETS.map((target) => [`streetview.${target}`, notImplemented]),
  );

  constructor(_controller: ViewsAndUI) {}

  readonly attempt = (key: string, callback: Done = () => {}): void => {
    const action = this.actions.get(key);
    if (action) action(callback);
    else callback(`That share ${key} has no action.`);
  };

  register(key: string, action: ShareAction): void {
    if (typeof action !== 'function') {
      throw new Error(`The action for ${key} must be a function taking an error-first callback.`);
    }
    this.actions.set(key, action);
  }
}

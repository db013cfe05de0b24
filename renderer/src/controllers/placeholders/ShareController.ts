import type { ViewsAndUI } from '../ViewsAndUI';

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    share: ShareController;
  }
}

export type ShareAction = (callback?: (error?: Error) => void) => void;

/** Ways of sharing by key, such as "gifMaker.twitter". */
export class ShareController {
  private readonly actions = new Map<string, ShareAction>();

  constructor(_controller: ViewsAndUI) {}

  /** Calls back with what went wrong, if anything did. */
  attempt(key: string, callback: (error?: string) => void): void {
    const action = this.actions.get(key);
    if (action) action((error) => callback(error?.message));
    else callback(`That share ${key} has no action.`);
  }

  register(key: string, action: ShareAction): void {
    this.actions.set(key, action);
  }
}

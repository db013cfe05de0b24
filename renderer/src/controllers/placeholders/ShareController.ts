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

  register(key: string, action: ShareAction): void {
    this.actions.set(key, action);
  }
}

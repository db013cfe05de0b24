/*
 * Types the controller's badge member; unlocking a badge has no effect here.
 */
import type { ViewsAndUI } from '../ViewsAndUI';

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    badgesController: BadgesController;
  }
}

export class BadgesController {
  constructor(_controller: ViewsAndUI) {}

  unlockBadge(_name: string): void {}
}

/*
 * Leads to the `gameTutorial` section through the controller's navigation, and does nothing more
 * after that.
 */
import type { ViewsAndUI } from '../ViewsAndUI';

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    howToPlayController: HowToPlayController;
  }
}

export class HowToPlayController {
  constructor(private readonly controller: ViewsAndUI) {}

  run(): void {
    this.controller.navigation.go('gameTutorial', () => {});
  }
}

import type { ViewsAndUI } from '../ViewsAndUI';

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    gameCustomDataController: GameCustomDataController;
  }
}

/** Keeps count of what the player has achieved in races. */
export class GameCustomDataController {
  constructor(_controller: ViewsAndUI) {}
}

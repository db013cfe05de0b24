import type { ViewsAndUI } from '../ViewsAndUI';

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    rezezi: RezeziController;
  }
}

/** Merchandise printed with the car. */
export class RezeziController {
  constructor(_controller: ViewsAndUI) {}

  /** Centres the caption on the print. */
  setupText(): void {}
}

import type { ViewsAndUI } from '../ViewsAndUI';

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    newCarSelectModel: NewCarSelectModel;
  }
}

/** Holds the controller for the screen that chooses a new car's edition. */
export class NewCarSelectModel {
  constructor(readonly controller: ViewsAndUI) {}
}

/*
 * Types the controller's clipboard member, whose class has no behaviour.
 */
import type { ViewsAndUI } from '../ViewsAndUI';

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    clipboard: ClipboardController;
  }
}

export class ClipboardController {
  constructor(_controller: ViewsAndUI) {}
}

/*
 * Puts a text on the host's clipboard and, once the host calls back, tells the user whether that
 * worked; the reason for a failure goes to the console only.
 */
import { host } from '@talvino/host/host';
import type { ViewsAndUI } from '../ViewsAndUI';

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    clipboard: ClipboardController;
  }
}

/** Copies links for other apps. */
export class ClipboardController {
  constructor(private readonly controller: ViewsAndUI) {}

  store(text: string): void {
    host.writeClipboard(text, (error) => {
      if (error) console.error('The clipboard did not take the text:', error.message);
      this.controller.alert(error ? 'The link could not be copied.' : 'Link copied to clipboard!');
    });
  }
}

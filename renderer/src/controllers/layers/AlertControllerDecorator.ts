import type { ViewsAndUI } from '../ViewsAndUI';

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    /** Tells the user something; selecting the banner calls back. */
    alert(message: string | Error, onSelect?: () => void): void;
  }
}

/** How the browser, and whatever asks a server, word that there was no good answer. */
const NETWORK_ERROR =
  /XMLHttpRequest Error|status code:? \d|: [45]\d\d\.$|no answer (for|within)|error loading \S*\/|Failed to fetch|Load failed|NetworkError/;

export function AlertControllerDecorator(controller: ViewsAndUI): void {
  controller.alert = (message, onSelect) => {
    const text = typeof message === 'string' ? message : message.message;
    const shown = NETWORK_ERROR.test(text)
      ? "Oops, looks like we weren't talk to our server, please try again."
      : text;
    if (!controller.mobile) window.scrollTo(0, 0);
    console.warn(shown);
    controller.messageOverlay.alert({ message: shown }, onSelect);
  };
}

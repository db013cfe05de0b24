import type { ViewsAndUI } from '../ViewsAndUI';

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    /** Tells the user something; selecting the banner calls back. */
    alert(message: string | Error, onSelect?: () => void): void;
  }
}

const NETWORK_ERROR = 'XMLHttpRequest Error';

export function AlertControllerDecorator(controller: ViewsAndUI): void {
  controller.alert = (message, onSelect) => {
    const text = typeof message === 'string' ? message : message.message;
    const shown = text.includes(NETWORK_ERROR)
      ? "Oops, looks like we weren't talk to our server, please try again."
      : text;
    if (!controller.mobile) window.scrollTo(0, 0);
    console.warn(shown);
    controller.messageOverlay.alert({ message: shown }, onSelect);
  };
}

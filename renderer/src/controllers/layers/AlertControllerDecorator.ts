import type { ViewsAndUI } from '../ViewsAndUI';

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    /** Tells the user something; selecting the banner calls back. */
    alert(message: string | Error, onSelect?: () => void): void;
  }
}

/** What browsers, servers and the map's services report, and what the user is told instead. */
const PLAIN_WORDS: [report: RegExp, words: string][] = [
  [
    /XMLHttpRequest Error|status code:? \d|no answer (for|within)|Failed to fetch|Load failed|NetworkError/,
    "Oops, looks like we weren't talk to our server, please try again.",
  ],
  [
    /could not (find panorama|get street view|geocode)|error geocoding|no results for/,
    'No street view could be found there. Please try again.',
  ],
  [/could not get current position|getCurrentPosition timed out/, "Couldn't get current location!"],
];

export function AlertControllerDecorator(controller: ViewsAndUI): void {
  controller.alert = (message, onSelect) => {
    const text = typeof message === 'string' ? message : message.message;
    const shown = PLAIN_WORDS.find(([report]) => report.test(text))?.[1] ?? text;
    if (!controller.mobile) window.scrollTo(0, 0);
    console.warn(shown);
    controller.messageOverlay.alert({ message: shown }, onSelect);
  };
}

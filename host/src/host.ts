import { hookBackButton } from './backButton';
import { writeClipboard } from './clipboard';
import { device } from './device';
import { askText, confirm, message } from './dialogs';
import { HiddenContext } from './HiddenContext';
import { listenForLinks } from './links';
import { permissions } from './permissions';
import { savePicture } from './pictureFiles';
import { share } from './shareSheet';
import { type SocialPlugin, socialPlugin } from './socialPlugin';
import { storage } from './storage';

/** Two taps on a link mean one page: for so long, in ms, the same one is not opened again. */
const REOPEN_TIME = 1000;
let lastOpened = { address: '', time: 0 };

/**
 * What the phone offers the app, here made of web interfaces. The app asks for these abilities nowhere else,
 * so another host takes this one's place by filling the same record.
 */
export const host = {
  device,
  storage,
  permissions,
  /** The second, hidden page that runs beside the app. */
  hiddenContext: new HiddenContext(),

  /** Whether the app runs in the phone's own container rather than in a plain page. */
  isInsideHost: () => true,
  isOnline: () => navigator.onLine,
  /** Only some phones have one, and the user may keep it: then it is null. */
  getAdvertisingIdentifier: undefined as (() => string | null) | undefined,

  /** The social network's own, where it is built into the phone's container. */
  facebookConnectPlugin: socialPlugin as SocialPlugin | undefined,

  message,
  confirm,
  askText,
  share,
  writeClipboard,
  savePicture,
  listenForLinks,
  hookBackButton,

  /** Links from outside the app open outside it, and only web addresses do. */
  openOutside(address: string): boolean {
    const url = URL.canParse(address, location.href) ? new URL(address, location.href) : undefined;
    if (url?.protocol !== 'http:' && url?.protocol !== 'https:') return false;
    const time = performance.now();
    const isRepeated = url.href === lastOpened.address && time - lastOpened.time < REOPEN_TIME;
    lastOpened = { address: url.href, time };
    if (!isRepeated) window.open(url, '_blank', 'noopener');
    return true;
  },

  /** Calls a number when the user agrees. A phone also asks by which app, unless `skipsChooser` is set. */
  dial(succeed: () => void, fail: (error: Error) => void, number: string, _skipsChooser: boolean): void {
    confirm(`Call ${number}?`, (yes) => {
      if (yes) {
        location.href = `tel:${number}`;
        succeed();
      } else {
        fail(new Error('The user does not want to call.'));
      }
    });
  },

  /** Calls back once the page stands and the host's abilities can be used. */
  whenReady(callback: () => void): void {
    if (document.readyState === 'complete') callback();
    else window.addEventListener('load', callback, { once: true });
  },

  /** Calls back as soon as the user looks at the app; at once if they do. */
  whenVisible(callback: () => void): void {
    if (document.visibilityState === 'visible') {
      callback();
      return;
    }
    const check = () => {
      if (document.visibilityState !== 'visible') return;
      document.removeEventListener('visibilitychange', check);
      callback();
    };
    document.addEventListener('visibilitychange', check);
  },

  /** Calls back each time the user leaves the app; answers how to stop that. */
  listenForHiding(callback: () => void): () => void {
    const check = () => {
      if (document.visibilityState === 'hidden') callback();
    };
    document.addEventListener('visibilitychange', check);
    return () => document.removeEventListener('visibilitychange', check);
  },

  exitApp(): void {
    window.close();
  },

  geolocation: {
    getCurrentPosition(
      success: (position: { coords: Coordinates }) => void,
      failure: (error: Error) => void,
    ): void {
      const fail = (error: { message: string }) => failure(new Error(error.message));
      if ('geolocation' in navigator) navigator.geolocation.getCurrentPosition(success, fail);
      else fail({ message: 'This device knows no position.' });
    },
  },
};

export interface Coordinates {
  latitude: number;
  longitude: number;
  /** In metres. */
  accuracy?: number;
}

import { cocoonCheck } from '@talvino/customizer/util/cocoon-check';
import { host } from '@talvino/host/host';
import { askAgainLater } from '@talvino/renderer/util/askAgainLater';
import { analytics } from './analytics';
import { answerMaps } from './maps/street-view';

const PAGE = 'indexBackgroundThread.html';
const RETRIES = 2;

/**
 * Loads the page that reaches the analytics and the maps; what was reported before is sent then. After a failure
 * `done` is called once more when the page has come after all.
 */
export function startHiddenContext(done: (error?: string) => void): void {
  const finish = (isLoaded: boolean, error?: string) => {
    analytics.enabled = isLoaded;
    if (!error) analytics.start();
    done(error);
  };
  if (!cocoonCheck()) {
    finish(false);
    return;
  }
  const load = (retries: number, fail?: () => void) =>
    host.hiddenContext.load(PAGE, { answerMaps, warn: console.warn }, (error) => {
      if (!error) finish(true);
      else if (retries) load(retries - 1, fail);
      else {
        fail?.();
        askAgainLater(() => load(0));
      }
    });
  load(RETRIES, () => finish(false, 'Could not start Analytics'));
}

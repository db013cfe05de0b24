import { cocoonCheck } from '@talvino/customizer/util/cocoon-check';
import { host } from '@talvino/host/host';
import { analytics } from './analytics';
import { answerMaps } from './maps/street-view';

const PAGE = 'indexBackgroundThread.html';
const RETRIES = 2;

/** Loads the page that reaches the analytics and the maps; what was reported before is sent then. */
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
  const load = (retries: number) =>
    host.hiddenContext.load(PAGE, { answerMaps, warn: console.warn }, (error) => {
      if (!error) finish(true);
      else if (retries) load(retries - 1);
      else finish(false, 'Could not start Analytics');
    });
  load(RETRIES);
}

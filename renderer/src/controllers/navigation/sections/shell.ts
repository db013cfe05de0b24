/*
 * Builds the sections for empty screens, the splash, the disclaimer and a few single views.
 * `empty` and `disclaimer` are functions that decide when called which section comes, and pass the
 * caller's `done` on to it.
 */
import { storage } from '@talvino/host/storage';
import type { ViewsAndUI } from '../../ViewsAndUI';
import type { SectionTable } from './index';

const VISITED_DISCLAIMER = 'visitedDisclaimer';

export function shellSections(controller: ViewsAndUI): SectionTable {
  const { splash } = controller.paths;
  const go = (name: string, done?: () => void) => controller.navigation.go(name, done);

  /** Keeps the picture of where the user comes from. */
  const emptyUi: SectionTable[string] = { skipHistory: true };

  return {
    empty(done) {
      const { navs, getHistory } = controller.navigation;
      const pictureOf = (name = '') => {
        const entry = navs.get(name);
        return typeof entry === 'object' ? entry.splash : null;
      };
      const history = getHistory.call(controller.navigation);
      // The table holds this same `emptyUi` object, so the picture has to be in it before `go`. If
      // the last entry is a function, unknown or without a picture, the one before it is asked.
      Object.assign(emptyUi, { splash: pictureOf(history.at(-1)) ?? pictureOf(history.at(-2)) });
      go('emptyUi', done);
    },
    emptyUi,
    emptyInteractive: {},
    screenshot: {},

    splash: { gui2d: 'splash', splash },
    splashDebugGameMessage: { gui2d: 'splash', rightPageOverlay: 'gameSplashMessage', splash },
    disclaimer: (done = () => {}) =>
      go(storage.getItem(VISITED_DISCLAIMER) ? 'splash' : 'disclaimerFirstVisit', done),
    disclaimerFirstVisit: {
      rightPageOverlay: 'disclaimer',
      splash,
      // "Back" from the next section must not ask again.
      skipHistory: true,
      onExit: () => storage.setItem(VISITED_DISCLAIMER, 'true'),
    },

    testButtons: { gui2d: 'testRoundButtons' },
    partCompatibility: { gui2d: 'partCompatibility' },
  };
}

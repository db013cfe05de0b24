/*
 * Puts a loading step before the race's lists: the grid's own methods are kept, and their
 * replacements show the wait screen, fetch the players or challenges, store them in the data
 * provider and only then call the kept method. A failure takes one common way out, back to the
 * section before. The cells for login options and notifications get their actions here too.
 */
import { installCellProviders } from '@talvino/customizer/cell-providers';
import type { RawNotification } from '@talvino/customizer/model/Notification';
import type { GamedoniaUser } from '@talvino/renderer/controllers/data-provider/game';
import type { TalvinoCustomizerRenderer } from '@talvino/renderer/Renderer';
import { overrideOnlyIfExists } from '@talvino/renderer/util/overrideOnlyIfExists';
import { smoothly } from '@talvino/renderer/util/smoothly';
import { facebook } from './util/facebook';

const PLAYERS = 200;
/**
 * Kept for the whole module, so a second call does nothing, even with another renderer. Without it
 * the grid's methods would be wrapped twice and each list fetched twice.
 */
let isInstalled = false;

/** Fills the race's lists from its backend and from the social network. */
export function installMobileCellProviders(renderer: TalvinoCustomizerRenderer): void {
  if (!renderer) throw new Error('You must provide a reference to the Renderer');
  if (isInstalled) return;
  isInstalled = true;
  // Comes before the grid's methods are bound below, so that one replaced in here would be the one
  // that gets wrapped.
  installCellProviders(renderer);
  const { controller } = renderer;
  const { grid, dataProvider, race, userData, pleaseWait, navigation } = controller;

  overrideOnlyIfExists(grid, {
    onSelectCellLoginOptions({ name }) {
      if (name === 'email') navigation.go('loginEmail', smoothly);
      else if (name === 'facebook') facebook.login((error) => error && controller.alert(error));
    },
    onSelectCellNotifications({ data }) {
      (data as RawNotification | undefined)?.onSelect?.();
    },
  });

  /** Leads back from a list that cannot be had. Its section is answered first, else it could not be left. */
  const failed = (done?: () => void) => () => {
    controller.alert('Something went wrong...');
    pleaseWait.hide(smoothly);
    done?.();
    navigation.go('back', smoothly);
  };

  const { GLOBAL } = race.leaderboardsTypes;
  for (const name of ['showGameLeaderboards', 'showGameLeaderboardsFacebook'] as const) {
    // Bound before it is replaced; looked up later, the name would lead to the replacement and
    // call it without end.
    const show = grid[name].bind(grid);
    grid[name] = (done) => {
      const onError = failed(done);
      // Read each time the list opens, so that the request follows the user's latest search and
      // order.
      const { gameLeaderBoardSearch, gameLeaderBoardSortOrder } = userData.data;
      const request = {
        limit: PLAYERS,
        sort: 'points',
        excludeMe: false,
        searchTerm: gameLeaderBoardSearch,
        sortOrder: gameLeaderBoardSortOrder,
        onError,
      };
      pleaseWait.show(() => {
        const callback = (players: GamedoniaUser[]) => {
          // The players have to be in the data provider before the list is drawn from it.
          dataProvider.setDataGameLeaderboardFriends(players);
          show(done);
          pleaseWait.hide(smoothly);
        };
        const { gamedoniaCtl, facebookCtl } = controller;
        // The leaderboard is read here and set back to GLOBAL only afterwards; the other way round
        // the friends would never be requested.
        if (!gamedoniaCtl || !facebookCtl) onError();
        else if (race.currentLeaderboard === GLOBAL) gamedoniaCtl.getRanking({ ...request, callback });
        else facebookCtl.requestFriends({ ...request, callback });
        // The friends have to be asked for again each time.
        race.currentLeaderboard = GLOBAL;
      });
    };
  }

  const showWinsLosses = grid.showGameWinsLosses.bind(grid);
  grid.showGameWinsLosses = (done) => {
    const onError = failed(done);
    pleaseWait.show(() => {
      // Looked at only once the wait screen is up, because onError hides it again.
      if (!controller.gamedoniaCtl) {
        onError();
        return;
      }
      controller.gamedoniaCtl.getMyChallengesHistory({
        onSuccess(challenges) {
          dataProvider.setDataGameWinsLossesFriends(challenges);
          showWinsLosses(done);
          pleaseWait.hide(smoothly);
        },
        onError,
      });
    });
  };
}

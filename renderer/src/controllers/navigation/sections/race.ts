/*
 * Builds the sections of the drag race: its splash, the car's menu, the track, and the results and
 * challenges after it. Some entries are descriptors with hooks for entering and leaving, others
 * are functions that choose where to go; both hand over to one another by name through
 * `controller.navigation`. Steps that wait for a picture, a car or the track look where the user
 * is before they go on.
 */
import { host } from '@talvino/host/host';
import { smoothly } from '../../../util/smoothly';
import type { ViewsAndUI } from '../../ViewsAndUI';
import { ifStillHere } from '../ifStillHere';
import type { Done, ListName, MenuName, NavDescriptor, PageName } from '../NavDescriptor';
import type { SectionTable } from './index';

const MAX_FIRST_BET = 6000;
/** Where users are until the race's menu comes: `race` goes on to the second one meanwhile. */
const WAY_TO_MENU: (string | undefined)[] = ['animateToGameCarSummary', 'resetCar'];

/** The drag race, from its own splash to the results. */
export function raceSections(controller: ViewsAndUI): SectionTable {
  const { assets, gameSplash, preloaderBackground } = controller.paths;
  const background = (name: string) => `${assets}game/backgrounds/${name}.png`;
  const results = background('results');
  const go = (name: string, done?: Done) => controller.navigation.go(name, done);

  // A car with an empty id gets the general picture even when it has images of its own; so does a
  // car without a large one, or no car at all.
  const carPicture = () => {
    const car = controller.Renderer.currentCar;
    return (car?.id !== '' && car?.images?.large) || `${assets}mobile/car-select-duxel.jpg`;
  };

  const message = (page: PageName, picture: string, subtitle?: string): Partial<NavDescriptor> => ({
    rightPageOverlay: page,
    splash: background(picture),
    oneWay: true,
    // Without a subtitle, the one set earlier stays. A race against an opponent is not reported
    // here.
    onEnter() {
      if (subtitle !== undefined) controller.userData.changeGameSplashMessagePostRaceSubtitle(subtitle);
      if (!controller.game.hasOpponent()) controller.analytics.report('challenge:finish race');
    },
  });

  /** The race's own menu; its pages stand before a picture of the car. */
  const menu = (
    sideBar: MenuName,
    grid: ListName,
    more: Partial<NavDescriptor> = {},
  ): Partial<NavDescriptor> => ({
    sideBar,
    grid,
    backButton: 'back',
    ...more,
  });
  const leaderboard = (grid: ListName) =>
    menu('gameLeaderboards', grid, {
      closeButton: 'close',
      needs: 'internet',
      onExit: () => controller.sideBar.getGameLeaderboards().searchField.resetSearchSignal.dispatch(),
    });

  let isPhoneAppExplained = false;

  /** Nothing begins when the user has opened something else while the track was loading, such as a challenge. */
  const enterTrack = (next: string) => {
    // The tutorial comes first in both uses; `next` is then `gameplay` for a race and `gameSplash`
    // for the tutorial alone.
    const begin = () => go('gameplayTutorial', () => go(next, smoothly));
    controller.Renderer.startGame(ifStillHere(controller, begin));
  };

  return {
    // A car counts as saved when it has an id and no changes, so the question whether it may be
    // lost also comes when there is no car. A refusal leads back to the customizer. A car without
    // an id is built anew from its model, and `resetCar` follows from the callback of the first
    // move.
    race() {
      const car = controller.Renderer.currentCar;
      const isSaved = car?.id && !car.hasCarChanged();
      if (!isSaved && !controller.mayLoseCar('Race')) {
        go('customizer', smoothly);
        return;
      }
      if (car?.id) {
        go('animateToGameCarSummary', smoothly);
        return;
      }
      car?.newCar(car.model);
      go('animateToGameCarSummary', () => go('resetCar', smoothly));
    },
    // Works in pairs of calls: the first shows two alerts and sets the flag, the second opens the
    // page of the phone app and clears it, so a third explains again. Both end in the customizer.
    raceDesktop() {
      if (isPhoneAppExplained) {
        host.openOutside(controller.paths.mobilePage);
        go('customizer');
        isPhoneAppExplained = false;
        return;
      }
      controller.alert('Race with your friends using the Talvino Customizer Mobile App.');
      controller.alert("Click 'Race' again for more info.");
      isPhoneAppExplained = true;
      go('customizer');
    },

    gameSplash: {
      // A list may leave so late that the curtain has brought the next picture already.
      splash: () => (controller.splash.hasImage(gameSplash) ? gameSplash : preloaderBackground),
      onEnter() {
        // Three steps are handed over: prepare the picture, put it up, and lead on to
        // `gameSplashUI`, which has the same picture as its splash.
        const { splash } = controller;
        controller.showPreloader(
          (setProgress) => splash.prepareImage(gameSplash, () => setProgress(1)),
          () => {
            splash.useImage(gameSplash);
            controller.renderRegionRightFramedSquare.bump();
          },
          // The menu beside the curtain may have led on to the race, and the banner to a challenge.
          ifStillHere(controller, () => go('gameSplashUI', smoothly)),
        );
      },
    },
    gameSplashUI: { gui2d: 'gameSplash', splash: gameSplash, skipHistory: true },
    gameDashboard: {
      sideBar: 'gameDashboard',
      grid: 'gameDashboard',
      closeButton: 'close',
      splash: gameSplash,
      onEnter() {
        controller.onSuccessAfterLoginNav = 'gameCarSummary';
      },
    },
    game: { splash: preloaderBackground, oneWay: true, onEnter: () => enterTrack('gameplay') },
    gameTutorial: () => enterTrack('gameSplash'),
    gameplayTutorial: { tutorials: 'game', gameUi: true, skipHistory: true },
    gameplay: {
      skipHistory: true,
      onEnter() {
        // The pause controller is active just between entering and leaving. It and the model may
        // be absent, and their steps are then skipped.
        if (controller.pauseController) controller.pauseController.active = true;
        controller.game.gameplayModel?.startRace();
        controller.analytics.report(
          controller.game.hasOpponent() ? 'challenge:post challenge:start' : 'challenge:start race',
        );
      },
      onExit() {
        if (controller.pauseController) controller.pauseController.active = false;
        controller.game.gameplayModel?.stop();
        // A phone's back button also leaves when the instructions are still to come.
        controller.tutorials.attempt(null, smoothly);
      },
    },

    animateToGameCarSummary: {
      oneWay: true,
      leadsTo: 'gameCarSummary',
      onEnter() {
        const { Renderer, dataProvider, gui2d, navigation } = controller;
        const [firstCar] = dataProvider.getCarsInGarage() ?? [];
        const show = () => {
          // News may have led elsewhere while the car was loading.
          if (WAY_TO_MENU.includes(navigation.getCurrentSectionName())) go('gameCarSummary', smoothly);
        };
        // A car is loaded only if the current one has no id and the garage offers one: with no
        // current car and a garage that begins with car 7, car 7 comes. Otherwise `gui2d` is
        // hidden instead. Both branches end in `show`.
        if (!Renderer.currentCar?.id && firstCar) Renderer.changeCar(firstCar, true, show);
        else gui2d.hide(show);
      },
    },
    gameCarSummary: {
      sideBar: 'gameCarSummary',
      gui2d: 'blank',
      backButton: 'gameSplash',
      closeButton: 'gameSplash',
      splash: carPicture,
      // The label is set at each entry, since a challenge may have been accepted or completed in
      // between: accepted and not complete gives 'START VS RACE', a completed one 'START RACE'
      // again.
      onEnter() {
        const { challengeAccepted, challengeComplete } = controller.race;
        controller.car.changeQuality('low');
        controller.sideBar
          .getGameCarSummary()
          .changeStartButtonLabel(challengeAccepted && !challengeComplete ? 'START VS RACE' : 'START RACE');
      },
    },
    gameBadges: menu('gameBadges', 'gameBadges', { needs: 'loggedIn', splash: carPicture }),
    gameWinsLosses: menu('gameWinsLosses', 'gameWinsLosses', { needs: 'loggedIn', splash: carPicture }),
    gameLeaderboards: leaderboard('gameLeaderboards'),
    gameLeaderboardsFacebook: leaderboard('gameLeaderboardsFacebook'),
    gameWinsLossesItem: {
      sideBar: 'gameWinsLosses',
      rightPageOverlay: 'raceAnalysisComparativeWinsLosses',
      backButton: 'back',
      splash: results,
    },
    gameHowToPlay: { oneWay: true, onEnter: () => controller.howToPlayController.run() },
    gamePauseMenu: { rightPageOverlay: 'gamePauseMenu' },
    ...Object.fromEntries(
      ['gameVSChallenge', 'vsChallenge'].map((name) => [
        name,
        {
          sideBar: 'notifications',
          rightPageOverlay: 'notificationVSChallenge',
          oneWay: true,
          backButton: 'back',
          closeButton: 'close',
        },
      ]),
    ),
    gameGarage: { sideBar: 'gameGarage', grid: 'gameGarage', closeButton: 'back', needs: 'hasCarsInGarage' },
    gameCarUpgrades: menu('gameCarUpgrades', 'gamePartCategories', { needs: 'loadedCar' }),
    gamePartSummary: menu('gameCarUpgrades', 'gamePart'),

    gameSplashMessagePostRaceYouWin: message('gameSplashMessageYouWin', 'challengeWin'),
    gameSplashMessagePostRaceYouLose: message('gameSplashMessageYouLose', 'challengeLoose'),
    gameSplashMessagePostRaceNiceTry: message(
      'GameSplashMessageNiceTry',
      'singleWin',
      "PRACTICE MAKES PERFECT DON'T GIVE UP!",
    ),
    gameSplashMessagePostRaceGreatJob: message('gameSplashMessageGreatJob', 'challengeWin'),
    gameSplashMessagePostRaceYouTie: message('gameSplashMessageYouTie', 'challengeWin'),
    gameSplashMessagePostRaceChallengeSent: {
      oneWay: true,
      rightPageOverlay: 'gameSplashMessageChallengeSent',
      splash: background('challengeWin'),
      // Replaces the subtitle that an earlier message may have left. Unlike the report in
      // `message`, this one does not depend on an opponent.
      onEnter() {
        controller.userData.changeGameSplashMessagePostRaceSubtitle('');
        controller.analytics.report('challenge:post challenge:complete');
      },
    },
    gameResultSinglePlayer: {
      oneWay: true,
      splash: results,
      // Only a fork: the name is put together here, so renaming either of the two sections that
      // follow must reach this string too.
      onEnter: () =>
        go(`gameResultSinglePlayerSigned${controller.userData.data.userLoggedIn ? 'In' : 'Out'}`, smoothly),
    },
    gameResultSinglePlayerSignedIn: { rightPageOverlay: 'raceAnalysisSignedIn', splash: results },
    gameResultSinglePlayerSignedOut: { rightPageOverlay: 'raceAnalysis', splash: results },
    gameResultVSChallenge: { rightPageOverlay: 'raceAnalysisComparative', splash: results },
    gamePostChallenge: {
      rightPageOverlay: 'challenge',
      splash: results,
      // The first bet stays within what the user has: 2500 credits give 2500, while 9000 give the
      // limit of 6000.
      onEnter: () =>
        controller.userData.changeYourBet(Math.min(MAX_FIRST_BET, controller.userData.data.userCredits)),
    },
    gamePostChallengeEmail: { rightPageOverlay: 'challengeByEmail', splash: results },
  };
}

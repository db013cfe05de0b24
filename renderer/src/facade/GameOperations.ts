import { ifStillHere } from '../controllers/navigation/ifStillHere';
import type { TalvinoCustomizerRenderer } from '../Renderer';
import { smoothly } from '../util/smoothly';
import type { Done } from './transition';

declare module '../Renderer' {
  interface TalvinoCustomizerRenderer {
    /** Takes the car to the race track. */
    startGame(ready: Done): void;
    /** Films the car behind the curtain. */
    captureGifData(data: (gif?: string) => void, done: Done): void;
  }
}

const TRACK = 'gameRaceTrack';

export function GameOperations(renderer: TalvinoCustomizerRenderer): void {
  renderer.startGame = (ready) => {
    const controller = renderer.requireController();
    controller.hideHotSpots(true);
    controller.changeInteractivity(false);
    controller.gui2d.showBlank();
    const car = renderer.currentCar;
    // A first race loads the car anew, in low quality, and then its own model.
    const isFirst = !controller.game.gameplayModel;
    const isMissing = [
      !renderer.isLoadedEnvironment(TRACK),
      isFirst || !car?.parts?.current || !renderer.isLoadedCar(car),
      isFirst,
    ];
    // One curtain for all of them: without these it would open between one load and the next.
    const blocks = isMissing.filter(Boolean).map(() => controller.reserveLoadBlock());
    const openCurtain = () => {
      for (const block of blocks) controller.releaseLoadBlock(block);
    };
    /** The user may have gone back already. */
    const leadBack = ifStillHere(controller, () => controller.navigation.go('back', smoothly));
    /** Without its track, or the car, there is no race. */
    const giveUp = () => {
      openCurtain();
      controller.whenPreloaderHidden(leadBack);
    };
    renderer.changeEnvironment(
      TRACK,
      true,
      (error) => {
        if (!error) controller.environment.setCleanup(controller.game.cleanup);
      },
      () => {
        if (!renderer.isLoadedEnvironment(TRACK)) {
          giveUp();
          return;
        }
        controller.game.init(() => {
          openCurtain();
          ready();
        }, giveUp);
      },
      true,
    );
  };

  renderer.captureGifData = (data, done) => {
    const controller = renderer.requireController();
    controller.moviePreviewPlayer.stop();
    controller.showPreloader(
      (setProgress) => controller.captureGifData(undefined, setProgress, data),
      () => {
        controller.changeFocusAndView('default', 'grid');
        controller.changeFocusAndView('default', 'orbit');
      },
      () => {
        controller.moviePreviewPlayer.start();
        done();
      },
    );
  };
}

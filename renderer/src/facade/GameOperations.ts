import type { TalvinoCustomizerRenderer } from '../Renderer';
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
    const { controller } = renderer;
    controller.hideHotSpots(true);
    controller.changeInteractivity(false);
    controller.gui2d.showBlank();
    renderer.changeEnvironment(
      TRACK,
      true,
      () => controller.environment.setCleanup(controller.game.cleanup),
      () => controller.game.init(ready),
      true,
    );
  };

  renderer.captureGifData = (data, done) => {
    const { controller } = renderer;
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

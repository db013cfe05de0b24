import { MultiCallback } from '../../util/MultiCallback';
import { smoothly } from '../../util/smoothly';
import type { ViewsAndUI } from '../ViewsAndUI';

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    howToPlayController: HowToPlayController;
  }
}

const TUTORIAL = 'game';

/** Explains the race's controls, however often the player wants it. */
export class HowToPlayController {
  constructor(private readonly controller: ViewsAndUI) {}

  /** From the menus: on the race track, before any race. */
  run(): void {
    const { car, tutorials, navigation } = this.controller;
    car.changeQuality('low', () => {
      tutorials.setRevisit(TUTORIAL);
      navigation.go('gameTutorial', smoothly);
    });
  }

  /** From the menu of a paused race, which stays paused. */
  showInGameTutorial(): void {
    const { game, guiPauseMenu, tutorials } = this.controller;
    const gui = game.gameplayModel?.carRaceController.gui;
    if (!gui) return;
    const mode = gui.getMode();
    tutorials.setRevisit(TUTORIAL);
    const whenClear = new MultiCallback(() =>
      tutorials.attempt(TUTORIAL, () => {
        // A phone's back button leaves the race in the middle of its instructions.
        if (!this.controller.pauseController?.active) return;
        gui.changeMode(mode, () => guiPauseMenu.showPauseMenu(smoothly));
      }),
    );
    whenClear.reserveMany(2);
    // At once: a menu that still stands could resume the race below its instructions.
    guiPauseMenu.hide(whenClear.another());
    gui.changeMode('nothing', whenClear.another());
  }
}

import { withPatience } from '@talvino/time';
import type { CarRecord } from '../../car-types';
import { GameplayModel } from '../../game/GameplayModel';
import { smoothly } from '../../util/smoothly';
import { showShadow } from '../car/shadow';
import { ifStillHere } from '../navigation/ifStillHere';
import type { ViewsAndUI } from '../ViewsAndUI';

type Done = () => void;

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    game: Game;
    /** Ends a race's pause, or begins one. */
    unpauseGame: Done;
  }
}

/** Metres. The road lies above the ground of other places. */
const ROAD_HEIGHT = 0.1;

/** Frames every stay on the race track: gets the car ready for it, and leaves everything as it was. */
export class Game {
  gameplayModel: GameplayModel | null = null;

  constructor(private readonly controller: ViewsAndUI) {}

  hasOpponent(): boolean {
    return this.gameplayModel?.hasOpponent() ?? false;
  }

  /** The race track is loaded. `failed` is called instead when the car that races cannot be had. */
  readonly init = (ready: Done, failed: Done): void => {
    if (this.gameplayModel) {
      this.gameplayModel.reset();
      this.reloadShadow();
      ready();
      return;
    }
    const { controller } = this;
    controller.setOrbitCameraState(false);
    controller.changeRail('game');
    const arrive = withPatience('the race car', (error) => {
      if (error) {
        failed();
        return;
      }
      const current = controller.Renderer.currentCar;
      const car = current?.model && current.id ? current : controller.dataProvider.getDefaultCar();
      const next = () => this.bringShadow(() => this.createModel(ready));
      if (car) controller.Renderer.changeCar(car, true, next);
      else next();
    });
    controller.car.changeQuality('low', () => arrive());
  };

  private createModel(ready: Done): void {
    this.controller.showPreloader(
      (setProgress) => {
        this.gameplayModel = new GameplayModel(this.controller, () => {
          this.gameplayModel?.cameraManager.prepareIntro();
          setProgress(1);
        });
      },
      undefined,
      ready,
    );
  }

  /** The shadow drives along with the car. */
  private bringShadow(done: Done): void {
    const { car } = this.controller;
    showShadow(this.controller, (shadow) => {
      if (shadow) car.root.attach(shadow);
      car.root.position.y = ROAD_HEIGHT;
      done();
    });
  }

  private reloadShadow(): void {
    this.bringShadow(() => {
      this.controller._view3dChanged = true;
    });
  }

  reset(): void {
    this.gameplayModel?.reset();
  }

  /** Another car of the player's, between two races. */
  onChangeCar(car: CarRecord): void {
    const { Renderer, renderRegionRightFramedSquare, navigation } = this.controller;
    // A player who did not wait for the car may be racing by now.
    const leadBack = ifStillHere(this.controller, () => navigation.go('back', smoothly));
    Renderer.changeCar(car, true, () => {
      this.reloadShadow();
      renderRegionRightFramedSquare.bump();
      leadBack();
    });
  }

  /** The race track is being left. */
  readonly cleanup = (): void => {
    const { controller } = this;
    controller.setOrbitCameraState(true);
    controller.changeRail('default');
    controller.changeFocusAndView('default', 'orbit');
    this.gameplayModel?.dispose();
    this.gameplayModel = null;
    controller.car.root.position.y = 0;
  };
}

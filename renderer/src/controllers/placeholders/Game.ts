import type { CarRecord } from '../../car-types';
import type { CarDashboardInstruments } from '../../game/gui/CarDashboardInstruments';
import type { RaceCoordinator } from '../../game/RaceCoordinator';
import type { ViewsAndUI } from '../ViewsAndUI';

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    game: Game;
  }
}

type Gui = CarDashboardInstruments;

/** The race's model, once one exists. */
export interface GameplayModel {
  carRaceController: {
    gui?: Gui;
    getGui(ready: (gui: Gui) => void): void;
    raceCoordinator: Pick<RaceCoordinator, 'reset'>;
  };
  startRace(): void;
  stop(): void;
  /** Makes the loaded car ready to race, once for each set of car meshes. */
  rigCarIfNeeded(done: () => void): void;
}

/** Sets up a race on the track and takes it away again. */
export class Game {
  gameplayModel: GameplayModel | null = null;

  constructor(_controller: ViewsAndUI) {}

  hasOpponent(): boolean {
    return false;
  }

  init(ready: () => void): void {
    ready();
  }

  /** Another car is to race. */
  onChangeCar(_car: CarRecord): void {}

  cleanup = (): void => {};
}

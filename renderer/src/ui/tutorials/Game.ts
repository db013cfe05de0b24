/*
 * Sets up the race tutorial as `Interactions` with five steps, taken in the order of the record
 * and without rings behind them, and retires the controller's splash unless that is done already.
 */
import type { ViewsAndUI } from '../../controllers/ViewsAndUI';
import { GameNitro } from './common/GameNitro';
import { Interactions } from './common/Interactions';
import { GameBrake, GameRev, GameShift, GameStart } from './common/steps';

/** The race's controls, in the order of a race. */
export class Game extends Interactions {
  constructor({ controller }: { controller: ViewsAndUI }) {
    super({
      controller,
      guiClasses: {
        start: GameStart,
        rev: GameRev,
        shift: GameShift,
        nitro: GameNitro,
        brake: GameBrake,
      },
      ringsVisible: false,
    });
    if (!controller.splash.retired) controller.splash.retire();
  }
}

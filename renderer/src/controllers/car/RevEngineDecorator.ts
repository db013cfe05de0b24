/*
 * Plays the current car's engine sound and reports it to analytics when the 'rev-engine' hot spot
 * is selected; without a car the model name falls back to an empty string.
 */
import { Engine } from '../../audio/Engine';
import type { ViewsAndUI } from '../ViewsAndUI';

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    engineAudio: Engine;
  }
}

/** Lets the user rev the engine at its hot spot. */
export function RevEngineDecorator(controller: ViewsAndUI): void {
  controller.engineAudio = new Engine(controller.paths.assets);
  controller.onHotSpotSelectSignal.add((name) => {
    if (name !== 'rev-engine') return;
    controller.engineAudio.play(controller.Renderer.currentCar?.model ?? '');
    controller.analytics.report('customize:rev engine');
  });
}

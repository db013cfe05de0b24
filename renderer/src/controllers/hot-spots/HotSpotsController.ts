/*
 * Folds the state of the side bar, focus, environment and gui into one yes or no for
 * setHotSpotsState.
 */
import type { ViewsAndUI } from '../ViewsAndUI';

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    hotSpotsController: HotSpotsController;
  }
}

/** Decides in every frame whether the car's hot spots may show. */
export class HotSpotsController {
  constructor(private readonly controller: ViewsAndUI) {}

  readonly onEnterFrame = (): void => {
    const { sideBar, interactive, currentFocusName, environment, supressUI, forceHotSpots, gui2d } =
      this.controller;
    const isFree =
      sideBar.animationValue.value === 0 &&
      interactive &&
      currentFocusName === 'default' &&
      !environment.hotSpotsProhibited &&
      !supressUI;
    const isProhibited = gui2d.currentGui?.hotSpotsProhibited ?? false;
    // forceHotSpots overrules the conditions of isFree, but a current gui that prohibits hot spots
    // wins over both; without a current gui nothing is prohibited.
    this.controller.setHotSpotsState((isFree || forceHotSpots) && !isProhibited);
  };
}

/*
 * Adds changeToGarage to the renderer, which either updates a hall that already stands, with no
 * preloader, or fills the hall behind one. In the second case the hall is loaded first if it is
 * not there, then the car is brought to high quality, then the garage is populated, as each step
 * starts from the callback of the one before. A failure to load the hall is remembered until the
 * last callback of the preloader, which then leads back.
 */
import type { CarRecord } from '../car-types';
import type { TalvinoCustomizerRenderer } from '../Renderer';
import { smoothly } from '../util/smoothly';
import type { Done } from './transition';

declare module '../Renderer' {
  interface TalvinoCustomizerRenderer {
    /** Goes to the hall with these cars behind its doors. */
    changeToGarage(cars: CarRecord[], onComplete?: Done, onCover?: Done, force?: boolean): void;
  }
}

/**
 * The shares add up to 0.99, so loading cars alone never fills the bar: half of them gives 0.25 +
 * 0.74 * 0.5 = 0.62, and the completion callback sets 1.
 */
const HALL_SHARE = 0.25;
const CARS_SHARE = 0.74;

export function GarageOperations(renderer: TalvinoCustomizerRenderer): void {
  renderer.changeToGarage = (cars, onComplete, onCover, force) => {
    if (!Array.isArray(cars)) throw new Error('You must provide an array of cars.');
    const controller = renderer.requireController();
    const isThere = () => controller.environment.getCurrentEnvironmentName() === 'garage';
    const { car } = controller;
    // After the race's menu the hall still stands, but the car is the race's coarse one.
    if (isThere() && car.getQuality() === 'high' && !force && controller.updateGarage(cars)) {
      onCover?.();
      onComplete?.();
      return;
    }

    const populate = (setProgress: (share: number) => void) => {
      setProgress(HALL_SHARE);
      // A race that has just been left puts the camera back where the customiser wants it.
      controller.changeRail('garage');
      controller.changeFocusAndView('default', 'garage');
      const fill = () =>
        controller.populateGarage(
          cars,
          (share) => setProgress(HALL_SHARE + CARS_SHARE * share),
          () => setProgress(1),
        );
      // False means that the car is not rigged and nothing was started, so fill has to be handed
      // to changeQuality here. On true the deferral runs fill itself.
      if (!renderer.deferUntilCarQualityIncreasedAndUnrigged(fill, [])) car.changeQuality('high', fill);
    };
    let failure: Error | undefined;

    renderer.showPreloader(
      (setProgress) => {
        controller.changeFocusAndView('default', controller.orbitLocalized);
        if (isThere()) {
          populate(setProgress);
        } else {
          controller.environmentInit = (next) => {
            controller.environment.setCleanup(controller.environmentCleanupGarage);
            controller.environmentInitGarage(next);
          };
          renderer.changeEnvironment('garage', false, (error) => {
            failure = error;
            // No cars will follow a failed hall, so the progress is completed here.
            if (error) setProgress(1);
            else populate(setProgress);
          });
        }
        controller.splash.showImage(controller.paths.preloaderBackground, undefined, smoothly);
      },
      () => {
        // The curtain opens onto the hall.
        controller.splash.retire();
        controller.renderOneFrame(undefined, true);
        onCover?.();
      },
      () => {
        onComplete?.();
        if (failure) controller.navigation.go('back', smoothly);
      },
    );
  };
}

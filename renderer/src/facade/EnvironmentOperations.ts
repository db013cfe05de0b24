/*
 * Adds the methods that load and show surroundings, alone or together with a car, to the renderer.
 * `bring` fetches an environment and then its tone map. Changes and joint loads queue behind loads
 * of other names through `whenOthersAreIn`. `loadEnvironment` adds what follows a failure: the
 * former surroundings return if nothing is left, and `askAgainFor` tries later for as long as the
 * wanted ones are missed. The two changing methods hand their load and show steps to `runChange`.
 */
import type { CarRecord } from '../car-types';
import type { TalvinoCustomizerRenderer } from '../Renderer';
import { askAgainLater } from '../util/askAgainLater';
import { type Done, type Ended, runChange } from './transition';

type Progress = (share: number) => void;

declare module '../Renderer' {
  interface TalvinoCustomizerRenderer {
    isLoadedEnvironment(name: string): boolean;
    /** When it cannot be had, the world before it comes back, and `done` hears why. */
    loadEnvironment(name: string, progress?: Progress, done?: Ended): void;
    changeEnvironment(
      name: string,
      withPreloader?: boolean,
      done?: Ended,
      covered?: Done,
      quick?: boolean,
    ): void;
    isLoadedCarAndEnvironment(car: CarRecord, name: string): boolean;
    loadCarAndEnvironment(car: CarRecord, name: string, progress?: Progress, done?: Done): void;
    changeCarAndEnvironment(
      car: CarRecord,
      name: string,
      withPreloader?: boolean,
      done?: Done,
      covered?: Done,
    ): void;
  }
}

/** Of an environment's progress, the tone map is the last fifth. */
const TONE_MAP_SHARE = 0.2;

/** Loads and shows the world around the car. */
export function EnvironmentOperations(renderer: TalvinoCustomizerRenderer): void {
  // The rail and view are set before the load, and pan and zoom after it. On an error the tone map
  // and the loaded signal are left out.
  const bring = (name: string, progress: Progress | undefined, done: Ended) => {
    const { controller } = renderer;
    controller.onEnvironmentLoadSignal.dispatch();
    const isGarage = name === 'garage';
    controller.changeRail(isGarage ? 'garage' : 'default');
    controller.changeView(isGarage ? 'garage' : 'orbit');
    controller.environment.load(
      name,
      (share) => progress?.(share * (1 - TONE_MAP_SHARE)),
      (error) => {
        if (error) {
          done(error);
          return;
        }
        // The settings are read only now, when they are those of the new environment. A tone map
        // half loaded gives 0.8 + 0.5 * 0.2 = 0.9.
        controller.toneMaps.load(
          controller.environment.settings?.tonemap,
          (share) => progress?.(1 - TONE_MAP_SHARE + share * TONE_MAP_SHARE),
          () => {
            controller.framingPanZoomController.reset();
            controller.onEnvironmentLoadedSignal.dispatch();
            done();
          },
        );
      },
    );
  };

  const standsNowhere = () => {
    const { environment } = renderer.controller;
    return !environment.getCurrentEnvironmentName() && !environment.getLoadingEnvironmentName();
  };
  /** One after the other: a caller must not stay behind the curtain because another's load was faster. */
  const whenOthersAreIn = (name: string, start: Done) => {
    const { environment } = renderer.controller;
    const other = environment.getLoadingEnvironmentName();
    // Looks again after each wait, since another caller may have begun a load meanwhile. The
    // other's failure does not stop this one, and a load of the same name is no reason to wait.
    if (other && other !== name) environment.load(other, undefined, () => whenOthersAreIn(name, start));
    else start();
  };

  /** The customiser's car stands in what the screen before has left, such as the street without its picture. */
  const standsElsewhere = (name: string) => {
    const { dataProvider, environment, navigation } = renderer.controller;
    if (environment.getLoadingEnvironmentName() || environment.isLoaded(name)) return false;
    const isInCustomizer = /^customizer(UI)?$/.test(navigation.getCurrentSectionName() ?? '');
    return isInCustomizer && dataProvider.getCustomEnvironmentName() === name;
  };
  /** The car should not stay in the void. The curtain closes only for what will come. */
  const askAgainFor = (name: string) => {
    // Asked after the wait and again after the check, as the user may have gone elsewhere in both.
    const isMissed = () => standsNowhere() || standsElsewhere(name);
    askAgainLater(() => {
      if (!isMissed()) return;
      renderer.controller.environment.check(name, (error) => {
        // Still out of reach: the next attempt is put off again, until it succeeds or is no longer
        // missed.
        if (error) askAgainFor(name);
        else if (isMissed()) renderer.changeEnvironment(name, true);
      });
    });
  };

  Object.assign(renderer, {
    isLoadedEnvironment: (name) => renderer.controller.environment.isLoaded(name),

    loadEnvironment(name, progress, done) {
      const { environment, alert } = renderer.requireController();
      // Read before `bring`, which may leave no current environment.
      const former = environment.getCurrentEnvironmentName();
      bring(name, progress, (error) => {
        if (!error) {
          done?.();
          return;
        }
        alert('These surroundings could not be loaded.');
        const end = () => {
          askAgainFor(name);
          done?.(error);
        };
        // `end` takes no argument, so `done` hears the first error whatever becomes of the former
        // surroundings.
        if (former && standsNowhere()) bring(former, undefined, end);
        else end();
      });
    },

    changeEnvironment(name, withPreloader, done, covered, quick) {
      const controller = renderer.requireController();
      // `loaded` is called without the error, so it is kept here for `done`.
      let failure: Error | undefined;
      const render = withPreloader && !quick ? () => renderer.renderOneFrame(undefined, true) : undefined;
      runChange(
        renderer,
        {
          isLoaded: renderer.isLoadedEnvironment(name),
          load: (progress, loaded) =>
            whenOthersAreIn(name, () => {
              // Used once, and inside the wait, so that it goes to this load and not to another's.
              controller.environment.setInit(controller.environmentInit);
              controller.environmentInit = undefined;
              renderer.loadEnvironment(name, progress, (error) => {
                failure = error;
                loaded();
              });
            }),
          show: covered ?? render ?? (() => {}),
        },
        {
          withPreloader,
          quick,
          done() {
            controller.updateCarPaintForEnvironment();
            done?.(failure);
          },
        },
      );
    },

    isLoadedCarAndEnvironment: (car, name) => renderer.isLoadedCar(car) && renderer.isLoadedEnvironment(name),

    loadCarAndEnvironment(car, name, progress, done) {
      const needsCar = !renderer.isLoadedCar(car);
      const needsEnvironment = !renderer.isLoadedEnvironment(name);
      const loadEnvironment = (report?: Progress, loaded?: Done) =>
        whenOthersAreIn(name, () => renderer.loadEnvironment(name, report, loaded));
      // With one of the two there already, the other's progress is passed on whole instead of by
      // halves.
      if (!needsCar || !needsEnvironment) {
        if (needsCar) renderer.loadCar(car, progress, done);
        else if (needsEnvironment) loadEnvironment(progress, done);
        else {
          progress?.(1);
          done?.();
        }
        return;
      }
      const shares = { car: 0, environment: 0 };
      const report = (what: keyof typeof shares) => (share: number) => {
        // Car at 1 and environment at 0.5 give 0.75.
        shares[what] = share;
        progress?.((shares.car + shares.environment) / 2);
      };
      let waiting = 2;
      // Surroundings that failed count as arrived as well, so `done` still comes.
      const arrive = () => {
        waiting--;
        if (!waiting) done?.();
      };
      renderer.loadCar(car, report('car'), arrive);
      loadEnvironment(report('environment'), arrive);
    },

    changeCarAndEnvironment(car, name, withPreloader, done, covered) {
      runChange(
        renderer,
        {
          isLoaded: renderer.isLoadedCarAndEnvironment(car, name),
          load: (progress, loaded) => renderer.loadCarAndEnvironment(car, name, progress, loaded),
          show: () => renderer.showCar(car),
        },
        { withPreloader, done, covered },
      );
    },
  } satisfies Partial<TalvinoCustomizerRenderer>);
}

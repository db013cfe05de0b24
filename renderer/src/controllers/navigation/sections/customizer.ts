/*
 * Builds the sections around the customiser, from the choice of a car to colours, summaries and
 * dealerships. The customizer and resetCar actions first drop the film's settings and then call
 * restoreCar, which puts back car and environment, at once when both are loaded or else behind the
 * curtain. It reports by callbacks, so each action decides what is cleared and what follows:
 * customizer goes on to customizerUI, while resetCar only tells its caller.
 */
import { smoothly } from '../../../util/smoothly';
import type { ViewsAndUI } from '../../ViewsAndUI';
import { ifStillHere } from '../ifStillHere';
import type { Done, MenuName } from '../NavDescriptor';
import type { SectionTable } from './index';

export function customizerSections(controller: ViewsAndUI): SectionTable {
  const backAndClose = { backButton: 'back', closeButton: 'close' };
  const go = (name: string, done?: Done) => controller.navigation.go(name, done);
  // The view matters for the wheels: for that focus ScreenChange.moveCamera leaves the camera
  // where it is when a section names no view.
  const picker = (sideBar: MenuName, focus: string) => ({
    sideBar,
    focus,
    view: 'orbit',
    closeButton: 'close',
  });

  /** Takes away what lies over the car. */
  const clearScreen = () => {
    controller.grid.hide();
    controller.rightPageOverlay.hide();
    controller.splash.retire();
  };

  /** Brings back car and environment as the customiser had them, behind the curtain if anything is missing. */
  const restoreCar = (done: Done | undefined, whenCovered: Done, whenShown: (wasLoaded: boolean) => void) => {
    const { Renderer, dataProvider, splash } = controller;
    const look = (animated?: true) =>
      controller.changeFocusAndView(controller.currentFocusName, 'orbit', animated, true);
    /** From here on changes count, unless some already do. */
    const takeHash = () => {
      // Without a car the comparison holds as well, and the optional call then does nothing.
      if (Renderer.currentCar?.currentCarHash === undefined) Renderer.currentCar?.hashCar();
    };
    controller.car.changeQuality('high', () => {
      // This comes before the current car is read, and a true answer forces showCar below even
      // when a hash is there.
      const isBack = controller.community.takeBackCar();
      const car = Renderer.currentCar?.model ? Renderer.currentCar : dataProvider.getDefaultCar();
      // With neither a current nor a default car, whenShown still runs, so customizer gets to its
      // buttons, but whenCovered does not.
      if (!car) {
        whenShown(false);
        return;
      }
      const environment = dataProvider.getCustomEnvironmentName();
      // What could not be had before may be there now.
      Renderer.forgetPassedOverParts();
      if (Renderer.isLoadedCarAndEnvironment(car, environment)) {
        // The move is animated only for a caller that waits and with no grid in front; otherwise
        // the camera cuts.
        look(done && controller.grid.isShowing(null) ? true : undefined);
        splash.retire();
        // A new car may have all parts of the last one, and differ in its paint alone.
        if (isBack || Renderer.currentCar?.currentCarHash === undefined) Renderer.showCar(car);
        takeHash();
        whenShown(true);
        return;
      }
      // The last section's buttons would come back when the curtain has opened.
      controller.gui2d.showByName(null, smoothly);
      // The two callbacks may come in either order, so neither relies on the other: the first
      // reports that the car is there, the second works while the curtain hides the screen.
      Renderer.changeCarAndEnvironment(
        car,
        environment,
        true,
        () => whenShown(false),
        () => {
          look();
          controller.moviePreviewPlayer.stop();
          controller.moviePreviewPlayer.unframe();
          controller.renderRegionRightFramedSquare.bump();
          whenCovered();
          takeHash();
        },
      );
    });
  };

  const forgetFilm = () => {
    controller.massiveText.setEditability(false);
    controller.massiveText.changeText();
    controller.userData.changeMassiveTextSettings(controller.dataProvider.getDefaultMassiveTextSettings());
    // The next film begins with its first step.
    controller.userData.rememberGifSection = 0;
  };

  return {
    // Both sections name the same grid, so the second step adds only the guiTop2d layer, once the
    // first has called back.
    carSelect: () => go('carSelectGrid', () => go('carSelectOverlay', smoothly)),
    carSelectGrid: { grid: 'carSelect', skipHistory: true },
    carSelectOverlay: { grid: 'carSelect', guiTop2d: 'carSelect', skipHistory: true },

    customizer(done) {
      forgetFilm();
      controller.setRenderRegionRightSquare(false);
      const showUi = (next?: Done) => go('customizerUI', next);
      restoreCar(done, clearScreen, (wasLoaded) => {
        if (!wasLoaded) {
          // go gets a callback here even if customizer was called without one, and done waits for
          // the buttons. When the car was loaded, done comes first and the buttons follow.
          showUi(() => done?.());
          return;
        }
        done?.();
        showUi(done && smoothly);
      });
    },
    resetCar(done) {
      forgetFilm();
      // The race's menu or news may stand there by then.
      restoreCar(done, ifStillHere(controller, clearScreen), () => done?.());
    },

    customizerUI: {
      gui2d: 'customizer',
      tutorials: 'customizer',
      focus: 'default',
      view: 'orbit',
      hotSpots: true,
      alwaysAnimateCamera: true,
      skipHistory: true,
      onEnter() {
        controller.engineAudio.init();
        controller.analytics.data.customizer.changeType = 'add part';
      },
      onExit: () => controller.engineAudio.destroy(),
    },
    customizerGrid: {
      sideBar: 'customizer',
      grid: 'categories',
      closeButton: 'close',
      onEnter() {
        controller.sideBar.getCustomizer().changeTitle('all parts');
        controller.analytics.data.customizer.changeType = 'add part';
      },
    },
    colors: picker('colorPicker', 'colors'),
    decals: picker('colorPickerDecal', 'decals'),
    wheels: picker('colorPickerWheel', 'wheels'),
    licensePlates: picker('colorPickerLicensePlate', 'license-plates'),

    carSummary: { sideBar: 'carSummary', grid: 'carSummary', ...backAndClose },
    dealerships: { sideBar: 'dealerships', grid: 'dealerships', backButton: 'back' },
    dealershipSummary: { sideBar: 'dealerships', grid: 'dealershipSummary', backButton: 'back' },
  };
}

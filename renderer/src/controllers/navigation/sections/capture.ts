import { FIRST_ENVIRONMENT } from '../../../environments/names';
import { smoothly } from '../../../util/smoothly';
import { OWN_CAPTION } from '../../data-provider/captions';
import type { ViewsAndUI } from '../../ViewsAndUI';
import { ifStillHere } from '../ifStillHere';
import type { Done } from '../NavDescriptor';
import type { SectionTable } from './index';

const BLACK = 0x000000;
const WHITE = 0xffffff;
/** Where the film stands while its caption is edited: the caption's own clip, almost at the end. */
const CAPTION_POSITION = 0.95;

/** Garage, pictures, films, street view and merchandise. */
export function captureSections(controller: ViewsAndUI): SectionTable {
  const go = (name: string, done?: Done) => controller.navigation.go(name, done);
  const withCar = { focus: 'default', view: 'garage' };

  const resetCaptionSettings = () =>
    controller.userData.changeMassiveTextSettings(controller.dataProvider.getDefaultMassiveTextSettings());
  const enterGarage = () => {
    resetCaptionSettings();
    controller.userData.rememberGifSection = 0;
    controller.Renderer.changeToGarage(controller.dataProvider.getCarsInGarage(), () =>
      controller.renderOneFrame(undefined, true),
    );
  };
  /** Shows the car in the print's proportions and on its white, or in all of the room again. */
  const framePrint = (isFramed: boolean) => {
    controller.setRenderRegionRightSquare(isFramed && 'rezezi');
    controller.setRenderPassClearColor(isFramed ? WHITE : BLACK);
  };
  const leaveFilm = () => {
    controller.moviePreviewPlayer.stop();
    controller.moviePreviewPlayer.unframe();
    controller.massiveText.changeText();
  };
  const alignCaption = (x: number, align: 'left' | 'center') => {
    const text = controller.massiveText.getTextField();
    text.pivot.x = x;
    text.align = align;
  };

  return {
    capture: {
      gui2d: 'capture',
      needs: 'carSaved',
      skipHistory: true,
      overlay: true,
      onEnter() {
        controller.analytics.data.download = 'capture';
        controller.analytics.data.share.type = 'capture';
      },
    },
    captureFlash: {
      gui2d: 'capture',
      skipHistory: true,
      overlay: true,
      onEnter() {
        controller.flash.flash(() => {
          const { share } = controller.gui2d.getCaptured().buttons;
          share?.disable();
          controller.dataProvider.saveRenderOfCurrentCarToCapture((error) => {
            if (error) controller.alert(error);
            else share?.enable();
          });
          go('captured', smoothly);
        });
      },
    },
    captured: { gui2d: 'captured' },

    // Without the need, an empty garage would only be noticed by the section behind it, too late to stay away.
    garage: {
      needs: 'hasCarsInGarage',
      oneWay: true,
      leadsTo: 'garageUiFull',
      onEnter() {
        // Without a login that still holds, the way leads elsewhere.
        const goOn = ifStillHere(controller, () => go('garageUiFull', smoothly));
        controller.community.takeBackCar();
        // The menus in the hall come by here, too.
        if (controller.environment.getCurrentEnvironmentName() === 'garage') goOn();
        else controller.dataProvider.renewGarage(goOn);
      },
    },
    garageUi: {
      sideBar: 'garage',
      gui2d: 'garage',
      ...withCar,
      closeButton: 'garage',
      needs: 'hasCarsInGarage',
      onEnter() {
        controller.massiveText.changeText();
        enterGarage();
        controller.swipeSignal.add(controller.garageGoFullScreen);
      },
      onExit: () => controller.swipeSignal.remove(controller.garageGoFullScreen),
    },
    garageUiFull: {
      gui2d: 'garage',
      ...withCar,
      closeButton: 'garage',
      needs: 'hasCarsInGarage',
      onEnter: enterGarage,
    },

    gifMaker: {
      sideBar: 'gifMaker',
      tutorials: 'gifMaker',
      closeButton: 'close',
      needs: 'internet',
      onEnter() {
        controller.setRenderPassClearColor(BLACK);
        resetCaptionSettings();
        controller.userData.massiveText = OWN_CAPTION;
        alignCaption(0, 'left');
        controller.userData.changeGifMakerSectionId(controller.userData.rememberGifSection);
        controller.sideBar.getGifMaker().enable();
        const environment = controller.Renderer.getEnvironment();
        controller.movieMaker.setEnvironment(environment === 'garage' ? FIRST_ENVIRONMENT : environment);
        controller.moviePreviewPlayer.stop();
      },
      onExit() {
        controller.sideBar.getGifMaker().disable();
        // Who comes back from the film, or with another car, goes on where they were.
        controller.userData.rememberGifSection = controller.userData.data.gifMakerSectionId;
        controller.userData.changeGifMakerSectionId(0);
        controller.massiveText.changeText();
        controller.changeFocusAndView('default', 'orbit', undefined, true);
      },
    },
    gifMakerCarSelect: { sideBar: 'gifMaker', grid: 'garageGif', backButton: 'back' },
    moviePreview: {
      gui2d: 'moviePreview',
      onEnter() {
        // Whom to share with is only asked once this film has been sent.
        controller.gui2d.getMoviePreview().extras.showRendered();
        controller.moviePreviewPlayer.frame();
        controller.moviePreviewPlayer.start();
      },
      onExit: leaveFilm,
    },
    massiveTextEditor: {
      gui2d: 'massiveTextEditor',
      onEnter() {
        controller.moviePreviewPlayer.frame();
        controller.moviePreviewPlayer.stop();
        controller.movieMaker.seekMovie(CAPTION_POSITION);
        controller.massiveText.setEditability(true);
        controller.massiveText.changeText(controller.userData.data.gifMakerCaption);
      },
      onExit: leaveFilm,
    },

    streetView: {
      sideBar: 'streetView',
      gui2d: 'streetView',
      tutorials: 'streetView',
      closeButton: 'streetViewFull',
      onEnter() {
        controller.swipeSignal.add(controller.streetViewGoFullScreen);
        controller.streetView.setAllowDraggingCar(true);
      },
      onExit() {
        controller.swipeSignal.remove(controller.streetViewGoFullScreen);
        controller.streetView.setAllowDraggingCar(false);
        if (controller.tutorials.isVisible()) controller.streetViewUI.toggleDefaultLocationsOverlay(false);
      },
    },
    streetViewRotationSlider: { gui2d: 'streetViewRotationSlider' },
    streetViewFull: {
      gui2d: 'streetView',
      onEnter: () => controller.streetView.setAllowDraggingCar(true),
      onExit: () => controller.streetView.setAllowDraggingCar(false),
    },
    streetViewResults: {
      sideBar: 'streetView',
      grid: 'streetViewResults',
      backButton: 'back',
      closeButton: 'close',
    },
    streetViewCarSelect: {
      sideBar: 'streetViewCarSelect',
      grid: 'gameGarage',
      backButton: 'back',
      needs: 'hasCarsInGarage',
    },

    rezezi() {
      const { Renderer, sideBar } = controller;
      // The phone's back button or news may lead the user elsewhere.
      const show = ifStillHere(controller, () => go('rezeziUI'));
      const bring = () => {
        if (Renderer.isLoadedEnvironment('rezezi1')) go('rezeziUI', smoothly);
        else Renderer.changeEnvironment('rezezi1', true, undefined, show);
      };
      sideBar.showByName('rezezi', ifStillHere(controller, bring));
    },
    rezeziUI: {
      sideBar: 'rezezi',
      grid: 'rezeziAngles',
      onEnter() {
        // After a print that failed, it is still framed.
        framePrint(false);
        controller.setRenderPassClearColor(WHITE);
        controller.analytics.report('rezeziAngle');
        alignCaption(0.5, 'center');
        controller.rezezi.setupText();
        const enableMenu = () => {
          if (controller.Renderer.getEnvironment() !== FIRST_ENVIRONMENT) controller.massiveText.changeText();
          controller.sideBar.getRezezi().enable();
        };
        // The menu would bring back a user who has not waited for it.
        controller.rezezi.showShadow(ifStillHere(controller, enableMenu));
      },
      onExit() {
        controller.sideBar.getRezezi().disable();
        controller.userData.changeRezeziSectionId(0);
        controller.rezezi.hideShadow();
        // Everywhere else pictures change through black; a print is framed already, and stays on white.
        if (!controller.getRenderRegionRightSquare()) controller.setRenderPassClearColor(BLACK);
      },
    },
    rezeziCarSelect: { sideBar: 'rezezi', grid: 'rezeziGarage', backButton: 'back' },
    rezeziPreview: {
      gui2d: 'rezeziPreview',
      onEnter() {
        framePrint(true);
        controller.rezezi.showShadow();
      },
      onExit() {
        framePrint(false);
        controller.massiveText.changeText();
      },
    },
    rezeziTextEditor: {
      gui2d: 'rezeziTextEditor',
      onEnter() {
        framePrint(true);
        controller.rezezi.showShadow();
        // Who comes back from the print finds the words that are on it.
        controller.massiveText.changeText(controller.userData.data.rezeziCaption);
        controller.massiveText.setEditability(true);
        // What the user enters in the phone's dialog is printed at once.
        controller.massiveText.getTextField().searchSignal.add(controller.massiveText.confirm);
      },
      onExit() {
        framePrint(false);
        controller.massiveText.getTextField().searchSignal.remove(controller.massiveText.confirm);
        controller.massiveText.setEditability(false);
      },
    },
  };
}

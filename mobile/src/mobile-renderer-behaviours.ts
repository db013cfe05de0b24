/*
 * Puts the phone's behaviour on top of the common one, once, when the renderer is set up.
 * applyMobileRendererBehaviours first applies the shared behaviours and then replaces or decorates
 * handlers on the controller: dialogs, street view, account forms, sharing and outside links. The
 * helpers below each take one such area and only attach functions; the work happens later, when a
 * section opens, a form is sent or a button is pressed. Session, current user and current car are
 * shared objects, read at that moment.
 */
import { formatDealershipObject } from '@talvino/customizer/dealers/formatDealershipObject';
import { VoskAPI } from '@talvino/customizer/dealers/VoskAPI';
import { CurrentCar } from '@talvino/customizer/model/CurrentCar';
import { CurrentUser } from '@talvino/customizer/model/CurrentUser';
import { session } from '@talvino/customizer/model/session';
import { FIRST_EDITION } from '@talvino/customizer/model/Vehicle';
import { applyRendererBehaviours } from '@talvino/customizer/renderer-behaviours';
import { settings } from '@talvino/customizer/settings';
import { deployment } from '@talvino/deployment/services';
import { host } from '@talvino/host/host';
import type { ViewsAndUI } from '@talvino/renderer/controllers/ViewsAndUI';
import type { TalvinoCustomizerRenderer } from '@talvino/renderer/Renderer';
import { decorateMethod } from '@talvino/renderer/util/decorateMethod';
import { prompt } from '@talvino/renderer/util/prompt';
import { smoothly } from '@talvino/renderer/util/smoothly';
import { analytics } from './analytics';
import { takePicture } from './captureFlow';
import { nativePrompt } from './nativePrompt';
import { registerShareActions } from './shareActions';
import { facebook } from './util/facebook';

/**
 * Makes the property known to the type checker; the value itself is set in
 * applyMobileRendererBehaviours.
 */
declare module '@talvino/renderer/controllers/ViewsAndUI' {
  interface ViewsAndUI {
    /** Finds dealers with cars like the current one. */
    VoskApi: typeof VoskAPI & { formatDealershipObject: typeof formatDealershipObject };
  }
}

const REMINDED = 'remindedToActivateLocation';
const NO_SERVER = 'No connection. Please try again.';

/** Fits the renderer to the phone: its dialogs, its account, its links. */
export function applyMobileRendererBehaviours(renderer: TalvinoCustomizerRenderer): void {
  const { controller } = renderer;
  // Has to come first: the handlers set below would otherwise be open to replacement by the shared
  // ones.
  applyRendererBehaviours(renderer);
  prompt.override(nativePrompt);
  renderer.analytics.analyticsCall = (tag) => analytics(tag);
  renderer.analytics.getAnalyticsPlatform = () => 'app';
  // Adds the formatter to VoskAPI itself and not to a copy, so whoever imports VoskAPI sees it
  // there as well.
  controller.VoskApi = Object.assign(VoskAPI, { formatDealershipObject });
  controller.navigation.navs.set('logOut', (done) => logOut(renderer, done));
  wrapStreetView(renderer);
  remindOfLocation(controller);
  connectForms(controller);
  registerShareActions(controller);
  controller.navigation.getSection('captureFlash').onEnter = () => takePicture(controller);
  warnOfUnsavedChanges(renderer);
  reportFirstUses(renderer);
  controller.rightPageOverlay.getDisclaimer().readTerms.onSelect = () =>
    host.openOutside(deployment.termsPage);
  controller.grid.onSelectCellDealerships = ({ data }) => {
    const url = (data as { url?: string } | undefined)?.url;
    if (url) host.openOutside(url);
  };
}

/** Its sections bring their place, unless that still stands around the car. */
function wrapStreetView(renderer: TalvinoCustomizerRenderer): void {
  const { controller, analytics } = renderer;
  const { streetView, navigation } = controller;
  const bringPlace = () => {
    // A place that is still loaded is kept as it is, and entering again neither fetches nor
    // reports anything.
    if (streetView.isLoaded()) return;
    renderer.showStreetViewByLocation(streetView.getLocation(), { anySource: true }, (error) => {
      if (error) controller.alert(error);
      else analytics.report('streetView');
    });
  };
  decorateMethod(navigation.getSection('streetView'), 'onEnter', bringPlace);
  decorateMethod(navigation.getSection('streetViewFull'), 'onEnter', () => {
    // Behind the curtain a place is on its way already. At the start there is nothing yet: the link brings its own.
    const isOnItsWay = controller.preloader.visible || !controller.environment.getCurrentEnvironmentName();
    if (!isOnItsWay) bringPlace();
  });
}

/** Saving a car is followed, once, by what sharing the location would bring. */
function remindOfLocation(controller: ViewsAndUI): void {
  const remind = () => {
    const isOff =
      settings.androidLocationPermissionDenied ||
      settings.locationServicesErroredBecauseMaybeTheyLackPermission;
    // The mark is written only after the messages were shown. Someone whose location works is not
    // marked, and can still be reminded if it fails later.
    if (!isOff || host.storage.getItem(REMINDED)) return;
    controller.alert('Enable Location Services.');
    controller.alert('Want to know when a nearby dealer has a similar Talvino?');
    host.storage.setItem(REMINDED, 'true');
  };
  for (const name of ['editCar', 'saveCarUI', 'saveCarSpecial']) {
    controller.navigation.getSection(name).onExit = remind;
  }
}

/** The server takes forms from whom it has greeted: an app that started without a network makes up for it here. */
function onceGreeted(send: () => void, fail: (reason: string) => void): void {
  // Either send or fail follows. A confirmed session sends at once; otherwise a token is fetched
  // first, and an Error in its place ends the attempt with NO_SERVER.
  if (session.isConfirmed) send();
  else
    CurrentUser.getToken((result) => {
      if (result instanceof Error) fail(NO_SERVER);
      else send();
    });
}

/** Gives the account's forms the server behind them. */
function connectForms(controller: ViewsAndUI): void {
  const { loginEmail, signUpEmail, passwordReset, userData, dataProvider, navigation } = controller;
  CurrentUser.loginSuccessSignal.add(() => {
    // Missing names become empty strings, so that those of an earlier user do not stay on the
    // screen.
    const { fname = '', lname = '' } = dataProvider.getCurrentUser();
    userData.changeUserNameFirst(fname);
    userData.changeUserNameLast(lname);
  });

  // The form's done serves twice: for the outcome of the login, and for the reason when the server
  // could not be reached.
  loginEmail.login = ({ data: { emailAddress = '', password = '' } }, done) =>
    onceGreeted(() => CurrentUser.login(emailAddress, password, done), done);

  passwordReset.resetPassword = ({ data, callback }, done) =>
    onceGreeted(() => {
      // Success goes to the form's callback, and only a failure goes to done, with its reason.
      const finish = (succeeded: boolean, reason?: string) => {
        if (succeeded) {
          controller.alert('A reset password email has been sent to your inbox');
          callback();
        } else {
          done(reason);
        }
      };
      CurrentUser.resetPassword(data.emailAddress ?? '', finish, true);
    }, done);

  signUpEmail.registerOrUpdate = ({ data }, done) => {
    const { firstName = '', lastName = '', emailAddress = '', password = '' } = data;
    // The same form serves both cases: with a user logged in it changes that account, otherwise it
    // registers a new one.
    if (CurrentUser.loggedIn) {
      // The shown names and the race's profile follow only when the update calls this, so a
      // refused change leaves them as they were.
      const finish = () => {
        userData.changeUserNameFirst(firstName);
        userData.changeUserNameLast(lastName);
        controller.gamedoniaCtl?.updateUser(data);
        done();
      };
      CurrentUser.update(firstName, lastName, emailAddress, password, finish, done);
      return;
    }
    // The registration is reported even when a login failure comes with it: the account exists by
    // then, and done passes the failure on to the form.
    const finish = (loginFailure?: string) => {
      controller.analytics.report('userRegister');
      done(loginFailure);
    };
    // Registration fails with an Error, while the form expects plain text.
    const fail = ({ message }: Error) => done(message);
    onceGreeted(() => CurrentUser.register(firstName, lastName, emailAddress, password, finish, fail), done);
  };

  const button = controller.sideBar.getSignUp().buttons.facebook;
  if (!button) return;
  button.onSelect = () =>
    facebook.login((error) => {
      if (error) controller.alert(error);
      else navigation.go('dashboard', smoothly);
    });
}

/** The first try to leave an unsaved car behind only warns, whichever way it goes. */
function warnOfUnsavedChanges(renderer: TalvinoCustomizerRenderer): void {
  const { controller } = renderer;
  // In the desktop's layout no buttons lie over the car.
  if (!controller.mobile) return;
  const { garage, merch } = controller.gui2d.getCustomizer().buttons;
  // The order matters: mayLoseCar is asked only when the car is not safe, so a saved car does not
  // use up the warning.
  const guard = (isSafe: () => boolean, goOn: () => void) => () => {
    if (isSafe() || controller.mayLoseCar()) goOn();
  };
  const go = (name: string) => controller.navigation.go(name, smoothly);
  const isSaved = () => Boolean(CurrentCar.id);
  // Leaving for the garage asks only whether the car has an id. A saved car with fresh changes
  // therefore goes to the garage without a warning, but is warned about on the way to merch.
  if (garage) garage.onSelect = guard(isSaved, () => go('garage'));
  if (!merch) return;
  merch.onSelect = guard(
    () => isSaved() && !CurrentCar.hasCarChanged(),
    () => {
      // Reached when the car is safe or the warning has been given. A saved car goes on as it is,
      // changed or not; one without an id is replaced by a new car of the same model, and the
      // section opens only after the renderer has changed to it.
      if (isSaved()) {
        go('rezezi');
        return;
      }
      // What is printed is a car that the server knows: an unsaved one starts afresh.
      CurrentCar.newCar(CurrentCar.model);
      renderer.changeCar(CurrentCar, true, () => go('rezezi'));
    },
  );
}

function reportFirstUses({ controller, analytics }: TalvinoCustomizerRenderer): void {
  for (const name of ['colors', 'decals', 'wheels']) {
    decorateMethod(controller.navigation.getSection(name), 'onEnter', () => analytics.report('colorize'));
  }
  decorateMethod(controller.navigation.getSection('customizerGrid'), 'onEnter', () =>
    analytics.report('allParts'),
  );
  // These signals report just their first firing. Previous and next are separate signals, so
  // scrolling both ways reports customizerScroll once for each.
  const { panSignal, zoomSignal } = controller.framingPanZoomController;
  panSignal.addOnce(() => analytics.report('captureCameraRotate'));
  zoomSignal.addOnce(() => analytics.report('customizerZoom'));
  controller.onRequestPreviousPartSignal.addOnce(() => analytics.report('customizerScroll'));
  controller.onRequestNextPartSignal.addOnce(() => analytics.report('customizerScroll'));
}

/**
 * Runs behind the wait screen. The social network is left first, then the account; once that calls
 * back, the user's car gives way to a first edition before the dashboard opens, so it is not seen
 * there after the logout.
 */
function logOut({ controller }: TalvinoCustomizerRenderer, done?: () => void): void {
  const { pleaseWait, navigation } = controller;
  pleaseWait.show(() => {
    facebook.leave();
    // A server that does not answer hears of it later.
    CurrentUser.logout(() => {
      done?.();
      pleaseWait.hide(smoothly);
      CurrentCar.newCar(FIRST_EDITION);
      navigation.go('dashboard', smoothly);
    });
  });
}

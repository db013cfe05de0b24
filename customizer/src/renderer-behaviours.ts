/*
 * Joins the model to the renderer's controller in both directions. Signals of the model carry
 * logins, cars, notifications and changes of the current car to userData, dataProvider and the
 * overlay. The other way round, functions of the controller are replaced by calls to CurrentCar,
 * CurrentUser and DataLoader, and the sections for paint write into the car while they are open.
 * What the model already held before the listeners were added is handed over separately.
 */
import { deployment } from '@talvino/deployment/services';
import { setMerchandiseSettings } from '@talvino/renderer/controllers/data-provider/merchandise';
import type { ViewsAndUI } from '@talvino/renderer/controllers/ViewsAndUI';
import type { TalvinoCustomizerRenderer } from '@talvino/renderer/Renderer';
import { decorateMethod } from '@talvino/renderer/util/decorateMethod';
import { smoothly } from '@talvino/renderer/util/smoothly';
import type { Signal } from '@talvino/signal';
import { CurrentCar, renewGarage } from './model/CurrentCar';
import { CurrentUser } from './model/CurrentUser';
import { DataLoader } from './model/DataLoader';
import { NotificationData } from './model/NotificationData';
import { session } from './model/session';
import { settings } from './settings';
import { share } from './sharing/share';

let isApplied = false;

/** Ties the model's car, user and notifications to the renderer, for good. */
export function applyRendererBehaviours(renderer: TalvinoCustomizerRenderer): void {
  // A second run would add the listeners to the signals again, and each change would be handled
  // twice.
  if (isApplied) {
    console.error('You cannot change the behaviours twice.');
    return;
  }
  const { controller } = renderer;
  const { dataProvider, userData } = controller;

  followLogin(controller);
  showNotifications(controller);

  decorateMethod(renderer, 'changeEnvironment', () => renderer.analytics.report('changeEnvironment3'));
  if (!controller.mobile) {
    controller.sideBar.showDashboard = controller.sideBar.showBlank;
    controller.sideBar.showCustomizer = controller.sideBar.showBlank;
  }

  // A car given to the renderer goes to the model.
  Object.defineProperty(renderer, 'currentCar', {
    // The renderer sees the model's one car object at all times. Setting another car loads its
    // data into that object, so references to CurrentCar stay valid; setting the same one does
    // nothing.
    get: () => CurrentCar,
    set: (car) => {
      if (car !== CurrentCar) CurrentCar.load(car);
    },
  });
  saveWhatIsPainted(controller);

  // The renderer's callback takes a message, not an error object, so undefined stands for success.
  dataProvider.loadCarById = (id, callback) =>
    DataLoader.loadCar(id, (error, car) => callback(error?.message, car));
  dataProvider.getCurrentUser = () => CurrentUser;
  dataProvider.findUser = (callback) => {
    // With a confirmed session the callback runs at once, before findUser returns; otherwise it
    // runs after the server's answer.
    if (session.isConfirmed) callback();
    else waitFor(controller, (done) => CurrentUser.getToken(done), callback);
  };
  dataProvider.renewGarage = (callback) => waitFor(controller, renewGarage, callback);
  dataProvider.commitUserGameData = (callback) =>
    CurrentUser.updateCustomData(dataProvider.getUserGameData(), (error) => callback(error?.message));
  controller.gifMaker.upload = (gif, callback) => CurrentCar.saveGif(gif, callback);
  controller.share.desktopShare = share;
  controller.community.query = (options, callback) => DataLoader.loadCommunity(options, callback);
  controller.paths.cloudUrl = settings.CLOUD_URL ?? '';
  setMerchandiseSettings(deployment.merchandise);

  CurrentCar.changedSignal.add(({ id, name, public: isPublic, copyable }) => {
    // An unsaved car has an empty id, which the renderer gets as undefined.
    userData.changeCarId(id || undefined);
    userData.changeCarName(name);
    userData.changeCarDisplayInCommunity(isPublic);
    userData.changeCarShareCar(copyable);
  });
  CurrentCar.imageSavedSignal.add(() => {
    const { cars } = CurrentUser;
    // The car may not be in the list, for example when it is unsaved; then there is no entry to
    // update.
    const saved = cars.find(({ id }) => id === CurrentCar.id);
    if (!saved) return;
    // The list was loaded before the picture was taken.
    saved.images = CurrentCar.images;
    CurrentUser.setCars(cars);
  });
  CurrentUser.carsLoadedSignal.add((cars) => dataProvider.setCarsInGarage(cars));
  // The listeners hear only of later changes, so the present state is set once by hand.
  userData.changeUserLoggedIn(CurrentUser.isLoggedIn());
  isApplied = true;
}

/** Keeps the user from everything else until the server has answered. */
function waitFor({ pleaseWait }: ViewsAndUI, ask: (done: () => void) => void, callback: () => void): void {
  // The sign is taken away before the callback runs, so the callback may show something of its
  // own. It stays for as long as ask does not call back.
  pleaseWait.show(smoothly);
  ask(() => {
    pleaseWait.hide(smoothly);
    callback();
  });
}

function followLogin({ userData, dataProvider, needs, pleaseWait }: ViewsAndUI): void {
  // The garage is locked exactly when nobody is logged in; both are set here so that they cannot
  // drift apart.
  const setLoggedIn = (loggedIn: boolean) => {
    userData.changeUserLoggedIn(loggedIn);
    userData.changeGarageLocked(!loggedIn);
  };
  CurrentUser.loginSuccessSignal.add(() => setLoggedIn(true));
  CurrentUser.logoutSignal.add(() => {
    // Puts the default game data in place of the data of the user who has left.
    dataProvider.setCustomGameData(dataProvider.getDefaultGameData());
    userData.changeSocialLogin(false);
    setLoggedIn(false);
  });
  // Only for the user who waits for the server right now: others are asked when they need the login.
  CurrentUser.loginLostSignal.add(() => {
    // Its answer may come before the sign of waiting can be seen.
    if (pleaseWait.animationValue.targetValue) needs.check('loggedIn', 'go on', () => {});
  });
  // A login of an earlier run.
  if (CurrentUser.isLoggedIn()) dataProvider.setCarsInGarage(CurrentUser.cars);
}

function showNotifications({ userData, messageOverlay }: ViewsAndUI): void {
  userData.listenToNotificationsAdd((notification) =>
    messageOverlay.notify({ message: notification.message }, () => notification.onSelect?.()),
  );
  NotificationData.clearedSignal.add(() => messageOverlay.dropNotifications());
  NotificationData.newSignal.add((notification) => userData.notifications.push(notification));
  // The signal brings only what arrives from now on; these were there before.
  userData.notifications.push(...NotificationData.notifications);
}

/** While a section that changes the car's look is open, every change goes into the car at once. */
function saveWhatIsPainted(controller: ViewsAndUI): void {
  // Shared by the colours and the licence plates, whose changes both store the car's paint.
  const savePaint = () => CurrentCar.saveCarPaint(controller.getCarPaintMaterialParams());
  // The signal comes as a function, so it is looked up on entering and leaving, not when the hooks
  // are built. Both use the same save function, which is what lets remove find the listener that
  // add put there.
  const saving = <Args extends unknown[]>(changed: () => Signal<Args>, save: () => void) => ({
    onEnter() {
      // Parts that are tried on from here go back to the car as it is now.
      CurrentCar.saveSnapshot();
      changed().add(save);
    },
    onExit: () => changed().remove(save),
  });
  const hooks = {
    colors: saving(() => controller.onCarPaintMaterialChangedSignal, savePaint),
    decals: saving(
      () => controller.onDecalCarPaintMaterialChangedSignal,
      () => CurrentCar.saveDecalCarPaint(controller.getDecalCarPaintMaterialParams()),
    ),
    wheels: saving(
      () => controller.onWheelsMaterialChangedSignal,
      () => CurrentCar.saveWheelsMaterialPaint(controller.getWheelsMaterialParams()),
    ),
    licensePlates: saving(
      () => controller.licensePlate.onParamsChangedSignal,
      () => {
        savePaint();
        CurrentCar.saveLicensePlate();
      },
    ),
  };
  // The keys of hooks have to be names of sections. The two functions take the place of any
  // onEnter and onExit that the section object had.
  for (const [name, hook] of Object.entries(hooks))
    Object.assign(controller.navigation.getSection(name), hook);
}

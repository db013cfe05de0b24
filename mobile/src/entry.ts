import { installDataProviders } from '@talvino/customizer/data-providers';
import { getPositionByNetwork } from '@talvino/customizer/dealers/geolocation-shim';
import { Car } from '@talvino/customizer/model/Car';
import { type AllData, CarData } from '@talvino/customizer/model/CarData';
import { CurrentCar } from '@talvino/customizer/model/CurrentCar';
import { CurrentUser } from '@talvino/customizer/model/CurrentUser';
import { Notification } from '@talvino/customizer/model/Notification';
import { NotificationData } from '@talvino/customizer/model/NotificationData';
import { session } from '@talvino/customizer/model/session';
import { rendererLink } from '@talvino/customizer/rendererLink';
import { settings } from '@talvino/customizer/settings';
import { cocoonCheck } from '@talvino/customizer/util/cocoon-check';
import { deployment } from '@talvino/deployment/services';
import { host } from '@talvino/host/host';
import type { DataProvider } from '@talvino/renderer/controllers/data-provider/DataProvider';
import type { Navigation } from '@talvino/renderer/controllers/navigation/Navigation';
import type { ViewsAndUI } from '@talvino/renderer/controllers/ViewsAndUI';
import { TalvinoCustomizerRenderer } from '@talvino/renderer/Renderer';
import { askAgainLater } from '@talvino/renderer/util/askAgainLater';
import { loadJson } from '@talvino/renderer/util/loadJson';
import { smoothly } from '@talvino/renderer/util/smoothly';
import { startTweenClocks } from '@talvino/renderer/util/tween-clocks';
import { getUrlParameter, hasUrlParameter } from '@talvino/renderer/util/url-parameters';
import { androidPermissionsUtil } from './androidPermissionsUtil';
import { showFrameCounter } from './frameCounter';
import { startHiddenContext } from './hidden-context';
import { isBlacklisted } from './is-blacklisted';
import { createAddressForm } from './maps/google-address-form';
import { maps } from './maps/street-view';
import { installMobileCellProviders } from './mobile-cell-providers';
import { applyMobileRendererBehaviours } from './mobile-renderer-behaviours';
import { NotificationOnSelectBuilder } from './NotificationOnSelectBuilder';
import { resumeAfterLostGraphics, resumePlace } from './placeToResume';
import { readSharedScene, showSharedScene } from './sharedScene';
import { FacebookController } from './util/FacebookController';
import { facebook } from './util/facebook';
import { GamedoniaController } from './util/gamedonia/GamedoniaController';

/** Sections with surroundings of their own for the car. */
const TAKE_CAR_ALONG = new Set(['gifMaker', 'streetView']);

/** Takes the app from a ready host to its first section. */
export function entry(initial?: string): TalvinoCustomizerRenderer {
  settings.isAndroid = host.device.os === 'android';
  const renderer = new TalvinoCustomizerRenderer();
  rendererLink.renderer = renderer;
  rendererLink.social = facebook;

  androidPermissionsUtil.checkPermissions(() => {
    const { isAndroid, permissionCache, permissionKeys } = androidPermissionsUtil;
    if (isAndroid && !permissionCache[permissionKeys!.ACCESS_COARSE_LOCATION]) {
      console.warn('User does not want to share their location.');
      settings.androidLocationPermissionDenied = true;
    }
    startRenderer(renderer, getUrlParameter('initial') ?? initial);
  });
  return renderer;
}

function startRenderer(renderer: TalvinoCustomizerRenderer, firstSection?: string): void {
  if (cocoonCheck() && settings.isAndroid) host.geolocation.getCurrentPosition = getPositionByNetwork;
  if (hasUrlParameter('frameCounter')) showFrameCounter();
  startTweenClocks();
  const assetUrlBase = chooseAssets();
  renderer.init({
    mobile: true,
    showPreloader: true,
    vignetteEnabled: true,
    antialias: !isBlacklisted(),
    createSideBarBaseControls: true,
    useHTMLStreetViewInput: !cocoonCheck(),
    domMode: 'fullscreen',
    postProcess: true,
    canvasContainer: createCanvasContainer(),
    assetUrlBase,
    onCover: () => connectServices(renderer, assetUrlBase),
    callback: () => enter(renderer, firstSection),
  });
  resumeAfterLostGraphics(renderer);
}

/** Links come from anywhere: except in development it may not name another server's assets. */
function chooseAssets(): string {
  const wanted = getUrlParameter('assetsUrl');
  if (!wanted || !URL.canParse(wanted, location.href)) return settings.ASSETS_URL;
  const { href, origin } = new URL(wanted, location.href);
  if (origin !== location.origin && !import.meta.env?.DEV) return settings.ASSETS_URL;
  return href.endsWith('/') ? href : `${href}/`;
}

function createCanvasContainer(): HTMLElement {
  Object.assign(document.body.style, { margin: '0', overflow: 'hidden' });
  const container = document.createElement('div');
  container.style.cssText =
    'position: absolute; left: 0; top: 0; width: 100%; height: 100%; background: #000';
  document.body.append(container);
  return container;
}

/** Makes it wide enough for the menus, and never so wide that the car has no room. */
function fitSideBar({ sideBar, onResizeSignal }: ViewsAndUI): void {
  const fit = () => sideBar.setFullWidth(0.4 * Math.min(innerWidth, innerHeight) + 72);
  fit();
  let width = innerWidth;
  onResizeSignal.add(() => {
    // Tablets give apps a part of the screen. A keyboard takes only height, and soon gives it back.
    if (innerWidth !== width) fit();
    width = innerWidth;
  });
}

/** While the curtain covers the screen: the services that the first screens ask. */
function connectServices({ controller }: TalvinoCustomizerRenderer, assetUrlBase: string): void {
  fitSideBar(controller);
  controller.changeInteractivity(false);
  controller.userData.setNotificationClass(Notification);
  const builder = new NotificationOnSelectBuilder(controller);
  NotificationData.setNotificationOnSelectBuilder(builder);
  controller._view3dChanged = true;
  const gamedoniaCtl = new GamedoniaController(controller);
  gamedoniaCtl.setNotificationOnSelectBuilder(builder);
  controller.gamedoniaCtl = gamedoniaCtl;
  controller.facebookCtl = new FacebookController(controller);
  controller.paths.panoramaHosts = deployment.panoramaHosts;
  if (controller.useHTMLStreetViewInput) controller.streetViewUI.useAddressForm(createAddressForm());
  Object.assign(controller.dataProvider, {
    googlePanoramaByLocation: maps.getPanoramaByLocation,
    googleAutoCompleteAddress: maps.getAutoComplete,
    googleGeocode: maps.getGeocode,
  } satisfies Partial<DataProvider>);

  loadCatalogue(controller, `${assetUrlBase}data/all-data.json`);
}

/** No car can be chosen before it is there. */
function loadCatalogue(controller: ViewsAndUI, url: string, isRetry = false): void {
  loadJson<AllData>(url, (error, allData) => {
    if (error || !allData) {
      if (!isRetry) controller.alert('Could not load car part data!');
      askAgainLater(() => loadCatalogue(controller, url, true));
      return;
    }
    if (allData.notificationIntervalDuration) {
      settings.notificationIntervalDuration = allData.notificationIntervalDuration;
    }
    CarData.init(allData);
    // Cars that came first have no parts yet.
    if (CurrentUser.cars.length) CurrentUser.setCars(CurrentUser.cars.map((car) => new Car(car)));
    // A list that had nothing to show yet gets its items.
    const section = controller.navigation.getEntry();
    if (isRetry && typeof section === 'object' && section.grid) {
      controller.grid.hide();
      controller.grid.showByName(section.grid);
    }
    if (CurrentCar.model && !CurrentCar.parts.isComplete) {
      CurrentCar.complete();
      controller.Renderer.changeCar(CurrentCar, true);
    }
  });
}

/** Everything stands: the model joins, the user may be known, and the first section opens. */
function enter(renderer: TalvinoCustomizerRenderer, wantedSection = ''): void {
  const { controller } = renderer;
  applyMobileRendererBehaviours(renderer);
  installDataProviders(renderer);
  installMobileCellProviders(renderer);
  renderer.getView().canvas.addEventListener('touchmove', (event) => event.preventDefault(), {
    passive: false,
  });
  facebook.init();

  CurrentUser.loginSuccessSignal.add((platform) => {
    if (platform) renderer.analytics.data.userLogin.logInPlatform = platform;
    renderer.analytics.report('userLogin');
  });
  NotificationData.clearedSignal.add(() => {
    controller.userData.clearNotifications();
    controller.gamedoniaCtl?.clearNotifications();
  });
  const { navigation } = controller;
  const splash = navigation.getSection('splash');
  splash.onEnter = () => {
    // Once: a user who comes back has not wanted to log in.
    splash.onEnter = () => {};
    // The letter has started the app, and its challenge waits for the login.
    if (!CurrentUser.isLoggedIn()) controller.gamedoniaCtl?.checkEmailChallenge();
  };

  openSession((result) => {
    if (result) console.log(result);
    const resumed = resumePlace();
    const shared = resumed ? undefined : readSharedScene();
    // Set from outside only (a demo, a test); the disclaimer itself remembers `visitedDisclaimer`.
    const defaultSection = host.storage.getItem('seenDisclaimer') ? 'splash' : 'disclaimer';
    const firstSection = navigation.navs.has(wantedSection) ? wantedSection : defaultSection;
    const isOverCar = !shared && isWithCar(navigation, firstSection);
    // The cross of the menu that opens leads to the car, and from there the way back is that of every start.
    if (resumed ? resumed !== 'splash' : isOverCar) navigation.getHistory().push('splash', 'customizer');
    const connect = () => connectPhone(renderer);
    if (resumed ? renderer.currentCar?.model : isOverCar) {
      navigation.go('resetCar', () => {
        // Before the section opens: a place in the street is found by what connects here.
        connect();
        navigation.go(resumed ?? firstSection, smoothly);
      });
      return;
    }
    const opened = () => {
      connect();
      if (shared) showSharedScene(renderer, shared);
    };
    navigation.go(resumed ?? (shared ? 'streetViewFull' : firstSection), opened, connect);
  });
}

/** Menus that colour the car, or take it elsewhere, take for granted that it stands there. */
function isWithCar({ navs }: Navigation, section: string): boolean {
  const entry = navs.get(section);
  return TAKE_CAR_ALONG.has(section) || (typeof entry === 'object' && entry.view === 'orbit');
}

/** What can wait until the first screen stands. */
function connectPhone(renderer: TalvinoCustomizerRenderer): void {
  const { controller } = renderer;
  if (settings.spoofLocation) {
    controller.alert(`WARNING: Location is spoofed to ${deployment.testPosition.name}.`);
  }
  startHiddenContext((error) => error && controller.alert(error));
  if (cocoonCheck() && settings.isAndroid) takeOverBackButton(renderer);
}

function openSession(done: (result?: Error | string) => void): void {
  // Android's container sends no cookies by itself.
  const cookie = settings.isAndroid ? session.cookieHeader() : undefined;
  CurrentUser.loginSuccessSignal.add(() => {
    if (settings.isAndroid) CurrentUser.updateAndroidMobileToken();
  });
  const finish = (result?: Error | string) => {
    // Such a login is one to the app, too, and needs its session.
    facebook.checkLogin();
    done(result);
  };
  CurrentUser.getToken(finish, cookie ? { headers: { Cookie: cookie } } : {});
}

function takeOverBackButton({ controller }: TalvinoCustomizerRenderer): void {
  const { navigation, preloader, pleaseWait, pleaseWait2, tutorials } = controller;
  host.hookBackButton(() => {
    // What is made behind the curtain, such as a film, and what waits for a server end in the section where they began.
    if (preloader.visible || pleaseWait.visible) return true;
    // The chosen part leads to the car when it has come, wherever the user would be by then.
    if (pleaseWait2.animationValue.targetValue) return true;
    // The screen is cleared for what comes next, such as a print: a way back now would be in its picture.
    if (navigation.getCurrentSectionName() === 'emptyUi') return true;
    // A section is entered only when its explanation is over: until then, the way back would have to wait.
    if (tutorials.leave()) return true;
    // Like the cross beside a part of the car, it leads back to all of it.
    if (navigation.getCurrentSectionName() === 'customizerUI' && controller.currentFocusName !== 'default') {
      navigation.go('customizer', smoothly);
      return true;
    }
    if (navigation.getHistory().length > 1) {
      navigation.go('back', smoothly);
      return true;
    }
    host.exitApp();
    return false;
  });
}

/*
 * Builds the one controller object that drawing, input, navigation, account and sharing code reach
 * each other through, in two phases. The constructor settles flags and paths, runs the decorators
 * needed for a first picture, and starts the second phase from the callbacks of that picture and
 * its preloader. Decorators receive the object itself, while controllers are stored on it, so the
 * order of creation decides what each can read at once. The second phase ends by tying part and
 * focus signals to their handlers, reporting completion and finishing the start-up preloaders.
 * From then on `_view3dChanged` is the shared sign that the scene needs drawing.
 */
import { Signal } from '@talvino/signal';
import { time } from '@talvino/time';
import type { TalvinoCustomizerRenderer } from '../Renderer';
import type { RendererInitOptions } from '../RendererInitOptions';
import { RenderRegionDecorator } from '../region/RenderRegionDecorator';
import { setHitTesterMode } from '../ui/controllers/hit-testers';
import { askAgainNow, onLateFileSignal } from '../util/askAgainLater';
import { checkConnectivity } from '../util/checkConnectivity';
import { debug } from '../util/debug';
import { Paths } from '../util/Paths';
import { smoothly } from '../util/smoothly';
import { spriteCache } from '../util/sprite-cache';
import { tweenerRaf } from '../util/tween-clocks';
import { getUrlParameter, hasUrlParameter } from '../util/url-parameters';
import { LoginEmail } from './account/LoginEmail';
import { NotificationsController } from './account/NotificationsController';
import { PasswordReset } from './account/PasswordReset';
import { SignUpEmail } from './account/SignUpEmail';
import { UserData } from './account/UserData';
import { CameraDecorator } from './camera/CameraDecorator';
import { CameraSpaceInfoPanelPointsDecorator } from './camera/CameraSpaceInfoPanelPointsDecorator';
import { FocusAndViewDecorator } from './camera/FocusAndViewDecorator';
import { FlashController } from './capture/FlashController';
import { GifGeneratorDecorator } from './capture/GifGeneratorDecorator';
import { GifMakerController } from './capture/GifMakerController';
import { MassiveTextDecorator } from './capture/MassiveTextDecorator';
import { MovieMakerDecorator } from './capture/MovieMakerDecorator';
import { MoviePreviewPlayerDecorator } from './capture/MoviePreviewPlayerDecorator';
import { RezeziController } from './capture/RezeziController';
import { ScreenShotDecorator } from './capture/ScreenShotDecorator';
import { CarDecorator } from './car/CarDecorator';
import { DecalDecorator } from './car/DecalDecorator';
import { LicensePlateController } from './car/LicensePlateController';
import { MaterialsDecorator } from './car/MaterialsDecorator';
import { NewCarSelectModel } from './car/NewCarSelectModel';
import { PartWidgetDecorator } from './car/PartWidgetDecorator';
import { RevEngineDecorator } from './car/RevEngineDecorator';
import { SaveCarControllerDecorator } from './car/SaveCarControllerDecorator';
import { CommunityController } from './community/CommunityController';
import { DataProvider } from './data-provider/DataProvider';
import { EnvironmentAudioController } from './environment/EnvironmentAudioController';
import { EnvironmentDecorator } from './environment/EnvironmentDecorator';
import { GarageDecorator } from './garage/GarageDecorator';
import { dynamicGridAdditions } from './grid/dynamicGridAdditions';
import { GridDecorator } from './grid/GridDecorator';
import { HotSpotsController } from './hot-spots/HotSpotsController';
import { HotSpotsDecorator } from './hot-spots/HotSpotsDecorator';
import { InteractivityDecorator } from './input/InteractivityDecorator';
import { MouseWheelDecorator } from './input/MouseWheelDecorator';
import { OnScreenKeyboardDecorator } from './input/OnScreenKeyboardDecorator';
import { PointerDecorator } from './input/PointerDecorator';
import { AlertControllerDecorator } from './layers/AlertControllerDecorator';
import { DebugPixelPushingController } from './layers/DebugPixelPushingController';
import { FullOverlay2dDecorator } from './layers/FullOverlay2dDecorator';
import { Gui2dDecorator } from './layers/Gui2dDecorator';
import { MessageOverlayControllerDecorator } from './layers/MessageOverlayControllerDecorator';
import { RotationController } from './layers/RotationController';
import { SideBar } from './layers/SideBar';
import { TutorialDecorator } from './layers/TutorialDecorator';
import {
  GuiPauseMenuDecorator,
  GuiTop2d2Decorator,
  GuiTop2dDecorator,
  RightPageOverlayController,
} from './layers/top-layers';
import { DataDecorator } from './loading/DataDecorator';
import { FontDecorator } from './loading/FontDecorator';
import { PleaseWaitDecorator } from './loading/PleaseWaitDecorator';
import { PreloaderDecorator } from './loading/PreloaderDecorator';
import { SplashDecorator } from './loading/SplashDecorator';
import { SpriteSheetDecorator } from './loading/SpriteSheetDecorator';
import { dynamicNavigationAdditions } from './navigation/dynamicNavigationAdditions';
import { NavigationDecorator } from './navigation/NavigationDecorator';
import { NeedsController } from './navigation/NeedsController';
import { CarPaintDecorator } from './paint/CarPaintDecorator';
import { CarPaintLibraryDecorator } from './paint/CarPaintLibraryDecorator';
import { MetalPaintDecorator } from './paint/MetalPaintDecorator';
import { BadgesController } from './race/BadgesController';
import { Game } from './race/Game';
import { GameCustomDataController } from './race/GameCustomDataController';
import { HowToPlayController } from './race/HowToPlayController';
import { RaceController } from './race/RaceController';
import { ClipboardController } from './sharing/ClipboardController';
import { ShareController } from './sharing/ShareController';
import { StreetViewController } from './street-view/StreetViewController';
import { StreetViewDecorator } from './street-view/StreetViewDecorator';
import { EnterFrameDecorator } from './view/EnterFrameDecorator';
import { GeometryGpuPreparerDecorator } from './view/GeometryGpuPreparerDecorator';
import { GraphicsDecorator } from './view/GraphicsDecorator';
import { PostProcessDecorator } from './view/PostProcessDecorator';
import { RenderDecorator } from './view/RenderDecorator';
import { ThreeDecorator } from './view/ThreeDecorator';
import { ToneMapsDecorator } from './view/ToneMapsDecorator';

/**
 * `done` has to be called when the change is over. `onPartSignal` stays locked until then and
 * drops each further request.
 */
type PartChange = (category: string, withPreloader: boolean, done: () => void) => void;

/** How often the connection is looked at, in milliseconds. */
const CONNECTIVITY_INTERVAL = 7000;
/**
 * One object for both the gif generator and the movie maker, so a new frame rate here reaches
 * both.
 */
const FILM = { fps: 15 };

/** Whole-car editors that open when their focus is chosen on the car. */
const SECTION_BY_FOCUS: Record<string, string> = {
  colors: 'colors',
  decals: 'decals',
  wheels: 'wheels',
  'license-plates': 'licensePlates',
};

/**
 * The one shared controller of the app. It does little itself: this file is the list of what it is composed of,
 * in the order that counts, since each step may read what an earlier one has set. Every decorator declares what
 * it adds beside its own code, by augmenting this class:
 *
 *     declare module '../ViewsAndUI' {
 *       interface ViewsAndUI {
 *         camera: OrbitCamera;
 *       }
 *     }
 */
export class ViewsAndUI {
  /**
   * Points back at the object itself, so a deep walk or a JSON dump of the controller runs into a
   * cycle.
   */
  readonly controller = this;
  /** Shared, never copied, by whatever copies the records that carry it. */
  readonly dontClone = true;
  /**
   * This member and the two after it are module-level objects handed through, not made for this
   * instance; a change to their state is seen by whoever imports them directly.
   */
  readonly tweener = tweenerRaf;
  readonly spriteCache = spriteCache;
  readonly debug = debug;
  readonly mobile: boolean;
  readonly ignorePartWidget: boolean;
  readonly isStreetviewShare: boolean;
  readonly supressUI: boolean;
  readonly forceHotSpots: boolean;
  readonly useHTMLStreetViewInput: boolean;
  /** Name of the view that turns round the car. */
  readonly orbitLocalized: 'orbit' | 'orbitMobile';
  readonly paths: Paths;

  /** The scene of car and environment must be drawn anew; every change of it sets this. */
  _view3dChanged = false;
  /** True while the next or previous part is on its way. */
  waitingForPart = false;
  spritesReady = false;

  readonly onPartChangedSignal = new Signal<[category: string, index: number]>();
  readonly onEnvironmentLoadSignal = new Signal();
  readonly onEnvironmentLoadedSignal = new Signal();
  readonly onFontsReadySignal = new Signal();

  /** True once after each change of the scene; the splash puts its own question in this one's place. */
  view3dChanged = this.readView3dChanged;

  /**
   * Progress function of the first preloader, held until the start-up picture is prepared. It is
   * then called with 1 and dropped, so a repeated callback does nothing.
   */
  private onInitProgress?: (progress: number) => void;

  /** First phase: what it takes to draw the curtain. The frame loop runs from the first step on. */
  constructor(
    readonly Renderer: TalvinoCustomizerRenderer,
    private readonly options: RendererInitOptions,
  ) {
    // The URL wins over the option, in both directions: `mobile=false` gives false even when
    // `options.mobile` is true, and a value such as `mobile=1` gives true even when it is not.
    // Only the exact text "false" switches it off.
    this.mobile = hasUrlParameter('mobile') ? getUrlParameter('mobile') !== 'false' : Boolean(options.mobile);
    // An option that was left out becomes a plain false here and in the lines below, so readers
    // never meet undefined.
    this.ignorePartWidget = Boolean(options.ignorePartWidget);
    this.isStreetviewShare = Boolean(options.isStreetviewShare);
    this.supressUI = Boolean(options.supressUI);
    this.forceHotSpots = Boolean(options.forceHotSpots);
    this.useHTMLStreetViewInput = Boolean(options.useHTMLStreetViewInput);
    // Derived from `mobile`, so it has to come after it. `openEditorOf` later compares the current
    // view with this name.
    this.orbitLocalized = this.mobile ? 'orbitMobile' : 'orbit';
    this.paths = new Paths(options);

    // From here on the order matters: each call gets the half-built controller and can use at once
    // only what the lines above have added.
    ThreeDecorator(this, options);
    RenderRegionDecorator(this);
    EnterFrameDecorator(this);
    RenderDecorator(this);
    Gui2dDecorator(this);
    // The signal must exist by this line, so the decorators above have to run first. `sceneGui3d`
    // is looked up anew on each frame, so it has to be there only when the first frame comes.
    this.onEnterFrameSignal.add(() => this.sceneGui3d.onEnterFrame());
    PreloaderDecorator(this);
    this.badgesController = new BadgesController(this);
    FullOverlay2dDecorator(this);
    PleaseWaitDecorator(this);
    // Without this option no post-processing is set up, which is why the second phase tests
    // `postProcessedRenderTarget` before handing it on.
    if (options.postProcess) PostProcessDecorator(this, options);
    InteractivityDecorator(this);
    EnvironmentAudioController(this);
    NavigationDecorator(this);
    SplashDecorator(this);

    // A file that arrives late can change what is on screen without any input. The flag goes up
    // before the drawing, so that a drawing which asks for changes finds one.
    onLateFileSignal.add(() => {
      this._view3dChanged = true;
      this.renderEverything();
    });
    // The first check starts inside this call, so `pleaseWait3` has to be on its way by now.
    // `pauseController` may still be missing, hence the optional read there.
    this.watchConnectivity();
    if (!this.isStreetviewShare) {
      this.reserveLoadBlock();
      this.reserveLoadBlock();
    }
    // The second phase hangs on two callbacks in a row: the background is shown, then the
    // preloader reports back. Members assigned in that phase are typed as present but stay
    // undefined until it has run, so outside code should wait for `onCompleteCallback` before
    // using them.
    this.splash.showImage(this.paths.preloaderBackground, undefined, () => {
      this.onInitProgress = this.showPreloader(() => this.postPreloaderBackgroundPhase());
    });
  }

  /** Second phase, behind the first curtain: everything else. */
  private postPreloaderBackgroundPhase(): void {
    const { options } = this;
    // Set before the widgets of this phase are built, and from the same flag that chose the orbit
    // view, so touch handling and view names agree.
    setHitTesterMode(this.mobile ? 'TOUCH' : 'MOUSE');
    SpriteSheetDecorator(this);
    this.sideBar = new SideBar(this);
    PointerDecorator(this);
    // The render region was set up in the first phase, before there were pointers, so it gets them
    // here, right after `PointerDecorator`.
    this.setRenderRegionPointers(this.pointers);
    // Building and filling the side bar are separate steps: `this.sideBar` is already assigned,
    // and the pointers exist, when `init` runs.
    this.sideBar.init(Boolean(options.createSideBarBaseControls));
    DataDecorator(this);
    FocusAndViewDecorator(this);
    OnScreenKeyboardDecorator(this);
    // Stays undefined without the URL parameter, so code that uses `pixelPush` must test for it.
    if (hasUrlParameter('pixelPush')) this.pixelPush = new DebugPixelPushingController(this);
    SaveCarControllerDecorator(this);
    AlertControllerDecorator(this);
    TutorialDecorator(this);
    GeometryGpuPreparerDecorator(this);
    GraphicsDecorator(this);
    MouseWheelDecorator(this);
    CameraDecorator(this);
    CameraSpaceInfoPanelPointsDecorator(this);
    PartWidgetDecorator(this);
    HotSpotsDecorator(this);
    RevEngineDecorator(this);
    GridDecorator(this);
    this.guiTop2d = new GuiTop2dDecorator(this);
    this.guiTop2d2 = new GuiTop2d2Decorator(this);
    this.guiPauseMenu = new GuiPauseMenuDecorator(this);
    // `navigation` comes from the first phase and knows this layer by its member name on the
    // controller. Renaming `guiTop2d` means changing this text too.
    this.navigation.blockingUiKeys.push('guiTop2d');
    CarDecorator(this);
    MassiveTextDecorator(this);
    CarPaintDecorator(this);
    MetalPaintDecorator(this);
    CarPaintLibraryDecorator(this);
    GarageDecorator(this);
    ScreenShotDecorator(this);
    StreetViewDecorator(this);
    GifGeneratorDecorator(this, FILM);
    FontDecorator(this);
    MessageOverlayControllerDecorator(this);
    this.dataProvider = new DataProvider(this);
    dynamicGridAdditions(this);
    this.gifMaker = new GifMakerController(this);
    this.clipboard = new ClipboardController(this);
    this.rotation = new RotationController(this);
    this.needs = new NeedsController(this);
    this.share = new ShareController(this);
    this.flash = new FlashController(this);
    this.community = new CommunityController(this);
    this.rezezi = new RezeziController(this);
    EnvironmentDecorator(this);
    MaterialsDecorator(this, options);
    DecalDecorator(this);
    ToneMapsDecorator(this);
    // Has to follow `ToneMapsDecorator`, which is handed the controller just above, and is skipped
    // when there is no target to register.
    if (this.postProcessedRenderTarget) {
      this.toneMaps.registerPostProcessedRenderTarget(this.postProcessedRenderTarget);
    }
    MovieMakerDecorator(this, FILM);
    MoviePreviewPlayerDecorator(this);
    // The constructor of `UserData` reads `paths` and asks `dataProvider` for the default massive
    // text settings, so both must be in place before this line.
    this.userData = new UserData(this);
    this.notificationsController = new NotificationsController(this);
    dynamicNavigationAdditions(this);
    // A new listener is told the current value at once, not just later changes, so this callback
    // can run during set-up and needs a working `dataProvider` already.
    this.userData.listenToGifMakerCaption((caption) => {
      // The user's own words stay on the list while a ready-made caption is tried.
      if (!this.dataProvider.getMassiveText().includes(caption))
        this.dataProvider.setCustomMassiveText(caption);
    });
    this.race = new RaceController(this);
    // Kept apart from the constructor so that `this.race` is assigned before `init` runs and can
    // be reached through the controller from there.
    this.race.init();
    this.licensePlate = new LicensePlateController(this);
    this.hotSpotsController = new HotSpotsController(this);
    this.rightPageOverlay = new RightPageOverlayController(this);
    this.howToPlayController = new HowToPlayController(this);
    this.gameCustomDataController = new GameCustomDataController(this);
    // The frame loop has been running since the first phase, so this listener may be added only
    // once `hotSpotsController` exists.
    this.onEnterFrameSignal.add(() => this.hotSpotsController.onEnterFrame());
    this.loginEmail = new LoginEmail(this);
    this.game = new Game(this);
    this.signUpEmail = new SignUpEmail(this);
    this.passwordReset = new PasswordReset(this);
    this.streetViewUI = new StreetViewController(this);
    this.newCarSelectModel = new NewCarSelectModel(this);

    // The function is read from `Renderer` when the signal comes, then called bare inside
    // `onPartSignal`. It must therefore work without `Renderer` as its `this`; the same holds for
    // the next line.
    this.onRequestPreviousPartSignal.add(() => this.onPartSignal(this.Renderer.changePreviousPart));
    this.onRequestNextPartSignal.add(() => this.onPartSignal(this.Renderer.changeNextPart));
    this.onFocusChangedSignal.add((focus) => this.openEditorOf(focus));

    // Runs when each member above is assigned but before the start-up preloaders are finished, so
    // the host can still prepare things behind the curtain. An exception thrown here would keep
    // `finishSplashBlocks` from running.
    options.onCompleteCallback?.(this);
    this.finishSplashBlocks();
  }

  /** The swipe handlers of garage and street view. */
  readonly garageGoFullScreen = (): void => this.navigation.go('garageUiFull', smoothly);
  /**
   * Both handlers are arrow properties, so they keep this controller as `this` when passed on as
   * bare functions.
   */
  readonly streetViewGoFullScreen = (): void => this.navigation.go('streetViewFull', smoothly);

  /** Runs one part change at a time; what comes meanwhile is dropped. */
  onPartSignal(change: PartChange): void {
    // Requests are not queued: three quick signals during one running change lead to that one
    // change only.
    if (this.waitingForPart) return;
    this.waitingForPart = true;
    // The lock is set before this call because `change` may call back at once; set afterwards, it
    // would stay true for good. The scene is marked as changed only in the callback, when the new
    // part has arrived.
    change(this.currentFocusName, false, () => {
      this._view3dChanged = true;
      this.waitingForPart = false;
    });
  }

  /**
   * Reading also lowers the flag: after one change the first call gives true and the next gives
   * false until something sets it again. Two readers would therefore take changes from each other.
   * The `view3dChanged` field holds this function unbound, so it must be called as a method of the
   * controller.
   */
  readView3dChanged(): boolean {
    const hasChanged = this._view3dChanged;
    this._view3dChanged = false;
    return hasChanged;
  }

  toString(): string {
    return '[Object ViewsAndUIController]';
  }

  private watchConnectivity(): void {
    // Result of the previous check, kept between runs so that only the step from away to back
    // counts. For the results error, error, fine, fine, `askAgainNow` runs once, at the third.
    let wasAway = false;
    // An error while `pauseController` is active goes to the hiding branch, so a sign that was
    // already up disappears at the next check. `wasAway` is still set then, and the repeat of
    // requests follows as usual.
    const check = () =>
      checkConnectivity((error) => {
        // The sign takes all touches, and a race needs them more than a connection.
        if (error && !this.pauseController?.active) this.pleaseWait3.show();
        else this.pleaseWait3.hide();
        if (wasAway && !error) askAgainNow();
        wasAway = Boolean(error);
      });
    // Checks at once, since the interval makes its first call only after 7 seconds.
    check();
    time.setInterval(check, CONNECTIVITY_INTERVAL);
  }

  /** The start-up curtain opens when the first screen's picture is there, besides the assets. */
  private finishSplashBlocks(): void {
    const { splash } = this.paths;
    // `showPreloader` returns a progress function, which is called straight away with 1: this
    // preloader has no loading of its own to report. The second argument is where the start-up
    // picture is put to use.
    this.showPreloader(undefined, () => this.splash.useImage(splash))(1);
    this.splash.prepareImage(splash, () => {
      // Completes the first preloader, which is held back until this picture is prepared.
      this.onInitProgress?.(1);
      this.onInitProgress = undefined;
    });
  }

  /** Choosing a part on the car opens its editor, where it has one. */
  private openEditorOf(focus: string): void {
    const section = this.navigation.getCurrentSectionName();
    // In other sections a change of focus must not touch the controls or navigate.
    if (section !== 'customizerUI' && section !== 'customizerGrid:wheels') return;
    // Only the main customizer screen shows or hides its controls here. This happens before the
    // view is tested below, so it applies from other camera views too.
    if (section === 'customizerUI') {
      if (focus !== 'default') this.gui2d.hide();
      // On the way here they come by themselves, when a list has gone.
      else if (!this.navigation.isAnimating) this.gui2d.showCustomizer();
    }
    // Editors open only from the car's own orbit view or the garage. On a phone that view is
    // "orbitMobile", so a plain "orbit" stops here.
    if (this.currentViewName !== this.orbitLocalized && this.currentViewName !== 'garage') return;
    // For example "license-plates" gives the section "licensePlates", while "hood" has no entry,
    // gives undefined and opens nothing.
    const editor = SECTION_BY_FOCUS[focus];
    // With the wheels grid already open, focus "wheels" would navigate away from it, so that pair
    // is left out. From the same grid, focus "decals" still opens its editor.
    if (editor && !(focus === 'wheels' && section === 'customizerGrid:wheels')) {
      this.navigation.go(editor, smoothly);
    } else if (focus === 'body-kits' && !this.dataProvider.getCurrentPart(focus)) {
      // Body kits have no editor in the table. If none is fitted yet, the first kit of the car is
      // committed; missing car data, no kit list or an empty one leaves the car as it is.
      const kit = this.dataProvider.getCarDataSource()?.parts['body-kits']?.[0];
      if (kit) this.dataProvider.commitParts(kit);
    }
  }
}

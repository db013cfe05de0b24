/*
 * Puts one object in front of the renderer's controller and runs its start-up. The constructor
 * lets the operations add their methods; init then builds the controller, which calls back into
 * initPhase2 when it is complete. That runs the setup tasks first and loads the assets after them,
 * with or without a curtain. Most other methods pass their arguments on to the controller, so init
 * has to come before them.
 */
import { customBinary, JitGeometrySceneLoader } from '@talvino/scene-loader';
import { Color } from 'three';
import type { CurrentCar } from './car-types';
import { AnalyticsController } from './controllers/analytics/AnalyticsController';
import { ViewsAndUI } from './controllers/ViewsAndUI';
import { CarOperations } from './facade/CarOperations';
import { EnvironmentOperations } from './facade/EnvironmentOperations';
import { GameOperations } from './facade/GameOperations';
import { GarageOperations } from './facade/GarageOperations';
import { PartOperations } from './facade/PartOperations';
import { RigOperations } from './facade/RigOperations';
import { StreetViewOperations } from './facade/StreetViewOperations';
import type { RendererInitOptions } from './RendererInitOptions';
import { rendererTasks } from './renderer-tasks';
import { fontCache } from './util/font-cache';
import { hasUrlParameter } from './util/url-parameters';

/** The browser knows best how many files to fetch at once. */
const MANY = 1_000_000;
const NOT_READY = 'You have not initd the Renderer before trying to use it.';

/**
 * The one way into the renderer from outside. What it loads and shows is made by the operations in `facade/`;
 * each of them declares what it adds, as the decorators of the controller do.
 */
export class TalvinoCustomizerRenderer {
  /**
   * Turns true as init begins, not when loading is done.
   */
  _initd = false;
  readonly dontClone = true;
  /**
   * Set once the setup tasks have finished, which is before the first assets are asked for.
   */
  carHierarchyReady = false;
  /** Part categories that only change materials. */
  readonly categoriesWithoutMeshes: readonly string[] = ['colors', 'decal-colors', 'wheels-custom-material'];
  readonly editPaint = hasUrlParameter('editPaint');
  debugLevel = 0;
  /**
   * Red is 0, 1, 0.5 in HSL; the offset makes it 0, 0.9, 0.4, or about 0.76, 0.04, 0.04 in RGB.
   */
  readonly colorBackground = new Color(1, 0, 0).offsetHSL(0, -0.1, -0.1);
  readonly analytics = new AnalyticsController();
  /**
   * Unset until init has built it, though the type does not say so.
   */
  controller!: ViewsAndUI;
  isStreetviewShare = false;
  currentCar?: CurrentCar;
  /** Tells the curtain how far the last start-up or part change has come. */
  updatePreloader?: (progress: number) => void;

  /**
   * The operations get an object whose fields are set but which has no controller yet, so they
   * can't use that until init has run.
   */
  constructor() {
    PartOperations(this);
    RigOperations(this);
    CarOperations(this);
    EnvironmentOperations(this);
    GarageOperations(this);
    StreetViewOperations(this);
    GameOperations(this);
  }

  /** Makes the controller, once; a later call only calls back. */
  init(options: RendererInitOptions): void {
    // A later call gets both callbacks at once, however far the first start-up has come; its other
    // options are ignored.
    if (this._initd) {
      options.callback?.();
      options.onCover?.();
      return;
    }
    // Set before the controller is built, so that an init called meanwhile does not build a second
    // one.
    this._initd = true;
    // Has to be in place before the controller gets the options, and replaces whatever the host
    // put there.
    options.onCompleteCallback = (controller) => this.initPhase2(options, controller);
    const controller = new ViewsAndUI(this, options);
    controller.analytics = this.analytics;
    this.controller = controller;
    this.isStreetviewShare = controller.isStreetviewShare;
  }

  /** Loads what the first screen needs, behind the curtain. */
  initPhase2(options: RendererInitOptions, controller: ViewsAndUI): void {
    JitGeometrySceneLoader.setFormatHelper(customBinary);
    JitGeometrySceneLoader.setMaxConcurrentXhr(MANY);
    this.debugLevel = options.debugLevel ?? this.debugLevel;
    if (this.editPaint) {
      // Fetched only with the editPaint parameter, and not waited for: start-up goes on meanwhile.
      import('./tools/CarPaintEditor').then(({ CarPaintEditor }) => new CarPaintEditor(controller));
    }
    if (options.autoStart) this.start();

    // Left out counts as true.
    const isCurtained = options.showPreloader !== false;
    // The curtain must not open before the assets have come, however long the settings take.
    const progress = isCurtained ? controller.reserveLoader() : undefined;
    if (!controller.mobile && !controller.isStreetviewShare) controller.reserveLoadBlock();

    const tasks = rendererTasks({ controller, progress });
    // The order matters to whoever listens for the fonts: by the time the signal goes out, the
    // asset root is set and spritesReady is true. The caller's done comes last.
    const loadAssets = (done: () => void) =>
      tasks.assets(() => {
        fontCache.setAssetUrlBase(controller.paths.assets);
        controller.changeFocusAndView('default', 'orbit');
        controller.spritesReady = true;
        controller.onFontsReadySignal.dispatch();
        done();
      });
    // The host hears of the end of start-up before the controller begins to listen for text
    // settings.
    const complete = () => {
      options.callback?.();
      controller.userData.listenToMassiveTextSettings(() =>
        controller.massiveText.onMassiveTextSettingsChange(),
      );
    };

    tasks.setup(() => {
      this.carHierarchyReady = true;
      controller.setOrbitCameraState(true);
      const { width, height } = controller.view.getSize();
      // Nothing was resized; this hands the present size to the listeners before any asset is
      // loaded.
      controller.view.onResizeSignal.dispatch(width, height);

      // On this path onCover is not called, as nothing covers the screen.
      if (!isCurtained) {
        loadAssets(complete);
        return;
      }
      // The curtain is given three callbacks: one that loads and reports 1 when all has come, one
      // for the moment it covers the screen, and one for the end. The function it returns is kept
      // so that later part changes can report their progress, too.
      this.updatePreloader = controller.showPreloader(
        (setProgress) => loadAssets(() => setProgress(1)),
        () => {
          options.onCover?.();
          this.renderOneFrame(undefined, true);
        },
        complete,
      );
    });
  }

  start(): void {
    this.requireController().view.renderManager.start();
  }

  /**
   * Does nothing before init, whereas start throws.
   */
  stop(): void {
    this.controller?.view.renderManager.stop();
  }

  /** The controller, or an error when it is asked for too early. */
  requireController(): ViewsAndUI {
    if (!this._initd) this.initError();
    return this.controller;
  }

  initError(): never {
    throw new Error(NOT_READY);
  }

  /**
   * Borrows its parameter types from the controller, so the two signatures can't drift apart.
   */
  renderOneFrame(...args: Parameters<ViewsAndUI['renderOneFrame']>): void {
    this.controller.renderOneFrame(...args);
  }

  showPreloader(...args: Parameters<ViewsAndUI['showPreloader']>): (progress: number) => void {
    return this.requireController().showPreloader(...args);
  }

  setInteractive(interactive: boolean): void {
    this.controller.changeInteractivity(interactive);
  }

  hideHotSpots(...args: Parameters<ViewsAndUI['hideHotSpots']>): void {
    this.controller.hideHotSpots(...args);
  }

  showHotSpots(...args: Parameters<ViewsAndUI['showHotSpots']>): void {
    this.controller.showHotSpots(...args);
  }

  /**
   * An arrow function in a field, so it keeps its this when handed over as a bare callback.
   */
  captureImageData = (...args: Parameters<ViewsAndUI['captureImageData']>): void => {
    this.controller.captureImageData(...args);
  };

  changeCarPaintMaterial(...args: Parameters<ViewsAndUI['changeCarPaintMaterial']>): void {
    this.controller.changeCarPaintMaterial(...args);
  }

  changeDecalCarPaintMaterial(...args: Parameters<ViewsAndUI['changeDecalCarPaintMaterial']>): void {
    this.controller.changeDecalCarPaintMaterial(...args);
  }

  getEnvironment(): string {
    return this.controller.environment.currentEnvironmentName;
  }

  getView(): ViewsAndUI['view'] {
    return this.controller.view;
  }

  getCurrentCar(): CurrentCar | undefined {
    return this.currentCar;
  }

  /**
   * Without a current car the name is dropped, not kept for the next one.
   */
  nameCar(name: string): void {
    if (this.currentCar) this.currentCar.name = name;
  }

  toString(): string {
    return '[Object TalvinoCustomizerRenderer]';
  }
}

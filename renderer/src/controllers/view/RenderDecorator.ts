/*
 * Works out in each frame which parts of the canvas need drawing, then draws them from the bottom
 * layer up. `updateRenderFlags` polls the layers and custom tasks, and what it leaves in the flags
 * and local variables steers `view.render`: first the left part, then the right, then what spans
 * both. Passes arrive through setters, and a layer without one stays invisible. The view, the
 * regions and `sceneGui3d` must be on the controller beforehand, and the enter-frame signal by the
 * time a task is put off.
 */
import { Signal } from '@talvino/signal';
import { time } from '@talvino/time';
import type { PostProcessedRenderTarget } from '../../render/PostProcessedRenderTarget';
import { RenderPass } from '../../render/RenderPass';
import type { ViewsAndUI } from '../ViewsAndUI';
import { CarLayer } from './CarLayer';
import { type CustomRenderTask, CustomRenderTasks } from './CustomRenderTasks';
import { Layer } from './Layer';

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    /** Draws the car anew with the coming frame. */
    renderOnce(): void;
    /** Draws every part of the screen, also where nothing tells that it has changed. */
    renderEverything(): void;
    /** Runs something at the next frame's beginning; `force` also draws the car anew. */
    renderOneFrame(task?: () => void, force?: boolean): void;
    /**
     * Ends in `renderOneFrame` too, but by way of the signal below, so other listeners can hear of
     * the task.
     */
    deferRenderTask(task: () => void): void;
    onDeferredRenderTaskSignal: Signal<[task: () => void]>;
    setPostProcessedRenderTarget(target: PostProcessedRenderTarget): void;
    setRenderPostProcessState(on: boolean): void;
    /**
     * Draws within the call instead of waiting for a frame. With a target, `again` draws a second
     * time, or shows the first picture again while the car is on hold.
     */
    renderCarWithPostProcessForceOnce(again?: boolean): void;
    setRenderPassClearColor(color: number): void;
    restoreRenderPassClearColor(): void;
    addCustomRenderTaskLeft(task: CustomRenderTask): void;
    addCustomRenderTaskRight(task: CustomRenderTask): void;
    addCustomRenderTaskFull(task: CustomRenderTask): void;
    updateRenderFlags(): void;
    /**
     * These three are worked out afresh at each polling, so a value written from outside does not
     * last.
     */
    skipRenderLeft: boolean;
    skipRenderRight: boolean;
    skipRenderFull: boolean;

    setSideBarRenderPass(pass: RenderPass): void;
    setGui2dRenderPass(pass: RenderPass): void;
    setGridRenderPass(pass: RenderPass): void;
    setRightPageOverlayRenderPass(pass: RenderPass): void;
    setTutorialsRenderPass(pass: RenderPass): void;
    setGuiTop2dRenderPass(pass: RenderPass): void;
    setGuiTop2d2RenderPass(pass: RenderPass): void;
    setGuiPauseMenuRenderPass(pass: RenderPass): void;
    setPreloaderRenderPass(pass: RenderPass): void;
    setFullOverlay2dRenderPass(pass: RenderPass): void;
    setDebugRenderPass(pass: RenderPass): void;
  }
}

const BLACK = 0x000000;
/** How long post-processing may be asked for without a target before the console says so, in milliseconds. */
const TARGET_PATIENCE = 100;

/**
 * Draws only what changed: nothing in a frame without change, and the car anew only when the car or the camera
 * moved. It takes the place of the view's own drawing.
 */
export function RenderDecorator(controller: ViewsAndUI): void {
  const { view } = controller;
  const { renderer } = view;

  const car = new CarLayer(controller);
  const gui3d = new Layer(() => {
    // Asked before the camera flag is looked at: inside the `||` a camera move would skip this
    // call.
    const sceneChanged = controller.sceneGui3d.changed();
    return controller.cameraChanged || sceneChanged;
  });
  gui3d.pass = new RenderPass({
    scene: controller.sceneGui3d,
    camera: view.camera,
    region: controller.renderRegionRightFramedSquare,
    clearColor: false,
  });
  // The controller's members are looked up only when polled, so they may be added after this
  // decorator has run.
  const gui2d = new Layer(() => controller.gui2d.changed());
  const grid = new Layer(() => {
    // The cells must be up to date before the pass is asked. Both happen only while the grid is
    // visible.
    controller.grid.updateCells();
    return grid.pass!.changed();
  });
  const page = new Layer();
  const tutorials = new Layer();
  const guiTop2d = new Layer(() => controller.guiTop2d.changed());
  const guiTop2d2 = new Layer(() => controller.guiTop2d2.changed());
  const pauseMenu = new Layer(() => controller.guiPauseMenu.changed());
  const preloader = new Layer();
  const sideBar = new Layer(() => controller.sideBar.changed());
  const fullOverlay = new Layer();
  const debug = new Layer();
  /** In the order in which they are drawn over the car. */
  const rightLayers = [gui3d, gui2d, grid, page, tutorials, guiTop2d, guiTop2d2, pauseMenu, preloader];
  // These are polled even under an opaque page. The order in which the right part is drawn comes
  // from `rightLayers`, not from here.
  const topLayers = [guiTop2d, guiTop2d2, pauseMenu, sideBar, fullOverlay, debug, preloader];
  const tasks = {
    left: new CustomRenderTasks(),
    right: new CustomRenderTasks(),
    full: new CustomRenderTasks(),
  };

  let isCarShown = true;
  let hasCarChanged = false;
  /** The camera tells of each move in one frame only, also when the car is not seen. */
  let hasCameraMoved = false;
  /** Nothing on the canvas counts any more: all of it is drawn with the next frame. */
  let isStale = false;

  // Polling uses up what it finds: it clears the camera mark and overwrites each layer's earlier
  // visibility. A second call in the same frame can therefore report less than the first.
  const updateRenderFlags = () => {
    page.poll();
    const isCovered = controller.rightPageOverlay?.isOpaque() ?? false;
    // `view3dCovered` hides the car alone, while an opaque page also hides `gui3d` and `gui2d`.
    isCarShown = !isCovered && !controller.view3dCovered;
    hasCarChanged = false;
    if (controller.cameraChanged) hasCameraMoved = true;
    if (isCarShown) {
      const sceneChanged = controller.view3dChanged();
      hasCarChanged = sceneChanged || hasCameraMoved;
      // Cleared only when the car is shown, so a move behind a page still counts in the first
      // frame after it.
      hasCameraMoved = false;
      if (controller.garageVisible && controller.garageChanged()) hasCarChanged = true;
    }
    gui3d.poll(!isCovered);
    gui2d.poll(!isCovered);
    tutorials.poll();
    grid.poll();
    for (const layer of topLayers) layer.poll();

    const leftTaskChanged = tasks.left.poll();
    const rightTaskChanged = tasks.right.poll();
    const fullTaskChanged = tasks.full.poll();
    // What spans both parts cannot be redrawn on one side alone, so any of these reasons draws
    // left and right.
    const everywhere =
      controller.renderRegionChanged() || isStale || fullTaskChanged || fullOverlay.changed || debug.changed;

    // The layers overlap, so a change in one draws the whole right part again. If just `gui2d`
    // changed, the car is still drawn first, but with `hasCarChanged` false its last picture will
    // do.
    const drawsRight =
      everywhere ||
      car.isForced ||
      hasCarChanged ||
      rightTaskChanged ||
      rightLayers.some(({ changed }) => changed);
    const drawsLeft = everywhere || sideBar.changed || leftTaskChanged;
    controller.skipRenderRight = view.skipRender || !drawsRight;
    controller.skipRenderLeft = view.skipRender || !drawsLeft;
    // The full layers lie over both parts, so they must be drawn again as soon as either part has
    // been.
    controller.skipRenderFull = !everywhere && controller.skipRenderLeft && controller.skipRenderRight;
  };

  view.render = () => {
    updateRenderFlags();
    if (!controller.skipRenderLeft) {
      // The region is set even when the side bar is hidden, because the tasks on the left still
      // draw after it.
      sideBar.pass?.applyRegion(renderer, true);
      sideBar.draw(renderer);
      tasks.left.draw();
    }
    if (!controller.skipRenderRight) {
      if (isCarShown) car.draw(hasCarChanged);
      for (const layer of rightLayers) layer.draw(renderer);
      tasks.right.draw();
    }
    if (!controller.skipRenderFull) {
      fullOverlay.draw(renderer);
      debug.draw(renderer);
      tasks.full.draw();
    }
    // Done in still frames too, so that a frame ends with the overlay's region applied last.
    fullOverlay.pass?.applyRegion(renderer, true);
    car.isForced = false;
    // While drawing is skipped the mark stays, and the first frame that may draw fills the canvas
    // again.
    if (!view.skipRender) isStale = false;
  };

  // A new size empties the canvas, and the renderer goes back to drawing on the whole of it.
  view.onResizeSignal.add(() => {
    isStale = true;
    RenderPass.invalidateLastRegionApplied();
  });

  // A function instead of a fixed list, since passes can be registered later. A colour reaches
  // only the passes present at the time of the call.
  const colored = () => [
    car.pass,
    car.marginPass,
    gui3d.pass,
    gui2d.pass,
    grid.pass,
    preloader.pass,
    fullOverlay.pass,
  ];
  const register = (layer: Layer) => (pass: RenderPass) => {
    layer.pass = pass;
  };

  Object.assign(controller, {
    skipRenderLeft: false,
    skipRenderRight: false,
    skipRenderFull: false,
    updateRenderFlags,

    renderOnce() {
      car.isForced = true;
    },
    renderEverything() {
      isStale = true;
    },
    // The task alone marks nothing as changed: without `force`, the frame is drawn only if polling
    // finds a reason.
    renderOneFrame(task, force) {
      if (task) controller.onEnterFrameSignal.addOnce(task);
      if (force) car.isForced = true;
    },
    onDeferredRenderTaskSignal: new Signal<[task: () => void]>(),
    deferRenderTask: (task) => controller.onDeferredRenderTaskSignal.dispatch(task),

    setPostProcessedRenderTarget: (target) => car.setTarget(target),
    setRenderPostProcessState(on) {
      car.setProcessing(on);
      if (!on || car.hasTarget) return;
      // A target may be set shortly after processing is switched on, so its absence is checked
      // again before the warning.
      time.setTimeout(() => {
        if (car.hasTarget) return;
        console.warn(
          "You can't set postProcessing to true unless you provide RenderControllerDecorator with a postProcessedRenderTarget mananger.",
        );
      }, TARGET_PATIENCE);
    },
    renderCarWithPostProcessForceOnce: (again) => car.processNow(Boolean(again)),

    setRenderPassClearColor(color) {
      for (const pass of colored()) if (pass) pass.color = color;
    },
    restoreRenderPassClearColor: () => controller.setRenderPassClearColor(BLACK),

    addCustomRenderTaskLeft: tasks.left.add,
    addCustomRenderTaskRight: tasks.right.add,
    addCustomRenderTaskFull: tasks.full.add,

    setSideBarRenderPass: register(sideBar),
    setGui2dRenderPass: register(gui2d),
    setGridRenderPass: register(grid),
    setRightPageOverlayRenderPass: register(page),
    setTutorialsRenderPass: register(tutorials),
    setGuiTop2dRenderPass: register(guiTop2d),
    setGuiTop2d2RenderPass: register(guiTop2d2),
    setGuiPauseMenuRenderPass: register(pauseMenu),
    setPreloaderRenderPass: register(preloader),
    setFullOverlay2dRenderPass: register(fullOverlay),
    setDebugRenderPass: register(debug),
  } satisfies Partial<ViewsAndUI>);

  // Must follow the assignment above, which creates the signal.
  controller.onDeferredRenderTaskSignal.add((task) => controller.renderOneFrame(task));
  // Processing is wanted from the start, but the car is drawn directly until a target is set.
  controller.setRenderPostProcessState(true);
}

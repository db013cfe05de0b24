import { Signal } from '@talvino/signal';
import { time } from '@talvino/time';
import type { PostProcessedRenderTarget } from '../../render/PostProcessedRenderTarget';
import { RenderPass } from '../../render/RenderPass';
import type { ViewsAndUI } from '../ViewsAndUI';

/** Something that draws by itself, after the layers of its part of the screen. */
export interface CustomRenderTask {
  render(): void;
  visible(): boolean;
  changed(): boolean;
}

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    /** Draws the car anew with the coming frame. */
    renderOnce(): void;
    /** Runs something at the next frame's beginning; `force` also draws the car anew. */
    renderOneFrame(task?: () => void, force?: boolean): void;
    deferRenderTask(task: () => void): void;
    onDeferredRenderTaskSignal: Signal<[task: () => void]>;
    setPostProcessedRenderTarget(target: PostProcessedRenderTarget): void;
    setRenderPostProcessState(on: boolean): void;
    renderCarWithPostProcessForceOnce(again?: boolean): void;
    setRenderPassClearColor(color: number): void;
    restoreRenderPassClearColor(): void;
    addCustomRenderTaskLeft(task: CustomRenderTask): void;
    addCustomRenderTaskRight(task: CustomRenderTask): void;
    addCustomRenderTaskFull(task: CustomRenderTask): void;
    updateRenderFlags(): void;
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

/** One layer, and what was found out about it for the frame under way. */
interface Layer {
  pass?: RenderPass;
  /** Asked instead of the pass, where somebody else knows. */
  hasChanged?: () => boolean;
  visible: boolean;
  changed: boolean;
}

interface TaskEntry {
  task: CustomRenderTask;
  visible: boolean;
}

type CarMode = 'raw' | 'processed' | 'processedOnce';

/**
 * Draws only what changed: nothing in a frame without change, and the car anew only when the car or the camera
 * moved. It takes the place of the view's own drawing.
 */
export function RenderDecorator(controller: ViewsAndUI): void {
  const { view, renderRegionRight, renderRegionRightFramedSquare: square } = controller;
  const { renderer } = view;

  const layer = (hasChanged?: () => boolean): Layer => ({ hasChanged, visible: false, changed: false });
  const gui3d = layer(() => {
    const sceneChanged = controller.sceneGui3d.changed();
    return controller.cameraChanged || sceneChanged;
  });
  gui3d.pass = new RenderPass({
    scene: controller.sceneGui3d,
    camera: view.camera,
    region: square,
    clearColor: false,
  });
  const gui2d = layer(() => controller.gui2d.changed());
  const grid = layer();
  const page = layer();
  const tutorials = layer();
  const guiTop2d = layer(() => controller.guiTop2d.changed());
  const guiTop2d2 = layer(() => controller.guiTop2d2.changed());
  const pauseMenu = layer(() => controller.guiPauseMenu.changed());
  const preloader = layer();
  const sideBar = layer(() => controller.sideBar.changed());
  const fullOverlay = layer();
  const debug = layer();
  /** In the order in which they are drawn over the car. */
  const rightLayers = [gui3d, gui2d, grid, page, tutorials, guiTop2d, guiTop2d2, pauseMenu, preloader];
  const topLayers = [guiTop2d, guiTop2d2, pauseMenu, sideBar, fullOverlay, debug, preloader];

  const carPass = new RenderPass({
    scene: controller.sceneCarAndEnvironment,
    camera: view.camera,
    region: square,
  });
  /** Only empties what lies around the framed square. */
  const marginPass = new RenderPass({
    scene: controller.sceneCarAndEnvironment,
    camera: view.camera,
    region: renderRegionRight,
  });

  const tasks = { left: [] as TaskEntry[], right: [] as TaskEntry[], full: [] as TaskEntry[] };
  let target: PostProcessedRenderTarget | undefined;
  let isProcessingWanted = true;
  let carMode: CarMode = 'raw';
  let isCarForced = false;
  let isCarShown = true;
  let hasCarChanged = false;
  /** The camera tells of each move in one frame only, also when nobody sees the car. */
  let hasCameraMoved = false;
  /** A new size empties the canvas. */
  let isCanvasEmpty = false;

  const poll = (item: Layer, mayShow = true) => {
    const wasVisible = item.visible;
    item.visible = mayShow && (item.pass?.isVisible() ?? false);
    const hasChanged = item.visible && (item.hasChanged ? item.hasChanged() : item.pass!.changed());
    // What has gone would otherwise stay in the picture until something else moves.
    item.changed = hasChanged || (wasVisible && !item.visible);
  };

  const pollTasks = (entries: TaskEntry[]) => {
    let hasChanged = false;
    for (const entry of entries) {
      entry.visible = entry.task.visible();
      if (entry.visible && entry.task.changed()) hasChanged = true;
    }
    return hasChanged;
  };

  const updateRenderFlags = () => {
    poll(page);
    const isCovered = controller.rightPageOverlay?.isOpaque() ?? false;
    isCarShown = !isCovered && !controller.view3dCovered;
    hasCarChanged = false;
    if (controller.cameraChanged) hasCameraMoved = true;
    if (isCarShown) {
      const sceneChanged = controller.view3dChanged();
      hasCarChanged = sceneChanged || hasCameraMoved;
      hasCameraMoved = false;
      if (controller.garageVisible && controller.garageChanged()) hasCarChanged = true;
    }
    poll(gui3d, !isCovered);
    poll(gui2d, !isCovered);
    poll(tutorials);
    grid.visible = grid.pass?.isVisible() ?? false;
    if (grid.visible) controller.grid.updateCells();
    grid.changed = grid.visible && grid.pass!.changed();
    for (const item of topLayers) poll(item);

    const leftTaskChanged = pollTasks(tasks.left);
    const rightTaskChanged = pollTasks(tasks.right);
    const fullTaskChanged = pollTasks(tasks.full);
    const everywhere =
      controller.renderRegionChanged() ||
      isCanvasEmpty ||
      fullTaskChanged ||
      fullOverlay.changed ||
      debug.changed;

    const drawsRight =
      everywhere ||
      isCarForced ||
      hasCarChanged ||
      rightTaskChanged ||
      rightLayers.some(({ changed }) => changed);
    const drawsLeft = everywhere || sideBar.changed || leftTaskChanged;
    controller.skipRenderRight = view.skipRender || !drawsRight;
    controller.skipRenderLeft = view.skipRender || !drawsLeft;
    controller.skipRenderFull = !everywhere && controller.skipRenderLeft && controller.skipRenderRight;
  };

  const drawLayer = ({ pass, visible }: Layer) => {
    if (visible) pass!.render(renderer);
  };
  const drawTasks = (entries: TaskEntry[]) => {
    for (const { task, visible } of entries) if (visible) task.render();
  };

  const drawCar = () => {
    if (carMode === 'raw' || !target) {
      carPass.render(renderer);
      return;
    }
    carPass.render(renderer, true);
    const isMoving = hasCarChanged || isCarForced;
    if (carMode === 'processedOnce') {
      target.render();
      carMode = 'processed';
    } else if (isMoving && !controller.holdCarRender) {
      target.render();
    } else {
      target.blitLastFrame();
    }
  };

  const drawRight = () => {
    if (isCarShown) {
      if (controller.getRenderRegionRightSquare() || controller.shouldClear) marginPass.clear(renderer);
      carPass.applyRegion(renderer, true);
      drawCar();
    }
    for (const item of rightLayers) drawLayer(item);
    drawTasks(tasks.right);
  };

  view.render = () => {
    updateRenderFlags();
    if (!controller.skipRenderLeft) {
      sideBar.pass?.applyRegion(renderer, true);
      drawLayer(sideBar);
      drawTasks(tasks.left);
    }
    if (!controller.skipRenderRight) drawRight();
    if (!controller.skipRenderFull) {
      drawLayer(fullOverlay);
      drawLayer(debug);
      drawTasks(tasks.full);
    }
    fullOverlay.pass?.applyRegion(renderer, true);
    isCarForced = false;
    if (!view.skipRender) isCanvasEmpty = false;
  };

  const chooseMode = () => {
    carMode = isProcessingWanted && target ? 'processed' : 'raw';
  };
  // The last picture has the old shape: the next one must be new, even while the car is on hold.
  square.listenForChange(() => {
    isCarForced = true;
    if (carMode === 'processed') carMode = 'processedOnce';
    RenderPass.invalidateLastRegionApplied();
  });
  // With a new size the renderer also goes back to drawing on the whole canvas.
  view.onResizeSignal.add(() => {
    isCanvasEmpty = true;
    RenderPass.invalidateLastRegionApplied();
  });

  const colored = () => [
    carPass,
    marginPass,
    gui3d.pass,
    gui2d.pass,
    grid.pass,
    preloader.pass,
    fullOverlay.pass,
  ];
  const addTask = (entries: TaskEntry[]) => (task: CustomRenderTask) => {
    if (!task.render || !task.visible || !task.changed) {
      throw new Error('Custom render task is missing something. Needs render(), visible() and changed().');
    }
    entries.push({ task, visible: false });
  };
  const register = (item: Layer) => (pass: RenderPass) => {
    item.pass = pass;
  };

  Object.assign(controller, {
    skipRenderLeft: false,
    skipRenderRight: false,
    skipRenderFull: false,
    updateRenderFlags,

    renderOnce() {
      isCarForced = true;
    },
    renderOneFrame(task, force) {
      if (task) controller.onEnterFrameSignal.addOnce(task);
      if (force) isCarForced = true;
    },
    onDeferredRenderTaskSignal: new Signal<[task: () => void]>(),
    deferRenderTask: (task) => controller.onDeferredRenderTaskSignal.dispatch(task),

    setPostProcessedRenderTarget(wanted) {
      target = wanted;
      chooseMode();
    },
    setRenderPostProcessState(on) {
      isProcessingWanted = on;
      chooseMode();
      if (!on || target) return;
      time.setTimeout(() => {
        if (target) return;
        console.warn(
          "You can't set postProcessing to true unless you provide RenderControllerDecorator with a postProcessedRenderTarget mananger.",
        );
      }, TARGET_PATIENCE);
    },
    renderCarWithPostProcessForceOnce(again) {
      isCarForced = true;
      carPass.render(renderer, true);
      target?.render();
      carMode = 'processed';
      if (again) drawCar();
    },

    setRenderPassClearColor(color) {
      for (const pass of colored()) if (pass) pass.color = color;
    },
    restoreRenderPassClearColor: () => controller.setRenderPassClearColor(BLACK),

    addCustomRenderTaskLeft: addTask(tasks.left),
    addCustomRenderTaskRight: addTask(tasks.right),
    addCustomRenderTaskFull: addTask(tasks.full),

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

  controller.onDeferredRenderTaskSignal.add((task) => controller.renderOneFrame(task));
  controller.setRenderPostProcessState(true);
}

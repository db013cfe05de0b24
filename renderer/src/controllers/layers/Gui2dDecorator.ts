/*
 * Runs the layer of views over the right-hand region and decides on each frame whether they may be
 * seen. `showByName` only records the wanted name and applies it as far as the current permission
 * goes. The frame listener works out the permission from the preloader, the page overlay and the
 * grid, and applies the same name again when the permission changes. So a view that had to give
 * way comes back without a second call.
 */
import { createPixelCamera, resizePixelCamera } from '@talvino/engine';
import { type OrthographicCamera, Scene } from 'three';
import { RenderPass } from '../../render/RenderPass';
import { Blank } from '../../ui/2d/Blank';
import { guiClasses } from '../../ui/2d/views';
import { type Done, GuiManager } from '../../ui/controllers/GuiManager';
import {
  type Layered,
  type LayerScene,
  onEnterFrameVisibleAndChangedMixin,
} from '../../util/onEnterFrameVisibleAndChangedMixin';
import { smoothly } from '../../util/smoothly';
import type { ViewsAndUI } from '../ViewsAndUI';

/** A layer that answers for everything in its scene, also for what others put there. */
export type SceneLayer<Manager> = Manager &
  Pick<Layered, 'isVisible' | 'changed'> & { scene: LayerScene; camera: OrthographicCamera };

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    /** Buttons and panels over the car. */
    gui2d: SceneLayer<GuiManager<typeof guiClasses>>;
  }
}

export function Gui2dDecorator(controller: ViewsAndUI): void {
  const { renderRegionRight: renderRegion, Renderer, mobile } = controller;
  const scene = onEnterFrameVisibleAndChangedMixin(new Scene());
  const camera = createPixelCamera(window.innerWidth, window.innerHeight);
  scene.add(camera);
  // Away from mobile a blank view takes the customizer's name, so callers can ask for it in both
  // cases.
  const classes = mobile
    ? guiClasses
    : { ...guiClasses, customizer: Blank as unknown as typeof guiClasses.customizer };
  const manager = new GuiManager(scene, classes, [{ controller, Renderer, renderRegion, camera }]);

  let wanted: string | null = null;
  let isAllowed = false;
  // Taken before `Object.assign` puts methods of the same names on the manager; read later, they
  // would call themselves without end.
  const { showByName, isShowing } = manager;
  const apply = (done?: Done) => {
    if (done && isAllowed) showByName.call(manager, wanted, done);
    else manager.hide(done);
  };

  controller.gui2d = Object.assign(manager, {
    scene,
    camera,
    isVisible: scene.isVisible,
    changed: scene.changed,
    /** Holds the view back while something else has the screen; it comes when that has gone. */
    showByName(name?: string | null, done?: Done) {
      wanted = name ?? null;
      apply(done);
    },
    /** A view that is held back would come later: it counts as shown. */
    isShowing: (name?: string | null) =>
      (name || null) === wanted && (!isAllowed || isShowing.call(manager, name)),
  });

  controller.onEnterFrameSignal.add(() => {
    scene.onEnterFrame();
    // With nothing wanted the layer is free, so the next `showByName` acts at once and the
    // following frame checks the other layers. A page overlay or grid that does not exist yet
    // gives undefined, which counts as not free.
    const isFree =
      !wanted ||
      (!controller.preloaderVisible() &&
        controller.rightPageOverlay?.isShowing(null) &&
        controller.grid?.isShowing(null));
    // Acts only when the permission flips; otherwise the transition would be started again on
    // every frame.
    if (Boolean(isFree) === isAllowed) return;
    isAllowed = Boolean(isFree);
    apply(smoothly);
  });

  const onResize = (x: number, y: number, width: number, height: number) => {
    resizePixelCamera(camera, width, height);
    manager.onResize(x, y, width, height);
  };
  renderRegion.listenForChange(onResize);
  manager.onShowGuiSignal.add(() => renderRegion.bump(onResize));
  controller.setGui2dRenderPass(new RenderPass({ scene, camera, region: renderRegion, clearColor: false }));
}

Gui2dDecorator.guiClasses = guiClasses;

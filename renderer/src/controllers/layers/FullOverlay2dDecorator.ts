/*
 * Puts a GuiManager and a pixel camera around the scene that the controller already holds for the
 * full overlay. The manager itself becomes `controller.fullOverlay2d`, with the scene, the camera
 * and the scene's checks for visibility and change added to it. A change of the full region
 * resizes the camera first and then the views.
 */
import { createPixelCamera, resizePixelCamera } from '@talvino/engine';
import { RenderPass } from '../../render/RenderPass';
import { fullOverlayClasses } from '../../ui/2d/views';
import { GuiManager } from '../../ui/controllers/GuiManager';
import type { ViewsAndUI } from '../ViewsAndUI';
import type { SceneLayer } from './Gui2dDecorator';

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    /** Over the whole canvas; the busy signs and messages share its scene. */
    fullOverlay2d: SceneLayer<GuiManager<typeof fullOverlayClasses>>;
  }
}

export function FullOverlay2dDecorator(controller: ViewsAndUI): void {
  const { renderRegionFull: renderRegion, Renderer, sceneFullOverlay2d: scene } = controller;
  const camera = createPixelCamera(renderRegion.width, renderRegion.height);
  scene.add(camera);
  controller.onEnterFrameSignal.add(scene.onEnterFrame, scene);
  const manager = new GuiManager(scene, fullOverlayClasses, [{ controller, Renderer, renderRegion, camera }]);
  controller.fullOverlay2d = Object.assign(manager, {
    scene,
    camera,
    isVisible: scene.isVisible,
    changed: scene.changed,
  });
  renderRegion.listenForChange((x, y, width, height) => {
    resizePixelCamera(camera, width, height);
    manager.onResize(x, y, width, height);
  });
  // The colour is not cleared, so what was drawn below stays where this scene has nothing.
  controller.setFullOverlay2dRenderPass(
    new RenderPass({ scene, camera, region: renderRegion, clearColor: false }),
  );
}

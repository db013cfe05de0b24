import type { ViewsAndUI } from '../../controllers/ViewsAndUI';
import type { AnimatedObject3D } from '../meshes/AnimatedObject3D';
import { KitPage, type KitPageContent } from './KitPage';

/** Puts a page on the screen, hidden; answers with all that is to be shown and hidden. */
export function openKitPage(controller: ViewsAndUI, content: KitPageContent): AnimatedObject3D[] {
  const { sceneGui3d, renderRegionFull: renderRegion, view } = controller;
  const { scene, camera } = controller.gui2d;
  controller.setRenderPassClearColor(content.background);
  const page = new KitPage(content, { controller, renderRegion, camera });
  renderRegion.listenForChange((_x, _y, width, height) => page.setSize(width, height));
  scene.add(page);
  if (!content.space) return [page];
  const space = content.space({ controller, renderRegion, camera: view.camera });
  sceneGui3d.add(space);
  return [page, space];
}

import { Blank } from '../../ui/2d/Blank';
import { guiTop2Classes, guiTopClasses } from '../../ui/2d/views';
import { Base2DViewController } from '../../ui/controllers/Base2DViewController';
import { pageClasses } from '../../ui/rightPageOverlays/pages';
import type { ViewsAndUI } from '../ViewsAndUI';

const pauseClasses = { blank: Blank, pauseMenu: pageClasses.GamePauseMenu };

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    guiTop2d: Base2DViewController<typeof guiTopClasses>;
    guiTop2d2: Base2DViewController<typeof guiTop2Classes>;
    guiPauseMenu: Base2DViewController<typeof pauseClasses>;
    /** Pages that cover the car. */
    rightPageOverlay: Base2DViewController<typeof pageClasses>;
  }
}

/** The layers over the car's region that bring their own background, from the back to the front. */
export function makeRightPageOverlay(controller: ViewsAndUI): ViewsAndUI['rightPageOverlay'] {
  const layer = new Base2DViewController(controller, pageClasses);
  controller.setRightPageOverlayRenderPass(layer.renderPass);
  return layer;
}

export function makeGuiTop2d(controller: ViewsAndUI): ViewsAndUI['guiTop2d'] {
  const layer = new Base2DViewController(controller, guiTopClasses);
  controller.setGuiTop2dRenderPass(layer.renderPass);
  return layer;
}

export function makeGuiTop2d2(controller: ViewsAndUI): ViewsAndUI['guiTop2d2'] {
  const layer = new Base2DViewController(controller, guiTop2Classes);
  controller.setGuiTop2d2RenderPass(layer.renderPass);
  return layer;
}

export function makeGuiPauseMenu(controller: ViewsAndUI): ViewsAndUI['guiPauseMenu'] {
  const layer = new Base2DViewController(controller, pauseClasses);
  controller.setGuiPauseMenuRenderPass(layer.renderPass);
  return layer;
}

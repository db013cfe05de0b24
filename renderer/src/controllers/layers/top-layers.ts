/*
 * Builds four 2D layers for the car's region. Each controller hands its map of view classes to the
 * base class and then passes the inherited render pass to its own setter on the shared ViewsAndUI.
 * Those setters must therefore exist on the object before a layer is constructed.
 */
import { Blank } from '../../ui/2d/Blank';
import { guiTop2Classes, guiTopClasses } from '../../ui/2d/views';
import { Base2DViewController } from '../../ui/controllers/Base2DViewController';
import { PAUSE_PRIORITY } from '../../ui/controllers/hit-testing';
import { pageClasses } from '../../ui/rightPageOverlays/pages';
import type { ViewsAndUI } from '../ViewsAndUI';

/**
 * The pause page comes from the map of right-hand pages, so one class serves both layers.
 */
const pauseClasses = { blank: Blank, pauseMenu: pageClasses.GamePauseMenu };

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    guiTop2d: GuiTop2dDecorator;
    guiTop2d2: GuiTop2d2Decorator;
    guiPauseMenu: GuiPauseMenuDecorator;
    /** Pages that cover the car. */
    rightPageOverlay: RightPageOverlayController;
  }
}

// The layers over the car's region that bring their own background, from the back to the front.

export class RightPageOverlayController extends Base2DViewController<typeof pageClasses> {
  constructor(controller: ViewsAndUI) {
    super(controller, pageClasses);
    controller.setRightPageOverlayRenderPass(this.renderPass);
  }
}

export class GuiTop2dDecorator extends Base2DViewController<typeof guiTopClasses> {
  constructor(controller: ViewsAndUI) {
    super(controller, guiTopClasses);
    controller.setGuiTop2dRenderPass(this.renderPass);
  }
}

export class GuiTop2d2Decorator extends Base2DViewController<typeof guiTop2Classes> {
  constructor(controller: ViewsAndUI) {
    super(controller, guiTop2Classes);
    controller.setGuiTop2d2RenderPass(this.renderPass);
  }
}

export class GuiPauseMenuDecorator extends Base2DViewController<typeof pauseClasses> {
  constructor(controller: ViewsAndUI) {
    // Only this layer names a hit-testing priority; the other three leave that argument out.
    super(controller, pauseClasses, PAUSE_PRIORITY);
    controller.setGuiPauseMenuRenderPass(this.renderPass);
  }
}

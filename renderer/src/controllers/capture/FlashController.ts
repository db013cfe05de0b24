import { FlashQuad } from '../../ui/meshes/FlashQuad';
import type { ViewsAndUI } from '../ViewsAndUI';

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    flash: FlashController;
  }
}

/** The flash of a camera over the car. */
export class FlashController {
  private quad?: FlashQuad;

  constructor(private readonly controller: ViewsAndUI) {}

  /** Calls back at the brightest moment. */
  flash(callback: () => void): void {
    this.quad ??= this.makeQuad();
    this.quad.flash(callback);
  }

  private makeQuad(): FlashQuad {
    const quad = new FlashQuad();
    this.controller.gui2d.scene.add(quad);
    this.controller.renderRegionRight.listenForChange((x, y, width, height) =>
      quad.onResize(x, y, width, height),
    );
    return quad;
  }
}

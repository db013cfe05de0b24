/*
 * Shows an overlay while the window is at least as high as it is wide, and takes it out of the
 * full overlay scene otherwise. The overlay is built at the first need and then kept.
 */
import { RotateYourDevice } from '../../ui/meshes/waiting/RotateYourDevice';
import type { ViewsAndUI } from '../ViewsAndUI';

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    rotation: RotationController;
  }
}

/** Asks the user to turn a device that is held upright. */
export class RotationController {
  private overlay?: RotateYourDevice;
  /**
   * Undefined before the first resize, which equals neither answer, so the first size is acted on
   * too.
   */
  private isUpright?: boolean;

  constructor(private readonly controller: ViewsAndUI) {
    controller.onResizeSignal.add((width, height) => this.handleResize(width, height));
  }

  private handleResize(width: number, height: number): void {
    const isUpright = width <= height;
    if (isUpright !== this.isUpright) {
      this.isUpright = isUpright;
      if (isUpright) this.show();
      else this.hide();
    }
    // Comes after `show`, so that an overlay built just now gets its size as well.
    this.overlay?.onResize(0, 0, width, height);
  }

  private show(): void {
    this.overlay ??= new RotateYourDevice(this.controller);
    this.controller.sceneFullOverlay2d.add(this.overlay);
    this.overlay.show();
  }

  private hide(): void {
    if (!this.overlay) return;
    this.overlay.hide();
    this.controller.sceneFullOverlay2d.remove(this.overlay);
  }
}

import type { PostProcessedRenderTarget } from '../../render/PostProcessedRenderTarget';
import { RenderPass } from '../../render/RenderPass';
import type { ViewsAndUI } from '../ViewsAndUI';

type Mode = 'raw' | 'processed' | 'processedOnce';

/** The car in its surroundings, below all other layers. While it is still, its last picture is shown again. */
export class CarLayer {
  /** Draws it anew in the coming frame, whatever has changed. */
  isForced = false;
  readonly pass: RenderPass;
  /** Only empties what lies around the framed square. */
  readonly marginPass: RenderPass;
  private target?: PostProcessedRenderTarget;
  private isProcessingWanted = true;
  private mode: Mode = 'raw';

  constructor(private readonly controller: ViewsAndUI) {
    const { sceneCarAndEnvironment: scene, view, renderRegionRight } = controller;
    const { camera } = view;
    const square = controller.renderRegionRightFramedSquare;
    this.pass = new RenderPass({ scene, camera, region: square });
    this.marginPass = new RenderPass({ scene, camera, region: renderRegionRight });
    // The last picture has the old shape: the next one must be new, even while the car is on hold.
    square.listenForChange(() => {
      this.isForced = true;
      if (this.mode === 'processed') this.mode = 'processedOnce';
      RenderPass.invalidateLastRegionApplied();
    });
  }

  get hasTarget(): boolean {
    return this.target !== undefined;
  }

  setTarget(target: PostProcessedRenderTarget): void {
    this.target = target;
    this.chooseMode();
  }

  setProcessing(isWanted: boolean): void {
    this.isProcessingWanted = isWanted;
    this.chooseMode();
  }

  draw(hasChanged: boolean): void {
    const { controller, pass, marginPass } = this;
    const { renderer } = controller.view;
    if (controller.getRenderRegionRightSquare() || controller.shouldClear) marginPass.clear(renderer);
    pass.applyRegion(renderer, true);
    this.drawPicture(hasChanged);
  }

  /** Draws a new picture at once, in the middle of a frame, too. */
  processNow(again: boolean): void {
    this.isForced = true;
    this.pass.render(this.controller.view.renderer, true);
    this.target?.render();
    this.mode = 'processed';
    if (again) this.drawPicture(true);
  }

  private drawPicture(hasChanged: boolean): void {
    const { controller, pass, target, mode } = this;
    const { renderer } = controller.view;
    if (mode === 'raw' || !target) {
      pass.render(renderer);
      return;
    }
    pass.render(renderer, true);
    const isNew = (hasChanged || this.isForced) && !controller.holdCarRender;
    if (mode === 'processedOnce' || isNew) target.render();
    else target.blitLastFrame();
    this.mode = 'processed';
  }

  private chooseMode(): void {
    this.mode = this.isProcessingWanted && this.target ? 'processed' : 'raw';
  }
}

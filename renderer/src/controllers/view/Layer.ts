import type { WebGLRenderer } from 'three';
import type { RenderPass } from '../../render/RenderPass';

/** One layer of the screen, and what was found out about it for the frame under way. */
export class Layer {
  pass?: RenderPass;
  visible = false;
  changed = false;

  /** `hasChanged` is asked instead of the pass, where the layer's controller knows better. */
  constructor(private readonly hasChanged?: () => boolean) {}

  poll(mayShow = true): void {
    const wasVisible = this.visible;
    this.visible = mayShow && (this.pass?.isVisible() ?? false);
    const hasChanged = this.visible && (this.hasChanged ? this.hasChanged() : this.pass!.changed());
    // What has gone would otherwise stay in the picture until something else moves.
    this.changed = hasChanged || (wasVisible && !this.visible);
  }

  draw(renderer: WebGLRenderer): void {
    if (this.visible) this.pass!.render(renderer);
  }
}

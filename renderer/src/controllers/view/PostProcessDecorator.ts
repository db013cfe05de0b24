/*
 * Builds the target that post-processes the car's scene and keeps its size in step with the right
 * region. RenderDecorator must have run before, because it adds the setter called at the end.
 */
import { LinearFilter } from 'three';
import type { RendererInitOptions } from '../../RendererInitOptions';
import { PostProcessedRenderTarget } from '../../render/PostProcessedRenderTarget';
import { getUrlParameter, hasUrlParameter } from '../../util/url-parameters';
import type { ViewsAndUI } from '../ViewsAndUI';

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    postProcessedRenderTarget?: PostProcessedRenderTarget;
  }
}

/** Lets the car layer be drawn through the post-processing, at the size of the whole right region. */
export function PostProcessDecorator(controller: ViewsAndUI, options: RendererInitOptions): void {
  const { view, renderRegionRight } = controller;
  // A vignette power that is missing, zero or not a number becomes 1, and `blur=false` in the URL
  // counts as no blur.
  const target = new PostProcessedRenderTarget({
    scene: controller.sceneCarAndEnvironment,
    camera: view.camera,
    renderer: view.renderer,
    renderRegion: renderRegionRight,
    minFilter: LinearFilter,
    magFilter: LinearFilter,
    blur: hasUrlParameter('blur') && getUrlParameter('blur') !== 'false',
    vignettePower: Number(getUrlParameter('vignettePower') ?? 1) || 1,
    antialias: options.antialias !== false,
    vignetteEnabled: options.vignetteEnabled !== false,
  });
  controller.postProcessedRenderTarget = target;
  // The target is sized in device pixels: 400 by 300 at a `dpr` of 2 becomes 800 by 600.
  renderRegionRight.listenForChange((_x, _y, width, height) =>
    target.setSize(width * view.dpr, height * view.dpr),
  );
  controller.setPostProcessedRenderTarget(target);
}

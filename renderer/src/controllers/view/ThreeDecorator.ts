import { View } from '@talvino/managed-view';
import { type PerspectiveCamera, Scene } from 'three';
import type { RendererInitOptions } from '../../RendererInitOptions';
import {
  type LayerScene,
  onEnterFrameVisibleAndChangedMixin,
} from '../../util/onEnterFrameVisibleAndChangedMixin';
import { getUrlParameter } from '../../util/url-parameters';
import type { ViewsAndUI } from '../ViewsAndUI';

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    view: View & { camera: PerspectiveCamera };
    /** Car, environment and garage; it tells of changes through `_view3dChanged`. */
    sceneCarAndEnvironment: Scene;
    /** Interface in the car's space: hot spots and the part widget. */
    sceneGui3d: LayerScene;
    /** Flat interface over the whole canvas. */
    sceneFullOverlay2d: LayerScene;
    onResizeSignal: View['onResizeSignal'];
  }
}

const NEAR = 0.01;
const FAR = 300;

/** Makes the view and the app's scenes. Without a GPU the page says so, and start-up ends here. */
export function ThreeDecorator(controller: ViewsAndUI, options: RendererInitOptions): void {
  const scene = new Scene();
  let view: View;
  try {
    view = new View({
      scene,
      domMode: options.domMode,
      canvasContainer: options.canvasContainer,
      rendererSettings: {
        alpha: true,
        antialias: true,
        premultipliedAlpha: false,
        preserveDrawingBuffer: getUrlParameter('testPreserve') !== 'false',
      },
    });
  } catch (error) {
    console.error(error);
    showFailure(error);
    throw error;
  }
  view.renderer.setClearColor(0x000000, 1);
  const camera = view.camera as PerspectiveCamera;
  camera.near = NEAR;
  camera.far = FAR;
  camera.updateProjectionMatrix();

  controller.view = Object.assign(view, { camera });
  controller.sceneCarAndEnvironment = scene;
  controller.sceneGui3d = onEnterFrameVisibleAndChangedMixin(new Scene());
  controller.sceneFullOverlay2d = onEnterFrameVisibleAndChangedMixin(new Scene());
  controller.onResizeSignal = view.onResizeSignal;
}

function showFailure(error: unknown): void {
  const canvas = document.createElement('canvas');
  const hasContext = ['webgl', 'experimental-webgl'].some((name) => canvas.getContext(name));
  document.body.replaceChildren(
    hasContext ? 'WebGL only available as experimental-webgl' : `WebGL unavailable.\n${String(error)}`,
  );
}

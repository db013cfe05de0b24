import { renderTo } from '@talvino/engine';
import {
  type BufferAttribute,
  type BufferGeometry,
  Mesh,
  MeshBasicMaterial,
  OrthographicCamera,
  Scene,
  WebGLRenderTarget,
} from 'three';
import type { ViewsAndUI } from '../ViewsAndUI';

type Callback = () => void;

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    /** Sends a geometry to the GPU, one a frame, and then lets go of most of it here. */
    geometryGpuPrepare(geometry: BufferGeometry, callback: Callback): void;
  }
}

/** What is needed here after the upload, too: decals write one and everything measures the other. */
const KEPT_ATTRIBUTES = ['uv', 'position'];
/** Any size does: what counts is that something is drawn. */
const TARGET_SIZE = 32;
const REACH = 1000;

/** The data of an attribute that only the GPU has left: it still knows how much there is. */
function dropData(attribute: BufferAttribute): void {
  attribute.array = Object.assign(Object.create(null), { length: attribute.array.length, byteLength: 0 });
}

export function GeometryGpuPreparerDecorator(controller: ViewsAndUI): void {
  const queue = new Map<BufferGeometry, Callback[]>();
  const scene = new Scene();
  const camera = new OrthographicCamera(-REACH, REACH, -REACH, REACH, -REACH, REACH);
  const target = new WebGLRenderTarget(TARGET_SIZE, TARGET_SIZE);
  const material = new MeshBasicMaterial({ vertexColors: true, depthTest: false, transparent: true });
  let mesh: Mesh | undefined;

  controller.geometryGpuPrepare = (geometry, callback) => {
    const callbacks = queue.get(geometry);
    if (callbacks) callbacks.push(callback);
    else queue.set(geometry, [callback]);
  };

  controller.onEnterFrameSignal.add(() => {
    if (mesh || !queue.size) return;
    // The latest first: it is what the user has just asked for.
    const geometry = [...queue.keys()].at(-1)!;
    mesh = new Mesh(geometry, material);
    // Only what is drawn is uploaded, wherever in the world it lies.
    mesh.frustumCulled = false;
    scene.add(mesh);
  });

  controller.onExitFrameSignal.add(() => {
    if (!mesh) return;
    const { geometry } = mesh;
    if (!geometry.userData.preventCleanUp) {
      renderTo(controller.view.renderer, scene, camera, target);
      for (const [name, attribute] of Object.entries(geometry.attributes)) {
        if (!KEPT_ATTRIBUTES.includes(name)) dropData(attribute as BufferAttribute);
      }
    }
    scene.remove(mesh);
    mesh = undefined;
    const callbacks = queue.get(geometry) ?? [];
    queue.delete(geometry);
    for (const callback of callbacks) callback();
  });
}

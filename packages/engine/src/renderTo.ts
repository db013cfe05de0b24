import type { Camera, Scene, WebGLRenderer, WebGLRenderTarget } from 'three';

/**
 * Draws into a target, or onto the screen without one, and leaves the renderer as it was. `clear` empties the
 * target first, also when the renderer does not clear by itself, or only its depth, as the last layer left it.
 */
export function renderTo(
  renderer: WebGLRenderer,
  scene: Scene,
  camera: Camera,
  target: WebGLRenderTarget | null,
  clear: boolean | 'depth' = false,
): void {
  const previous = renderer.getRenderTarget();
  // Binding a target also brings its own viewport and scissor, and those of the previous one come back with it.
  renderer.setRenderTarget(target);
  if (clear === 'depth') renderer.clearDepth();
  else if (clear) renderer.clear();
  renderer.render(scene, camera);
  renderer.setRenderTarget(previous);
}

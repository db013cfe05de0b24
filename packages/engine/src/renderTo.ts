import type { Camera, Scene, WebGLRenderer, WebGLRenderTarget } from 'three';

/**
 * Draws into a target, or onto the screen without one, and leaves the renderer as it was. Only `clear` says whether
 * the target is emptied first, or its depth alone, to draw over what is there.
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
  const { autoClear } = renderer;
  renderer.autoClear = false;
  renderer.render(scene, camera);
  renderer.autoClear = autoClear;
  renderer.setRenderTarget(previous);
}

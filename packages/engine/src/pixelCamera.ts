import { OrthographicCamera } from 'three';

const NEAR = -300;
const FAR = 100;

/** A camera for interface layers: one unit is one layout pixel, from the upper left corner, y downwards. */
export function createPixelCamera(width: number, height: number): OrthographicCamera {
  const camera = new OrthographicCamera(0, width, 0, height, NEAR, FAR);
  camera.visible = false;
  return camera;
}

export function resizePixelCamera(camera: OrthographicCamera, width: number, height: number): void {
  camera.right = width;
  camera.bottom = height;
  camera.updateProjectionMatrix();
}

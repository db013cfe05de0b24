import type { CellRecord } from '../types';

/**
 * Draws the car into a cell, after `prepare` has dressed it and put its camera in place, or over the picture that is
 * there.
 */
export function drawCar(
  { controller, object3D, width, height }: CellRecord,
  prepare: () => void,
  isOverlay = false,
): void {
  const { imageMesh } = object3D.content ?? {};
  imageMesh?.setCamera(controller.view.camera);
  imageMesh?.setScene(controller.sceneCarAndEnvironment);
  object3D.update?.(() => {
    // What the camera frames depends on the shape of the picture.
    controller.setCameraSize(width, height);
    prepare();
  }, isOverlay);
}

/** Puts the camera where the cell's kind of part is seen best. */
export function lookAtFocus({ controller, focusName = 'default' }: CellRecord): void {
  controller.changeCameraToFocusAndView(focusName, 'grid', undefined, true);
}

import { renderTo } from '@talvino/engine';
import { type PictureTexture, textureTransfer } from '@talvino/grid-view';
import { WebGLRenderTarget } from 'three';
import type { CellRecord } from '../types';
import { copyPicture, drawPicture, type Picture } from './pictures';

/** All cells share what it takes to blend edges: the car's panel gaps are thinner than a pixel. */
const studio = new WebGLRenderTarget(1, 1, { samples: 4 });

/** Black parts in the car's own shadow are exposed longer, else nothing could be told apart. */
const EXPOSURES = new Map([
  ['exhausts', 1.5],
  ['front-splitters', 1.5],
  ['rocker-panels', 1.7],
  ['rocker-winglets', 1.7],
  ['side-splitters', 1.7],
]);

/**
 * Draws the car into a cell, after `prepare` has put its camera in place: where it stands, or before a picture when
 * one is given, or failed to come.
 */
export function drawCar(cell: CellRecord, prepare: () => void, backdrop?: { picture: Picture }): void {
  const { controller, renderer, width, height } = cell;
  const ratio = renderer.getPixelRatio();
  studio.setSize(Math.trunc(width * ratio), Math.trunc(height * ratio));
  // What the camera frames depends on the shape of the picture.
  controller.setCameraSize(width, height);
  prepare();
  if (backdrop) {
    const { scene, camera } = textureTransfer;
    copyPicture(cell, backdrop.picture, 1, () => renderTo(renderer, scene, camera, studio, true));
  }
  const { sceneCarAndEnvironment, view } = controller;
  renderTo(renderer, sceneCarAndEnvironment, view.camera, studio, backdrop ? 'depth' : true);
  drawPicture(cell, studio.texture as PictureTexture, EXPOSURES.get(cell.focusName ?? ''));
}

/** Puts the camera where the cell's kind of part is seen best. */
export function lookAtFocus({ controller, focusName = 'default' }: CellRecord): void {
  controller.changeCameraToFocusAndView(focusName, 'grid', undefined, true);
}
